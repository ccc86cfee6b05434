#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/event.h"
#include "state/maps/map_state_controller.h"

namespace Vexo::Pimlo {

class AlbumConfigService;
struct DedoduvaSession;

// Knows the player's way through the locations: which are unlocked, how far each has been played, and what a
// win changes.
//
// The *current* location is the one that the map shows, and the *latest* is the last one unlocked. They
// differ while the player visits an earlier one; every start begins at the latest. Level numbers begin at 1
// again after the introduction, so compare only those of one location.
class MapStateService {
 public:
  void Inject(Injector& i) { i(container, gameStateService, albumConfigService); }
  // A new player gets the first location. Records of locations that are no longer configured are ignored.
  void Init(StableList<MapState>& states);

  // The unlocked locations, in the order of the tour.
  const std::vector<MapStateController*>& MapStateControllers() const { return controllers; }
  std::vector<const MapConfig*> GetUnlockedMaps() const;
  // Returns null while the location is locked.
  MapStateController* FindController(std::string_view mapId) const;
  bool IsMapUnlocked(std::string_view mapId) const { return FindController(mapId) != nullptr; }
  int GlobalStarAmount() const;

  // These are about the latest location.
  const MapConfig& LastUnlockedMap() const { return controllers.back()->Config(); }
  const std::string& LatestMapId() const { return LastUnlockedMap().id; }
  // Returns the first level that is not won, or one past the location's last. Features unlock by this number.
  int LatestGlobalLevelNumber() const;
  bool PlayerReachedLastMap() const;

  // These are about the current location.
  MapStateController& CurrentMapStateController() const;
  const MapConfig& CurrentMapConfig() const { return CurrentMapStateController().Config(); }
  const std::string& CurrentMapId() const { return CurrentMapConfig().id; }
  const std::vector<MapLevel*>& CurrentMapLevels() const { return CurrentMapStateController().MapLevels(); }
  const std::vector<ChallengeLevel*>& CurrentChallengeLevels() const {
    return CurrentMapStateController().ChallengeLevels();
  }
  int CurrentGlobalLevelNumber() const { return CurrentMapStateController().CurrentGlobalLevelNumber(); }
  // The result counts from 0. It is -1 for a level of another location.
  int ConvertToLocalLevelNumber(int globalLevelNumber) const;
  int CurrentMapKeys() const { return CurrentMapStateController().GetKeysAmount(); }
  MapRequirements NextMapRequirements() const { return CurrentMapStateController().NextMapRequirements(); }
  bool IsCurrentLastLevelWon() const { return CurrentMapStateController().IsLastLevelWon(); }
  // Tells whether the player has won the last level and has enough keys to travel on.
  bool IsCurrentMapFinished() const;
  bool IsCurrentFirstAvailableMap() const;
  bool IsCurrentLastAvailableMap() const;
  // These lead to where the player can travel from here. They return nothing at the ends of the tour, and
  // pass over a location that an update has put before the latest one, since it was never opened.
  const MapConfig* PreviousMapConfig() const;
  std::optional<std::string> GetPreviousMapId() const;
  std::optional<std::string> GetNextMapId() const;

  // These three are about the normal levels of the current location.
  bool IsLevelPassed(const BaseLevel& level) const;
  bool IsCurrentLevel(const BaseLevel& level) const;
  bool IsLevelPlayable(const MapLevel& level) const;

  // Records the stars or the medal of a won attempt, and opens the next level. The session must have its
  // level's definition and the engine's counts. A crown is only announced: the caller stores it along with
  // its rewards.
  MetaProgression WinLevel(const DedoduvaSession& session);

  // Makes an unlocked location the current one. For any other id it unlocks the location after the current
  // one, and makes that the current one.
  void SwitchMaps(std::string_view mapId);

  // These are raised inside the transaction of the change. `Init` may unlock a level too.
  Event<const MapLevel&, const MapConfig&> levelUnlocked;
  Event<const DedoduvaSession&, StarType> starWon;
  Event<const DedoduvaSession&, int /* its number, from 1 */> medalWon;
  // While this is raised, the location that is left is still the current one.
  Event<const MapConfig& /* left */, const MapConfig& /* opened */> mapOpened;

  // Locks the locations after this unlocked one again, and takes back all that was won in it.
  void DebugResetToMap(std::string_view mapId);

 private:
  MapState* FindState(std::string_view mapId) const;
  // Returns the last record whose location is in the configuration, or null.
  const MapState* LastOrDefaultAvailable() const;
  MapState& AddState(const MapConfig& map);
  void AddController(const MapConfig& map, MapState& state, bool isCompleted);
  void OpenMap(const MapConfig& map);
  bool TryUnlockNextLevel(MapStateController& map);

  void WinMapLevel(MapLevel& level, const DedoduvaSession& session, MetaProgression& progression);
  void WinChallengeLevel(ChallengeLevel& level, const DedoduvaSession& session);
  LevelListProgressionType ProgressInList();

  Container* container = nullptr;
  IGameStateService* gameStateService = nullptr;
  AlbumConfigService* albumConfigService = nullptr;

  StableList<MapState>* mapStates = nullptr;
  std::vector<std::shared_ptr<MapStateController>> ownedControllers;  // also those that were locked again
  std::vector<MapStateController*> controllers;
  MapStateController* current = nullptr;
};

}  // namespace Vexo::Pimlo
