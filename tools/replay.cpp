// Plays a session recording, or a level without any input, and prints how it went as JSON lines:
//
//   build/dev/replay recordings.json --at 60,120 --ticks 600
//   {"Tick":60,"SafeTurns":9,"ProcessedTurns":9,"Outcome":0,"Busy":true,"Goals":[…],"Board":"…",…}
//
// A recording has its own seed, turns and boosters. The last line also has "End", the outcome that the game
// would be told, or null when the attempt isn't over.

#include <algorithm>
#include <cstdio>
#include <iostream>
#include <optional>

#include "engine/frame/engine.h"
#include "engine/frame/input/recording.h"
#include "engine/frame/level/board_setup.h"
#include "engine/frame/level/cell_strings.h"
#include "engine/frame/stand_in_ui.h"
#include "platform/base/error.h"
#include "platform/base/log.h"
#include "platform/record/record.h"
#include "tools/attempt_file.h"
#include "tools/command_line/command_line.h"

namespace Vexo::Dedoduva {
namespace {

constexpr int mostTicks = 36000;  // ten minutes

struct Options {
  std::string file;
  std::optional<int> seed, turns;
  int ticks = mostTicks;
  int ticksPerFrame = 1;
  std::vector<int> at;
};

Options ReadOptions(int count, char** arguments) {
  Options options;
  CommandLine line("Plays a session recording, or a level without any input, and prints how it went.");
  line.Add("FILE", options.file, "A session recording or a level definition");
  line.Add("--seed", options.seed, "The seed for a level, instead of 1; recordings have their own", {});
  line.Add("--turns", options.turns, "Start with so many turns", {0, INT32_MAX / 2});
  line.Add("--ticks", options.ticks, "When to stop, at the latest", {1, mostTicks});
  line.Add("--at", options.at, "The ticks after which the state is printed", {1, mostTicks});
  line.Add("--frame", options.ticksPerFrame, "The ticks of each displayed frame", {1, mostTicks});
  line.Parse(count, arguments);
  return options;
}

class Replay {
 public:
  Replay(const Options& options, const DedoduvaRecording& attempt)
      : options(options), inputs(attempt.events), engine(MakeSetup(attempt)) {}

  void Run() {
    engine.afterTick = [this] {
      // The last tick of a frame counts as over when the frame is.
      if (Tick() != endOfFrame) PrintIfWanted();
    };
    PrintIfWanted();
    engine.BeginPlay();
    while (Tick() < options.ticks && !IsOver()) {
      endOfFrame = std::min(Tick() + options.ticksPerFrame, options.ticks);
      engine.RunFrame(endOfFrame - Tick());
      PrintIfWanted();
    }
    Json::Object state = DescribeState();
    state.emplace_back("End", end ? Json(static_cast<int>(*end)) : Json());
    Print(std::move(state));
  }

 private:
  EngineSetup MakeSetup(const DedoduvaRecording& attempt) {
    const int turns = attempt.turns > 0 ? attempt.turns : attempt.level->turns;
    return {.level = attempt.level,
            .levelId = attempt.levelId.value_or(options.file),
            .seed = attempt.seed,
            .turns = options.turns.value_or(turns),
            .activeBoosters = attempt.activeBoosters,
            .inputProvider = &inputs,
            .ui = &ui,
            .callbacks = {.endDedoduva = [this](OutcomeType how) { end = how; }}};
  }

  int Tick() const { return engine.contexts.dedoduva.Tick().current; }

  // A lost attempt may go on with turns that are bought later.
  bool IsOver() {
    if (end && engine.contexts.dedoduva.SessionOutcome().outcome == OutcomeType{}) end.reset();
    return end && (IntersectsWith(*end, OutcomeType::Win) || inputs.IsOver());
  }

  void PrintIfWanted() {
    if (std::ranges::count(options.at, Tick()) > 0) Print(DescribeState());
  }

  static void Print(Json::Object state) { std::cout << Json(std::move(state)).Text() << '\n'; }

  Json::Object DescribeState() {
    DedoduvaContext& context = engine.contexts.dedoduva;
    Json::List goals;
    for (const DedoduvaEntity* goal : context.AllGoals().goals)
      goals.push_back(Json::Object{{"Type", NameOf(goal->GoalDefinition().type)},
                                   {"Collected", goal->GoalProgress().collected},
                                   {"Target", goal->GoalProgress().target}});
    const LevelConfig board = CreateSnapshot(context);
    return {{"Tick", Tick()},
            {"SafeTurns", context.SafeTurns().amount},
            {"ProcessedTurns", context.ProcessedTurns().amount},
            {"Outcome", static_cast<int>(context.SessionOutcome().outcome)},
            {"Busy", context.BusyFlag().isBusy},
            {"Goals", std::move(goals)},
            {"Entities", context.Count()},
            {"Board", WriteBoard(board.board)},
            {"Squares", WriteSquares(board.squares)},
            {"TokenParams", WriteTokenParams(board.tokenParams)}};
  }

  const Options options;
  DebuggingInputProvider inputs;
  StandInUI ui;
  std::optional<OutcomeType> end;
  int endOfFrame = 1;
  Engine engine;
};

}  // namespace
}  // namespace Vexo::Dedoduva

int main(int argc, char** argv) {
  using namespace Vexo::Dedoduva;
  std::unique_ptr<Replay> replay;
  try {
    const Options options = ReadOptions(argc, argv);
    replay = std::make_unique<Replay>(options, ReadAttempt(options.file, options.seed.value_or(1)));
  } catch (const Vexo::Error& error) {
    std::cerr << error.what() << '\n';
    return 2;
  }
  replay->Run();
}
