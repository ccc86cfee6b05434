/*
 * Times the reading of a large JSON list into records. The text is written from the same type that
 * reads it, so both sides go through `LevelEntry::Fields`.
 */
#include <benchmark/benchmark.h>

#include "platform/record/record.h"

namespace Vexo {

struct LevelEntry {
  std::string id;
  int turns = 0;
  float weight = 0;
  std::vector<int> thresholds;
  void Fields(FieldVisitor& f) {
    f("Id", id);
    f("Turns", turns);
    f("Weight", weight);
    f("Thresholds", thresholds);
  }
};

// A configuration document of one megabyte.
static void ReadConfiguration(benchmark::State& state) {
  std::vector<LevelEntry> levels;
  std::string text;
  // Each round adds 1000 entries and writes the whole list anew, so the text is always one
  // complete document, which may somewhat exceed the million.
  while (text.size() < 1'000'000) {
    for (int i = 0; i < 1000; i++)
      levels.push_back({"level_" + std::to_string(i), i, 0.25f, {i, i + 1, i + 2}});
    text = WriteJson(levels);
  }
  for (auto _ : state) benchmark::DoNotOptimize(ReadJson<std::vector<LevelEntry>>(text));
  state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * text.size()));
}
BENCHMARK(ReadConfiguration)->Unit(benchmark::kMillisecond);

}  // namespace Vexo
