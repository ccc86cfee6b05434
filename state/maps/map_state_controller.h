#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/inject/injector.h"
#include "state/levels/level.h"

namespace Vexo::Pimlo {

class IGameStateService;
class LocalizationService;

// Knows the player's progress in one unlocked location. It makes the level objects from the location's
// configuration and its record in the saved game.
class MapStateController {
 public:
  void Inject(Injector& i) { i(gameStateService, localizationService); }
  // Every level of a completed location counts as won.
  void Init(const MapConfig& config, MapState& state, bool isCompleted);

  const MapConfig& Config() const { return *mapConfig; }
  const std::string& MapId() const { return mapConfig->id; }
  int MapIndex() const { return mapConfig->index; }

  const std::vector<MapLevel*>& MapLevels() const { return mapLevels; }
  // The first challenge belongs to the first key sight, and so on.
  const std::vector<ChallengeLevel*>& ChallengeLevels() const { return challengeLevels; }
  // Returns the challenges and then the normal levels.
  std::vector<BaseLevel*> AllLevels() const;

  int FirstGlobalLevelNumber() const { return mapConfig->firstGlobalLevelNumber; }
  int FirstGlobalChallengeLevelNumber() const { return mapConfig->firstChallengeLevelNumber; }
  int LastGlobalLevelNumber() const { return FirstGlobalLevelNumber() + LevelCount() - 1; }
  // Returns the number of the first level that is not won. When all are won, it is one past the last.
  int CurrentGlobalLevelNumber() const;
  // Returns the furthest level reached, counted from 0, or `MapState::completed`.
  int LastPlayedLevelNumber() const { return mapState->lastPlayedLevelNumber; }
  // Returns the furthest level reached, or null in a completed location.
  MapLevel* FurthestLevel() const;
  bool IsAtLastLevel() const { return LastPlayedLevelNumber() + 1 >= LevelCount(); }
  bool IsLastLevelWon() const { return mapLevels.empty() || mapLevels.back()->IsWon(); }
  // Opens the level after the furthest one. Returns false when there is none.
  bool TryProgressToNextLevel();

  int GetStarAmount() const;
  int GetCrownsAmount() const;
  int GetKeysAmount() const;
  // Returns what the next location asks for. In the A/B test without keys that is nothing.
  MapRequirements NextMapRequirements() const;

  const std::vector<KeySightConfig>& KeySights() const { return mapConfig->keySights; }
  const std::vector<std::string>& UnlockedKeySights() const { return mapState->unlockedKeySightIds; }
  bool IsKeySightUnlocked(std::string_view keySightId) const;
  // Call it inside a transaction.
  void UnlockKeySight(const std::string& keySightId);
  // The strength says how brightly the map highlights a key sight. It is not saved.
  float GetKeySightHighlightStrength(const std::string& keySightId) const;
  void SetKeySightHighlightStrength(const std::string& keySightId, float strength);

  // Takes back all that was won here. Call this and the next function inside a transaction.
  void DebugReset();
  // Call it before the record is removed from the saved game. The controller keeps the record, so that
  // screens which still hold its levels do not crash.
  void DebugDetach();

 private:
  int LevelCount() const { return static_cast<int>(mapLevels.size()); }
  void CreateLevels();
  void CreateMapLevel(const MapLevelConfig& config, bool isTutorialLevel);
  void GiveLevelsTheirStates();

  IGameStateService* gameStateService = nullptr;
  LocalizationService* localizationService = nullptr;

  const MapConfig* mapConfig = nullptr;
  MapState* mapState = nullptr;
  MapState detachedState;
  std::vector<std::unique_ptr<BaseLevel>> levels;  // The next two lists point into this one.
  std::vector<MapLevel*> mapLevels;
  std::vector<ChallengeLevel*> challengeLevels;
  std::map<std::string, float> keySightHighlightStrengths;
};

}  // namespace Vexo::Pimlo
