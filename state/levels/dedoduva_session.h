#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/core/amounts.h"
#include "app/core/command.h"
#include "engine/entities/game_terms.h"
#include "state/levels/level.h"
#include "state/player/reward.h"

namespace Vexo::Dedoduva {
struct BoosterConfig;
struct DedoduvaRecording;
struct LevelConfig;
}  // namespace Vexo::Dedoduva

namespace Vexo::Pimlo {

// A DedoduvaSession holds what the game knows about one attempt at a level, apart from the board itself.

// How an attempt has ended. Only a win fills in more than the type.
struct DedoduvaOutcome {
  Dedoduva::OutcomeType type{};
  MetaProgression metaProgression;
  std::vector<Reward> rewards;  // for the new stars or medals
  std::vector<Reward> crownRewards;
};

// A session lasts from the play popup until the player is back on the map. It is bound in the container, so
// the screens of the puzzle can name it among their services, as a shared pointer. A retry gets a new
// session.
struct DedoduvaSession {
  BaseLevel* level = nullptr;
  // The id of the definition that is played. It stays the same after a win, while a challenge's `LevelId()`
  // moves on to the next medal.
  std::string levelId;
  std::string sessionId;  // names the attempt in analytics
  int seed = 0;
  std::shared_ptr<const Dedoduva::LevelConfig> levelConfig;  // It is null until the level is loaded.
  std::vector<std::shared_ptr<Dedoduva::BoosterConfig>> activeBoosters;
  std::shared_ptr<const Dedoduva::DedoduvaRecording> replay;  // If it is set, its inputs are played.

  int buyTurnsCount = 0;  // how often extra turns were bought with coins
  int watchAdCount = 0;   // and how often with an advertisement
  bool isLifeLost = false;
  bool wasRested = false;  // The start of this attempt spent the last stamina.

  std::optional<DedoduvaOutcome> outcome;  // Buying extra turns empties it again.
  // A win is saved as soon as the last goal is met. It becomes the outcome when the board has come to rest.
  std::optional<DedoduvaOutcome> savedWin;
  // The engine's counts, copied when the attempt is over. The entry for `GeneralStageEvent::Turn` is the
  // number of turns left.
  Amounts<EnumValue> dedoduvaMessages;

  // Returns the sum of the counts under all values of an enumeration, such as BlasterType.
  template <Enumeration E>
  int SumOfMessages() const {
    int sum = 0;
    for (const auto& [key, count] : dedoduvaMessages)
      if (key.template Is<E>()) sum += count;
    return sum;
  }

  // These tell what a win has opened and earned. Without a win they return false, `None` and 0.
  bool IsNewLevel() const { return ListProgression() == LevelListProgressionType::NewLevel; }
  bool IsNewMap() const { return ListProgression() == LevelListProgressionType::NewMap; }
  bool WasJustUnlocked() const { return ListProgression() != LevelListProgressionType::None; }
  LevelListProgressionType ListProgression() const;
  int ProgressDelta() const;  // in stars or medals

 private:
  const DedoduvaOutcome* Win() const;
};

// Returns the session of the attempt that is being played or has just ended. Otherwise it returns null.
std::shared_ptr<DedoduvaSession> GetCurrentDedoduvaSession(Container& container);

// Begins an attempt. Its session takes the place of the one that was bound before.
class CreateAndBindDedoduvaSessionCommand final : public ResultCommand<std::shared_ptr<DedoduvaSession>> {
 public:
  void Inject(Injector& i) override { i(container); }
  // If a recording is given, it is played on the level's stage instead. The player's levels are then not
  // changed.
  CreateAndBindDedoduvaSessionCommand& Init(
      BaseLevel& baseLevel, std::shared_ptr<const Dedoduva::DedoduvaRecording> recording = {});

 private:
  std::shared_ptr<DedoduvaSession> ExecuteInternal() override;

  Container* container = nullptr;
  BaseLevel* level = nullptr;
  std::shared_ptr<const Dedoduva::DedoduvaRecording> replay;
};

}  // namespace Vexo::Pimlo
