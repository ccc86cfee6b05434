#include <gtest/gtest.h>

#include <fmt/format.h>

#include <cstdlib>
#include <filesystem>

#include "engine/frame/random.h"
#include "engine/rules/rules.h"
#include "platform/device/files.h"
#include "platform/record/record.h"
#include "tests/engine/support/digest.h"
#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

// Does whatever comes to mind, mostly swipes.
DedoduvaInputEvent DoAnything(SeededRandom& random) {
  const Cell cell{random.Next(8), random.Next(8)};
  const int choice = random.Next(100);
  if (choice < 60) {
    constexpr Direction directions[] = {Direction::N, Direction::E, Direction::S, Direction::W};
    return {.inputType = InputEventType::Swap, .position = cell, .direction = directions[random.Next(4)]};
  }
  if (choice < 95) return {.inputType = InputEventType::Selection, .position = cell};
  if (choice < 97) return {.inputType = InputEventType::Skip};
  return {.inputType = InputEventType::SelectPowerUp, .value = -1};
}

// What keeps the board from resting.
std::string DescribeBusy(const Play& play) {
  std::string text = play.Rows();
  for (const DedoduvaEntity* entity : play.context.GetGroup(busy)) {
    text += "#" + std::to_string(entity->CreationIndex());
    if (entity->HasPosition())
      text += fmt::format(" ({} {})", entity->Position().x, entity->Position().y);
    entity->Components().ForEach(
        [&](int component) { text += std::string(" ") + play.context.Kind(component).name; });
    text += '\n';
  }
  return text;
}

void ExpectSoundBoard(const Play& play) {
  for (const auto& column : play.context.Grid().squares)
    for (const DedoduvaEntity* square : column) {
      if (!square || !square->HasContent()) continue;
      const DedoduvaEntity* token = square->Content().sqob;
      ASSERT_TRUE(token->IsAlive());
      ASSERT_EQ(token->Location().square, square);
    }
}

std::vector<LevelConfig> Levels() {
  std::vector<std::filesystem::path> files;
  for (const auto& entry : std::filesystem::directory_iterator("content/levels")) files.push_back(entry.path());
  std::sort(files.begin(), files.end());
  std::vector<LevelConfig> levels;
  for (const auto& file : files)
    levels.push_back(Platform::ReadJson<LevelConfig>(*Platform::ReadFile(file), file.stem().string()));
  return levels;
}

int Seeds() {
  const char* seeds = std::getenv("SEEDS");
  return seeds ? std::atoi(seeds) : 2;
}

TEST(Endurance, SurvivesAnything) {
  int number = 0;
  for (const LevelConfig& level : Levels()) {
    ++number;
    for (int seed = 1; seed <= Seeds(); ++seed) {
      SCOPED_TRACE("level " + std::to_string(number) + " seed " + std::to_string(seed));
      SeededRandom random(seed);
      Play play({.level = level, .seed = seed});
      while (play.Tick() < 20000 && play.ends.empty()) {
        play.Run(random.Next(4) == 0 ? random.Next(200) : random.Next(10));
        play.Do(DoAnything(random));
        ExpectSoundBoard(play);
        if (HasFatalFailure()) return;
        if (random.Next(50) == 0) {
          ASSERT_TRUE(play.Rest()) << DescribeBusy(play);
        }
      }
      printf("%d %d: %d ticks, end %d, %d entities\n", number, seed, play.Tick(),
             play.ends.empty() ? -1 : static_cast<int>(play.ends[0]), play.context.Count());
    }
  }
}

}  // namespace
}  // namespace Vexo::Dedoduva
