#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/frame/booster_config.h"
#include "engine/frame/level/level_config.h"
#include "engine/frame/ports.h"
#include "engine/frame/random.h"
#include "platform/base/time.h"

namespace Vexo::Platform {
class Files;
}

namespace Vexo::Dedoduva {

struct RecordedInput {
  int tick = 0;
  DedoduvaInputEvent event;

  void Fields(Platform::FieldVisitor& f);
};

// All that an attempt depends on: played again from this, it goes the same way, tick by tick.
struct DedoduvaRecording {
  std::optional<std::string> levelId;
  std::optional<std::string> clientCommitHash;
  int seed = -1;
  int turns = 0;  // with which it started; 0: those of the level
  std::shared_ptr<LevelConfig> level;
  std::vector<std::shared_ptr<BoosterConfig>> activeBoosters;
  std::vector<RecordedInput> events;  // one in a tick at most
  // Set when it is handed over with a report.
  Platform::DateTime saveDate;
  std::optional<std::string> error;

  void Fields(Platform::FieldVisitor& f);
};

// Refuses what can't be played with an error that tells the reason. `source` names the text.
DedoduvaRecording ReadRecording(std::string_view text, std::string_view source);
// Replaces the last one, or throws.
void SaveRecording(const Platform::Files& files, const DedoduvaRecording& recording);

// Switches for somebody who hunts a bug. They hold for the whole process; set them from a debugger or a tool.
struct DedoduvaDebuggingOptions {
  static inline bool replay = false;         // the next attempt is the one in the recording file
  static inline bool saveReplay = true;      // each attempt is written to the recording file
  static inline bool pauseMode = false;      // a replay breaks at its `Pause` events
  static inline bool exportClicked = false;  // a replay that is over takes one snapshot of the board
};

// Plays recorded inputs at their ticks.
class DebuggingInputProvider : public IDedoduvaInputProvider {
 public:
  explicit DebuggingInputProvider(std::vector<RecordedInput> recordedInputs)
      : recordedInputs(std::move(recordedInputs)) {}

  void Init() override {}
  DedoduvaInputEvent ReadCurrentEvent(int tick) override;
  bool IsOver() const { return next == recordedInputs.size(); }

  // Called at a break. The tool that hosts the replay stops its clock here.
  std::function<void()> onBreak;

 private:
  std::vector<RecordedInput> recordedInputs;
  std::size_t next = 0;
};

// Taps a random cell of the board twice, and then another.
class MonkeyBot : public IDedoduvaInputProvider {
 public:
  MonkeyBot(int width, int height, int seed) : width(width), height(height), random(seed) {}

  void Init() override {}
  DedoduvaInputEvent ReadCurrentEvent(int tick) override;

 private:
  static constexpr int idleTicks = 4;

  int width, height;
  SeededRandom random;
  Cell cell;
};

}  // namespace Vexo::Dedoduva
