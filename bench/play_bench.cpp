#include <benchmark/benchmark.h>

#include <fstream>
#include <sstream>

#include "engine/frame/engine.h"
#include "engine/frame/stand_in_ui.h"
#include "platform/base/error.h"
#include "platform/device/files.h"
#include "platform/record/record.h"

// Whole levels are simulated by the thousand to balance them, and most ticks of an attempt are idle.
namespace Vexo::Dedoduva {
namespace {

std::shared_ptr<const LevelConfig> ReadLevel(const char* id) {
  const std::string path = std::string("content/levels/") + id + ".json";
  const std::optional<std::string> text = Platform::ReadFile(path);
  if (!text) throw Platform::Error("There is no " + path + "; run this in the checkout");
  return std::make_shared<LevelConfig>(Platform::ReadJson<LevelConfig>(*text, path));
}

void IdleTickOfALevel(benchmark::State& state) {
  StandInUI ui;
  Engine engine({.level = ReadLevel("l_0001"), .seed = 1, .turns = 20, .ui = &ui});
  engine.BeginPlay();
  engine.RunFrame(600);
  for (auto _ : state) engine.RunFrame(1);
}
BENCHMARK(IdleTickOfALevel);

void SetUpALevel(benchmark::State& state) {
  const auto level = ReadLevel("l_0001");
  int seed = 0;
  for (auto _ : state) Engine({.level = level, .seed = seed++, .turns = 20});
}
BENCHMARK(SetUpALevel)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Vexo::Dedoduva
