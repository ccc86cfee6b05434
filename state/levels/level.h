#pragma once

#include <string>
#include <vector>

#include "app/config/map_config.h"
#include "state/document/map_state.h"

namespace Vexo::Pimlo {

// BaseLevel is a level on the map together with the player's progress on it. MapLevel and ChallengeLevel are
// its two kinds.

namespace LevelConstants {
inline constexpr int maxStars = 3;
inline constexpr int maxMedals = 5;
inline constexpr int maxSmallMedals = 3;  // of a challenge in the introduction
}  // namespace LevelConstants

ENUMERATION(TrackingProgressType, Plain, Attempts = 0, LevelWon = 1, ChallengeWon = 2);

// What a win has opened in the list of levels.
ENUMERATION(LevelListProgressionType, Plain, None = 0, NewLevel = 1, NewMap = 2, OutOfContent = 3);

// What a win has changed.
struct MetaProgression {
  int previousMedalsAmount = 0;                 // of a challenge
  std::vector<StarType> previousUnlockedStars;  // of a normal level
  LevelListProgressionType listProgression = LevelListProgressionType::None;
  bool isCrownJustUnlocked = false;
  bool isLaurelsJustUnlocked = false;  // The level has just got its last star.

  // The stars or the medals, whichever the level gives.
  int GetPreviousBadgeAmount() const {
    return previousMedalsAmount + static_cast<int>(previousUnlockedStars.size());
  }
};

class ChallengeLevel;
class MapLevel;

// A level object lives until the restart.
//
// Its state is part of the saved game, so call the functions that change it inside a transaction. A normal
// level that the player has not reached has no state, and must not be changed.
class BaseLevel {
 public:
  BaseLevel(int globalLevelNumber, const MapLevelConfig& config, MapLevelState* state, bool isTutorialLevel)
      : globalLevelNumber(globalLevelNumber),
        config(config),
        isTutorialLevel(isTutorialLevel),
        state(state) {}
  virtual ~BaseLevel() = default;

  // These return null when the level is of the other kind.
  MapLevel* AsMapLevel();
  const MapLevel* AsMapLevel() const;
  ChallengeLevel* AsChallengeLevel();
  const ChallengeLevel* AsChallengeLevel() const;

  // Returns the id of the definition that is played next.
  virtual std::string LevelId() const = 0;
  std::string StageId() const { return config.stageId.empty() ? "stage_debug" : config.stageId; }
  MapLevelType LevelType() const { return config.type; }
  virtual TrackingProgressType GetTrackingProgressType() const = 0;

  // Badges are the stars of a normal level and the medals of a challenge.
  virtual int Badges() const = 0;
  virtual int MaxBadges() const = 0;
  bool IsWon() const { return Badges() > 0; }
  bool IsMastered() const { return Badges() >= MaxBadges(); }
  bool IsCrownUnlocked() const { return state && state->isCrownUnlocked; }
  int SessionCount() const { return state ? state->sessionCount : 0; }
  // Returns the stars or medals that the level has now. Call it before a win, which then fills in the rest.
  virtual MetaProgression CreateProgression() const = 0;

  void SetState(MapLevelState* newState) { state = newState; }
  void IncrementSessionCount() { State().sessionCount++; }
  void Unlock() { State().needsUnlock = false; }
  void UnlockCrown() { State().isCrownUnlocked = true; }

  // This number counts from 1, and begins at 1 again after the introduction. Challenges have a numbering of
  // their own.
  const int globalLevelNumber;
  const MapLevelConfig& config;
  const bool isTutorialLevel;
  std::string title, trackingId;  // A challenge gets them from its key sight.

 protected:
  // It is an error when the level has not been reached.
  MapLevelState& State() const;

  MapLevelState* state;
};

// A normal level, on the way through a location. Its three stars may be won in different attempts.
class MapLevel final : public BaseLevel {
 public:
  MapLevel(int localLevelNumber, int globalLevelNumber, const MapLevelConfig& config, MapLevelState* state,
           bool isTutorialLevel)
      : BaseLevel(globalLevelNumber, config, state, isTutorialLevel), localLevelNumber(localLevelNumber) {}

  std::string LevelId() const override { return config.levelId; }
  TrackingProgressType GetTrackingProgressType() const override { return TrackingProgressType::LevelWon; }
  int Badges() const override { return CurrentStarCount(); }
  int MaxBadges() const override { return LevelConstants::maxStars; }
  MetaProgression CreateProgression() const override { return {.previousUnlockedStars = UnlockedStars()}; }

  bool IsUnlocked() const { return state && !state->needsUnlock; }
  // The stars are in the order in which they were won.
  const std::vector<StarType>& UnlockedStars() const;
  int CurrentStarCount() const { return static_cast<int>(UnlockedStars().size()); }
  bool IsStarUnlocked(StarType star) const;

  // Returns false when the level has that star already.
  bool TryUnlockStar(StarType star);
  // Gives the stars of a won attempt, and returns how many of them are new.
  int UnlockStarsIfPossible(bool turnsCondition, bool blastersCondition);

  const int localLevelNumber;  // among the normal levels of its location, from 0
  std::string moniker;         // what its button shows: "12", or "IV" in the introduction
};

// The level of a key sight. Each win gives a medal, and each medal is played on a harder board.
class ChallengeLevel final : public BaseLevel {
 public:
  using BaseLevel::BaseLevel;

  std::string LevelId() const override;
  TrackingProgressType GetTrackingProgressType() const override { return TrackingProgressType::ChallengeWon; }
  int Badges() const override { return Medals(); }
  int MaxBadges() const override { return MaxMedals(); }
  MetaProgression CreateProgression() const override { return {.previousMedalsAmount = Medals()}; }

  int Medals() const;
  int MaxMedals() const {
    return isTutorialLevel ? LevelConstants::maxSmallMedals : LevelConstants::maxMedals;
  }
  // Returns which board is played next, counted from 0. A mastered challenge stays at its last.
  int GetMedalLevelIndex() const;
  // Medals are never taken away, unless that is forced.
  void SetMedals(int amount, bool forceOverride = false);

  // A medal may come with a key to the next location. Medals count from 1.
  bool IsKeyReward(int medalNumber) const;
  // Returns the first medal that comes with a key, or 0 if none does.
  int GetKeyNumber() const;
  bool HasKeyForAnyMedal() const { return GetKeyNumber() != 0; }
  bool IsKeyTaken() const { return HasKeyForAnyMedal() && Medals() >= GetKeyNumber(); }
};

}  // namespace Vexo::Pimlo
