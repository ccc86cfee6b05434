// Plays levels by following the shown hint, to see how hard they are, and prints a JSON line for each:
//
//   build/release/autoplay content/levels/*.json --attempts 1000
//   {"Level":"l_0001","Attempts":1000,"Won":994,"MeanTurnsLeft":6.3,"Moves":11210,"Ticks":1401200,"Seconds":0.61}
//
// The turns left are those of the attempts that were won. Attempts have the seeds from --seed (1) on.

#include <chrono>
#include <cmath>
#include <filesystem>
#include <iostream>
#include <optional>

#include "engine/frame/attempt.h"
#include "engine/frame/engine.h"
#include "engine/frame/input/hint_player.h"
#include "engine/frame/stand_in_ui.h"
#include "platform/base/error.h"
#include "platform/device/files.h"
#include "platform/record/record.h"
#include "tools/command_line/command_line.h"

namespace Vexo::Dedoduva {
namespace {

using Platform::Error;
using Platform::Json;

constexpr int mostTicks = 216000;  // an hour

struct Options {
  std::vector<std::string> files;
  int attempts = 100;
  int seed = 1;
};

Options ReadOptions(int count, char** arguments) {
  Options options;
  CommandLine line("Plays levels by following the shown hint, to see how hard they are.");
  line.Add("LEVEL", options.files, "The files of the levels");
  line.Add("--attempts", options.attempts, "How often each level is played", {1, INT32_MAX / 2});
  line.Add("--seed", options.seed, "The seed of the first attempt", {0, INT32_MAX / 2});
  line.Parse(count, arguments);
  return options;
}

struct Result {
  bool isWon = false;
  int turnsLeft = 0;
  int moves = 0;
  int ticks = 0;
};

Result Play(const std::shared_ptr<const LevelConfig>& level, const std::string& id, int seed) {
  HintPlayer player;
  StandInUI ui;
  Engine engine({.level = level,
                 .levelId = id,
                 .seed = seed,
                 .turns = level->turns,
                 .inputProvider = &player,
                 .ui = &ui});
  DedoduvaContext& context = engine.contexts.dedoduva;
  player.context = &context;
  engine.BeginPlay();
  while (!IsLevelOver(context)) {
    engine.RunFrame(1);
    if (context.Tick().current == mostTicks)
      throw Error(id + " with seed " + std::to_string(seed) + " doesn't come to an end");
  }
  return {IsLevelWon(context), context.ProcessedTurns().amount, player.moves, context.Tick().current};
}

Json::Object PlayOften(const std::string& file, const Options& options) {
  const std::optional<std::string> text = Platform::ReadFile(file);
  if (!text) throw Error("There is no file " + file);
  const auto level = std::make_shared<const LevelConfig>(Platform::ReadJson<LevelConfig>(*text, file));
  const std::string id = std::filesystem::path(file).stem().string();

  const auto start = std::chrono::steady_clock::now();
  int won = 0;
  std::int64_t turnsLeft = 0, moves = 0, ticks = 0;
  for (int i = 0; i < options.attempts; ++i) {
    const Result result = Play(level, id, options.seed + i);
    won += result.isWon;
    if (result.isWon) turnsLeft += result.turnsLeft;
    moves += result.moves;
    ticks += result.ticks;
  }
  const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
  const double meanTurnsLeft = won == 0 ? 0 : static_cast<double>(turnsLeft) / won;
  return {{"Level", id},
          {"Attempts", options.attempts},
          {"Won", won},
          {"MeanTurnsLeft", std::round(meanTurnsLeft * 10) / 10},
          {"Moves", moves},
          {"Ticks", ticks},
          {"Seconds", std::round(seconds.count() * 100) / 100}};
}

}  // namespace
}  // namespace Vexo::Dedoduva

int main(int argc, char** argv) {
  using namespace Vexo::Dedoduva;
  try {
    const Options options = ReadOptions(argc, argv);
    for (const std::string& file : options.files)
      std::cout << Json(PlayOften(file, options)).Text() << std::endl;
  } catch (const Vexo::Platform::Error& error) {
    std::cerr << error.what() << '\n';
    return 2;
  }
}
