// Plays levels by following the shown hint, to see how hard they are, and prints a JSON line for each:
//
//   build/release/autoplay content/levels/l_0009.json --attempts 1000
//   {"Level":"l_0009","Attempts":1000,"Won":905,"OutOfSpace":0,"MeanTurnsLeft":10.1,
//    "StarsConfig":{"BlasterAmount":14,"Turns":11},"BlastersStars":497,"TurnsStars":439,
//    "Moves":15892,"Ticks":3024526,"Seconds":2.3}
//
// "OutOfSpace" counts the attempts that were lost because no move was left. "StarsConfig" holds the
// thresholds that come nearest to half of the wins; the two numbers after it count the wins that reach the
// thresholds in the file. Attempts have the seeds from --seed (1) on.

#include <algorithm>
#include <chrono>
#include <cmath>
#include <filesystem>
#include <iostream>
#include <numeric>
#include <optional>

#include "engine/frame/input/trial.h"
#include "platform/base/error.h"
#include "platform/device/files.h"
#include "platform/record/record.h"
#include "tools/command_line/command_line.h"

namespace Vexo::Dedoduva {
namespace {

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

double MeanOf(const std::vector<int>& values) {
  if (values.empty()) return 0;
  return std::accumulate(values.begin(), values.end(), 0.0) / static_cast<double>(values.size());
}

std::int64_t CountReaching(const std::vector<int>& values, int threshold) {
  return std::ranges::count_if(values, [=](int value) { return value >= threshold; });
}

Json::Object PlayOften(const std::string& file, const Options& options) {
  const std::optional<std::string> text = ReadFile(file);
  if (!text) throw Error("There is no file " + file);
  const auto level = std::make_shared<const LevelConfig>(ReadJson<LevelConfig>(*text, file));
  const std::string id = std::filesystem::path(file).stem().string();

  const auto start = std::chrono::steady_clock::now();
  std::vector<int> turnsLeft, blasters;  // of the attempts that were won
  std::int64_t outOfSpace = 0, moves = 0, ticks = 0;
  for (int i = 0; i < options.attempts; ++i) {
    const Trial trial = PlayTrial(level, id, options.seed + i);
    outOfSpace += trial.IsOutOfSpace();
    moves += trial.moves;
    ticks += trial.ticks;
    if (!trial.IsWon()) continue;
    turnsLeft.push_back(trial.turnsLeft);
    blasters.push_back(trial.blasters);
  }
  const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
  return {{"Level", id},
          {"Attempts", options.attempts},
          {"Won", std::ssize(turnsLeft)},
          {"OutOfSpace", outOfSpace},
          {"MeanTurnsLeft", std::round(MeanOf(turnsLeft) * 10) / 10},
          {"StarsConfig", Json::Object{{"BlasterAmount", FindHalfwayThreshold(blasters)},
                                       {"Turns", FindHalfwayThreshold(turnsLeft)}}},
          {"BlastersStars", CountReaching(blasters, level->starsConfig.blasterAmount)},
          {"TurnsStars", CountReaching(turnsLeft, level->starsConfig.turns)},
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
      std::cout << Vexo::Json(PlayOften(file, options)).Text() << std::endl;
  } catch (const Vexo::Error& error) {
    std::cerr << error.what() << '\n';
    return 2;
  }
}
