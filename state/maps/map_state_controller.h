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

// The player's progress in one unlocked location. It joins the location's configuration and its record in the
// saved game into level objects.
class MapStateController {
 public:
  void Inject(Platform::Injector& i) { i(gameStateService, localizationService); }
  // Every level of a completed location counts as won.
  void Init(const MapConfig& config, MapState& state, bool isCompleted);

  const MapConfig& Config() const { return *mapConfig; }
  const std::string& MapId() const { return mapConfig->id; }
  int MapIndex() const { return mapConfig->index; }

  const std::vector<MapLevel*>& MapLevels() const { return mapLevels; }
  // The first belongs to the first key sight, and so on.
  const std::vector<ChallengeLevel*>& ChallengeLevels() const { return challengeLevels; }
  // The challenges, then the normal levels.
  std::vector<BaseLevel*> AllLevels() const;

  int FirstGlobalLevelNumber() const { return mapConfig->firstGlobalLevelNumber; }
  int FirstGlobalChallengeLevelNumber() const { return mapConfig->firstChallengeLevelNumber; }
  int LastGlobalLevelNumber() const { return FirstGlobalLevelNumber() + LevelCount() - 1; }
  // The first level that is not won. When all are won, it is one past the last.
  int CurrentGlobalLevelNumber() const;
  // The furthest level reached, counted from 0; or `MapState::completed`.
  int LastPlayedLevelNumber() const { return mapState->lastPlayedLevelNumber; }
  // That level. It is null in a completed location.
  MapLevel* FurthestLevel() const;
  bool IsAtLastLevel() const { return LastPlayedLevelNumber() + 1 >= LevelCount(); }
  bool IsLastLevelWon() const { return mapLevels.empty() || mapLevels.back()->IsWon(); }
  // Opens the level after the furthest one. False when there is none.
  bool TryProgressToNextLevel();

  int GetStarAmount() const;
  int GetCrownsAmount() const;
  int GetKeysAmount() const;
  // A player in the test without keys needs none.
  MapRequirements NextMapRequirements() const;

  const std::vector<KeySightConfig>& KeySights() const { return mapConfig->keySights; }
  const std::vector<std::string>& UnlockedKeySights() const { return mapState->unlockedKeySightIds; }
  bool IsKeySightUnlocked(std::string_view keySightId) const;
  // Belongs into the caller's transaction.
  void UnlockKeySight(const std::string& keySightId);
  // How strongly the map lights a key sight up. It is not saved.
  float GetKeySightHighlightStrength(const std::string& keySightId) const;
  void SetKeySightHighlightStrength(const std::string& keySightId, float strength);

  // These two belong into the caller's transaction. The first takes back all that was won here.
  void DebugReset();
  // The record is about to leave the saved game. The levels go on with a copy, for whoever still holds one.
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
  std::vector<std::unique_ptr<BaseLevel>> levels;  // It owns those of the next two lists.
  std::vector<MapLevel*> mapLevels;
  std::vector<ChallengeLevel*> challengeLevels;
  std::map<std::string, float> keySightHighlightStrengths;
};

}  // namespace Vexo::Pimlo
