#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/core/amounts.h"
#include "app/core/command.h"
#include "engine/entities/vocabulary.h"
#include "state/levels/level.h"
#include "state/player/reward.h"

namespace Vexo::Dedoduva {
struct BoosterConfig;
struct DedoduvaRecording;
struct LevelConfig;
}  // namespace Vexo::Dedoduva

namespace Vexo::Pimlo {

// How an attempt has ended. Only a win fills in more than the type.
struct DedoduvaOutcome {
  Dedoduva::OutcomeType type{};
  MetaProgression metaProgression;
  std::vector<Reward> rewards;  // for the new stars or medals
};

// One attempt at one level, from the play popup until the player is back on the map. It is bound in the
// container, so the screens of the puzzle can name it among their services, as a shared pointer. A retry gets
// a new session.
struct DedoduvaSession {
  BaseLevel* level = nullptr;
  std::string levelId;  // of the definition; that of a challenge moves on with the win, and this one doesn't
  std::string sessionId;  // names the attempt in analytics
  int seed = 0;
  std::shared_ptr<const Dedoduva::LevelConfig> levelConfig;  // It is null until the level is loaded.
  std::vector<std::shared_ptr<Dedoduva::BoosterConfig>> activeBoosters;
  std::shared_ptr<const Dedoduva::DedoduvaRecording> replay;  // Its inputs are played, where there is one.

  int buyTurnsCount = 0;  // how often extra turns were bought with coins
  int watchAdCount = 0;   // and how often with an advertisement
  bool isLifeLost = false;
  bool wasRested = false;  // The start of this attempt spent the last stamina.

  std::optional<DedoduvaOutcome> outcome;  // Extra turns take it back.
  // The engine's counts, copied when the attempt is over. Under `GeneralStageEvent::Turn` stand the turns
  // left.
  Amounts<Platform::EnumValue> dedoduvaMessages;

  // The sum of the counts under all values of an enumeration, such as BlasterType.
  template <Platform::Enumeration E>
  int SumOfMessages() const {
    int sum = 0;
    for (const auto& [key, count] : dedoduvaMessages)
      if (key.template Is<E>()) sum += count;
    return sum;
  }

  // What the attempt has brought. Without a win the answers are false and 0.
  bool IsNewLevel() const { return ListProgression() == LevelListProgressionType::NewLevel; }
  bool IsNewMap() const { return ListProgression() == LevelListProgressionType::NewMap; }
  bool WasJustUnlocked() const { return ListProgression() != LevelListProgressionType::None; }
  LevelListProgressionType ListProgression() const;
  int ProgressDelta() const;  // in stars or medals
};

// Null when no attempt is under way or has just ended.
std::shared_ptr<DedoduvaSession> GetCurrentDedoduvaSession(Platform::Container& container);

// Begins an attempt. Its session takes the place of the one that was bound before.
class CreateAndBindDedoduvaSessionCommand final : public ResultCommand<std::shared_ptr<DedoduvaSession>> {
 public:
  void Inject(Platform::Injector& i) override { i(container); }
  // With a recording, that is played again on the level's stage, and leaves the player's levels untouched.
  CreateAndBindDedoduvaSessionCommand& Init(
      BaseLevel& baseLevel, std::shared_ptr<const Dedoduva::DedoduvaRecording> recording = {});

 private:
  std::shared_ptr<DedoduvaSession> ExecuteInternal() override;

  Platform::Container* container = nullptr;
  BaseLevel* level = nullptr;
  std::shared_ptr<const Dedoduva::DedoduvaRecording> replay;
};

}  // namespace Vexo::Pimlo
