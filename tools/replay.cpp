// Plays a session recording, or a level without any input, and prints how it went as JSON lines:
//
//   build/dev/replay recordings.json --at 60,120 --ticks 600
//   {"Tick":60,"SafeTurns":9,"ProcessedTurns":9,"Outcome":0,"Busy":true,"Goals":[…],"Board":"…",…}
//
// A recording has its own seed, turns and boosters. The last line also has "End", the outcome that the game
// would be told, or null when the attempt isn't over.

#include <cstdio>
#include <iostream>
#include <optional>
#include <set>

#include "engine/frame/engine.h"
#include "engine/frame/input/recording.h"
#include "engine/frame/level/board_setup.h"
#include "engine/frame/level/cell_strings.h"
#include "engine/frame/stand_in_ui.h"
#include "platform/base/error.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/device/files.h"
#include "platform/record/record.h"

namespace Vexo::Dedoduva {
namespace {

using Platform::Error;
using Platform::Json;

constexpr const char* usage =
    "Usage: replay FILE [--seed N] [--turns N] [--ticks N] [--at T,T,…] [--frame N]\n"
    "  FILE     a session recording or a level definition\n"
    "  --seed   of a level; recordings have their own (1)\n"
    "  --turns  to start with, instead of the recorded ones or the level's\n"
    "  --ticks  when to stop, at the latest (36000)\n"
    "  --at     ticks after which to print the state\n"
    "  --frame  ticks for each displayed frame (1)\n";

constexpr int mostTicks = 36000;  // ten minutes

struct Options {
  std::string file;
  std::optional<int> seed, turns;
  int ticks = mostTicks;
  int ticksPerFrame = 1;
  std::set<int> at;
};

int NumberOf(std::string_view option, std::string_view text, int least, int most) {
  const std::optional<std::int64_t> number = Platform::ParseWhole(text);
  if (!number || *number < least || *number > most)
    throw Error(std::string(option) + " needs a number from " + std::to_string(least) + " to " +
                std::to_string(most) + ", not \"" + std::string(text) + "\"");
  return static_cast<int>(*number);
}

Options ReadOptions(const std::vector<std::string>& arguments) {
  Options options;
  for (std::size_t i = 0; i < arguments.size(); ++i) {
    const std::string& name = arguments[i];
    if (!name.starts_with("--") && options.file.empty()) {
      options.file = name;
      continue;
    }
    const std::string value = i + 1 < arguments.size() ? arguments[++i] : "";
    if (name == "--seed")
      options.seed = NumberOf(name, value, INT32_MIN, INT32_MAX);
    else if (name == "--turns")
      options.turns = NumberOf(name, value, 0, INT32_MAX / 2);
    else if (name == "--ticks")
      options.ticks = NumberOf(name, value, 1, mostTicks);
    else if (name == "--frame")
      options.ticksPerFrame = NumberOf(name, value, 1, mostTicks);
    else if (name == "--at")
      for (std::string_view tick : Platform::Split(value, ','))
        options.at.insert(NumberOf(name, tick, 1, mostTicks));
    else
      throw Error("Unknown argument \"" + name + "\"\n" + usage);
  }
  if (options.file.empty()) throw Error(usage);
  return options;
}

DedoduvaRecording ReadAttempt(const std::string& file, std::optional<int> seed) {
  const std::optional<std::string> text = Platform::ReadFile(file);
  if (!text) throw Error("There is no file " + file);
  const Json json = Json::Parse(*text, file);
  if (json.Find("Level")) return ReadRecording(*text, file);

  DedoduvaRecording attempt;
  attempt.seed = seed.value_or(1);
  attempt.level = std::make_shared<LevelConfig>();
  Platform::FillFromTree(*attempt.level, json, file);
  return attempt;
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
    if (options.at.contains(Tick())) Print(DescribeState());
  }

  static void Print(Json::Object state) { std::cout << Json(std::move(state)).Text() << '\n'; }

  Json::Object DescribeState() {
    DedoduvaContext& context = engine.contexts.dedoduva;
    Json::List goals;
    for (const DedoduvaEntity* goal : context.AllGoals().goals)
      goals.push_back(Json::Object{{"Type", Platform::NameOf(goal->GoalDefinition().type)},
                                   {"Collected", goal->GoalProgress().collected},
                                   {"Target", goal->GoalProgress().target}});
    const LevelConfig board = DescribeBoard(context);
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
    const Options options = ReadOptions({argv + 1, argv + argc});
    replay = std::make_unique<Replay>(options, ReadAttempt(options.file, options.seed));
  } catch (const Vexo::Platform::Error& error) {
    std::cerr << error.what() << '\n';
    return 2;
  }
  replay->Run();
}
