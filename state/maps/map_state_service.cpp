/*
 * Turns the saved records of locations into controllers and answers questions about the player's
 * way from them. `Init` comes first: it stores the record list, builds a controller for each
 * configured location with a record and picks the current one. `controllers` stays sorted in tour
 * order, so its back is the latest location, while `current` moves separately in `SwitchMaps`. A
 * win enters through `WinLevel`, which writes stars or medals into the level, may open the next
 * level, and raises the events inside the same transaction.
 */
#include "state/maps/map_state_service.h"

#include <algorithm>
#include <ranges>

#include "app/config/album_config_service.h"
#include "app/error/crash_reporting.h"
#include "engine/frame/level/level_config.h"
#include "state/levels/dedoduva_session.h"
#include "state/saving/game_state_service.h"

namespace Vexo::Pimlo {

// An update may have put a location before the latest one. It is not completed because it lies there.
static bool HasStarEverywhere(const MapState& map) {
  // One level without stars is enough for false. A record with no normal levels gives true.
  return std::ranges::none_of(map.generic, [](const auto& level) { return level.unlockedStars.empty(); });
}

void MapStateService::Init(StableList<MapState>& states) {
  mapStates = &states;
  gameStateService->ExecuteTransaction([&] {
    const MapState* latest = LastOrDefaultAvailable();
    // The record is added before the loop, so that the loop finds it and builds a new player's
    // controller like any other.
    if (!latest) latest = &AddState(albumConfigService->FirstAvailableMapConfig());
    for (MapConfig* map : albumConfigService->GetAvailableMapConfigs()) {
      MapState* state = FindState(map->id);
      if (!state) continue;
      map->isActive = true;
      // The latest location is passed as not completed even with a star on each level, because a
      // completed one has no furthest level from which to go on.
      AddController(*map, *state, map->id != latest->mapId && HasStarEverywhere(*state));
    }
    // This has to wait for the loop, which builds the controllers. On a first start
    // `CurrentMapStateController` throws until here.
    current = FindController(latest->mapId);
  });
}

MapState* MapStateService::FindState(std::string_view mapId) const {
  for (MapState& state : *mapStates)
    if (state.mapId == mapId) return &state;
  return nullptr;
}

const MapState* MapStateService::LastOrDefaultAvailable() const {
  const MapState* last = nullptr;
  for (const MapState& state : *mapStates)
    if (albumConfigService->HasMapConfig(state.mapId)) last = &state;
  return last;
}

MapState& MapStateService::AddState(const MapConfig& map) {
  return mapStates->Add({.mapId = map.id, .lastPlayedLevelNumber = 0});
}

void MapStateService::AddController(const MapConfig& map, MapState& state, bool isCompleted) {
  // Read this before `Init` below, which receives the record as writable.
  const bool isNew = state.lastPlayedLevelNumber == 0 && state.generic.IsEmpty() && state.action.IsEmpty();
  MapStateController& controller = *ownedControllers.emplace_back(container->Create<MapStateController>());
  controllers.push_back(&controller);
  controller.Init(map, state, isCompleted);
  // A newer configuration may have added levels since the player won the location's last one.
  if (const MapLevel* furthest = controller.FurthestLevel(); furthest && furthest->IsWon())
    TryUnlockNextLevel(controller);
  // `TryUnlockNextLevel` announces levels that follow another one, so the first level of a fresh
  // location is announced here. The introduction is left out.
  if (isNew && !map.isIntro && !controller.MapLevels().empty())
    levelUnlocked.Raise(*controller.MapLevels().front(), map);
}

// The step must come before `FurthestLevel`, which then returns the level just opened.
bool MapStateService::TryUnlockNextLevel(MapStateController& map) {
  if (!map.TryProgressToNextLevel()) return false;
  levelUnlocked.Raise(*map.FurthestLevel(), map.Config());
  return true;
}

std::vector<const MapConfig*> MapStateService::GetUnlockedMaps() const {
  std::vector<const MapConfig*> maps;
  for (const MapStateController* controller : controllers) maps.push_back(&controller->Config());
  return maps;
}

MapStateController* MapStateService::FindController(std::string_view mapId) const {
  const auto found = std::ranges::find(controllers, mapId, &MapStateController::MapId);
  return found == controllers.end() ? nullptr : *found;
}

int MapStateService::GlobalStarAmount() const {
  if (controllers.empty()) return 0;
  int stars = 0;
  for (const MapStateController* controller : controllers) stars += controller->GetStarAmount();
  // Players who began before there was an introduction are given its stars, because the key sights'
  // requirements include them.
  const MapConfig& first = albumConfigService->FirstAvailableMapConfig();
  // The front controller is the earliest unlocked location, so this detects a player without the
  // introduction. If `maxStars` were 3, an introduction of 5 levels would add 15 stars.
  if (first.isIntro && !controllers.front()->Config().isIntro)
    stars += LevelConstants::maxStars * first.CountGenericLevels();
  return stars;
}

int MapStateService::LatestGlobalLevelNumber() const {
  if (!controllers.empty()) return controllers.back()->CurrentGlobalLevelNumber();
  CrashlyticsHelper::LogToCrashlytics("Maps not initialized!");
  return 0;
}

// Configurations are compared by address, here and in the two checks for the current location.
// They must therefore come from the config service itself, as a copy would count as different.
bool MapStateService::PlayerReachedLastMap() const {
  return &LastUnlockedMap() == &albumConfigService->LastAvailableMapConfig();
}

MapStateController& MapStateService::CurrentMapStateController() const {
  if (!current) throw Error("There is no current location before the saved game is loaded");
  return *current;
}

// For a location that starts at 21 and has 20 levels, 21 gives 0, 40 gives 19, and 20 or 41 gives
// -1.
int MapStateService::ConvertToLocalLevelNumber(int globalLevelNumber) const {
  const MapStateController& map = CurrentMapStateController();
  if (globalLevelNumber < map.FirstGlobalLevelNumber() || globalLevelNumber > map.LastGlobalLevelNumber())
    return -1;
  return globalLevelNumber - map.FirstGlobalLevelNumber();
}

bool MapStateService::IsCurrentMapFinished() const {
  return IsCurrentLastLevelWon() && CurrentMapKeys() >= NextMapRequirements().keys;
}

bool MapStateService::IsCurrentFirstAvailableMap() const {
  return &CurrentMapConfig() == &albumConfigService->FirstAvailableMapConfig();
}

bool MapStateService::IsCurrentLastAvailableMap() const {
  return &CurrentMapConfig() == &albumConfigService->LastAvailableMapConfig();
}

static std::optional<std::string> IdOf(const MapConfig* map) {
  return map ? std::optional(map->id) : std::nullopt;
}

// Walks back through the configuration and stops at an unlocked location or at the introduction,
// which counts even when it is locked. It returns null when the configuration ends first.
const MapConfig* MapStateService::PreviousMapConfig() const {
  const MapConfig* map = albumConfigService->GetPreviousMapConfig(CurrentMapConfig());
  while (map && !map->isIntro && !IsMapUnlocked(map->id))
    map = albumConfigService->GetPreviousMapConfig(*map);
  return map;
}

std::optional<std::string> MapStateService::GetPreviousMapId() const { return IdOf(PreviousMapConfig()); }

// The next unlocked location wins over the next configured one. If the tour is A, B, C and B was
// never opened, A leads to C. The configuration is asked when the current location is the last
// unlocked one.
std::optional<std::string> MapStateService::GetNextMapId() const {
  const auto here = std::ranges::find(controllers, &CurrentMapStateController());
  if (here != controllers.end() && std::next(here) != controllers.end()) return (*std::next(here))->MapId();
  return IdOf(albumConfigService->GetNextMapConfig(CurrentMapConfig()));
}

bool MapStateService::IsLevelPassed(const BaseLevel& level) const {
  return level.globalLevelNumber < CurrentGlobalLevelNumber();
}

bool MapStateService::IsCurrentLevel(const BaseLevel& level) const {
  return level.globalLevelNumber == LatestGlobalLevelNumber();
}

// If the first level not yet won is 7, levels 1 to 6 are playable, 7 is when it is unlocked, and 8
// is not.
bool MapStateService::IsLevelPlayable(const MapLevel& level) const {
  return IsLevelPassed(level) ||
         (level.globalLevelNumber == CurrentGlobalLevelNumber() && level.IsUnlocked());
}

MetaProgression MapStateService::WinLevel(const DedoduvaSession& session) {
  // Taken before the win is recorded, because `WinMapLevel` reads the previous stars from it to
  // recognize a first win.
  MetaProgression progression = session.level->CreateProgression();
  gameStateService->ExecuteTransaction([&] {
    if (MapLevel* level = session.level->AsMapLevel())
      WinMapLevel(*level, session, progression);
    else
      WinChallengeLevel(*session.level->AsChallengeLevel(), session);
  });
  return progression;
}

void MapStateService::WinMapLevel(MapLevel& level, const DedoduvaSession& session,
                                  MetaProgression& progression) {
  const Dedoduva::StarsConfig& thresholds = session.levelConfig->starsConfig;
  const bool hasTurns =
      GetAmount(session.dedoduvaMessages, Dedoduva::GeneralStageEvent::Turn) >= thresholds.turns;
  const bool hasBlasters = session.SumOfMessages<Dedoduva::BlasterType>() >= thresholds.blasterAmount;

  // This changes the level, so the mastery check and the star count below must come after it. The
  // crown needs both goals in this one attempt; stars from earlier attempts do not help.
  const int newStars = level.UnlockStarsIfPossible(hasTurns, hasBlasters);
  progression.isCrownJustUnlocked = hasTurns && hasBlasters && !level.IsCrownUnlocked();
  // Requiring a new star keeps a repeated win of a mastered level from announcing the laurels
  // again.
  progression.isLaurelsJustUnlocked = newStars > 0 && level.IsMastered();
  // The level of a replay belongs to no location, and opens nothing.
  if (progression.previousUnlockedStars.empty() && !session.replay)
    progression.listProgression = ProgressInList();

  // New stars are at the end of the list. A level that had 1 star and wins 2 more now counts 3, so
  // 3 - 2 = 1 is skipped and two events are raised. The next level is already open by then.
  for (StarType star : level.UnlockedStars() | std::views::drop(level.CurrentStarCount() - newStars))
    starWon.Raise(session, star);
}

void MapStateService::WinChallengeLevel(ChallengeLevel& level, const DedoduvaSession& session) {
  // A mastered challenge can still be won, but gives no medal and raises no event.
  if (level.IsMastered()) return;
  level.SetMedals(level.Medals() + 1);
  medalWon.Raise(session, level.Medals());
}

// `NewMap` is only a report. The next location is opened later, through `SwitchMaps`.
LevelListProgressionType MapStateService::ProgressInList() {
  if (TryUnlockNextLevel(CurrentMapStateController())) return LevelListProgressionType::NewLevel;
  return IsCurrentLastAvailableMap() ? LevelListProgressionType::OutOfContent
                                     : LevelListProgressionType::NewMap;
}

void MapStateService::SwitchMaps(std::string_view mapId) {
  if (MapStateController* unlocked = FindController(mapId)) {
    current = unlocked;
    return;
  }
  const MapConfig* next = albumConfigService->GetNextMapConfig(CurrentMapConfig());
  if (!next) return CrashlyticsHelper::LogToCrashlytics("There is no location after " + CurrentMapId());
  // The location after the current one may already be unlocked when an unknown id is passed.
  // Opening it again would add a second record.
  if (!IsMapUnlocked(next->id)) OpenMap(*next);
  // `current` changes after `OpenMap`, whose event still needs the location being left.
  current = FindController(next->id);
}

// The new record goes to the end of the saved list, which makes this location the latest at the
// next start. `AddController` may raise `levelUnlocked` before the sort and before `mapOpened`.
void MapStateService::OpenMap(const MapConfig& map) {
  gameStateService->ExecuteTransaction([&] {
    AddController(map, AddState(map), false);
    // A newer configuration may have put this location between two that the player has.
    std::ranges::sort(controllers, {}, &MapStateController::MapIndex);
    mapOpened.Raise(CurrentMapConfig(), map);
  });
}

void MapStateService::DebugResetToMap(std::string_view mapId) {
  MapStateController* target = FindController(mapId);
  if (!target) throw NotFound("The player has not unlocked the location " + std::string(mapId));
  gameStateService->ExecuteTransaction([&] {
    // Records are removed from the end until the target's is last. The loop ends because an
    // unlocked location has a record. Records without a controller, such as those of locations no
    // longer configured, are removed as well.
    while (mapStates->Last().mapId != target->MapId()) {
      if (MapStateController* later = FindController(mapStates->Last().mapId)) {
        later->DebugDetach();
        // This drops only the pointer. `ownedControllers` keeps the object alive for screens that
        // still use it.
        std::erase(controllers, later);
      }
      mapStates->RemoveAt(mapStates->Count() - 1);
    }
    // The old current location may be one of those just locked.
    current = target;
    target->DebugReset();
  });
}

}  // namespace Vexo::Pimlo
