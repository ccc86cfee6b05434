/*
 * Builds the level objects of one location from its config and ties them to the saved progress.
 * Init creates the levels without states, settles the furthest level, and then hands out the
 * states. From then on the levels write straight into the saved lists through their pointers, and
 * TryProgressToNextLevel gives the next level its state. Star, crown and key totals are counted
 * from the levels on each call, so there is no second count to keep in step.
 */
#include "state/maps/map_state_controller.h"

#include <algorithm>

#include "app/config/notes_ab_test.h"
#include "app/core/list_helpers.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "state/saving/game_state_service.h"

namespace Vexo::Pimlo {

// The introduction is short, so X is the largest numeral that is needed.
static std::string RomanNumeral(int number) {
  // The first entry is empty so that full tens get no unit: 10 gives "X" and 14 gives "XIV".
  static constexpr std::string_view units[] = {"", "I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX"};
  return std::string(static_cast<std::size_t>(number / 10), 'X').append(units[number % 10]);
}

// Returns the state at the index. If the list is too short, copies of `fresh` are appended first.
static MapLevelState& StateAt(StableList<MapLevelState>& states, int index, const MapLevelState& fresh) {
  while (static_cast<int>(states.Count()) <= index) states.Add(fresh);
  // Level objects keep the address of this state, so the list must not move its elements when it
  // grows.
  return states[static_cast<std::size_t>(index)];
}

static MapLevelState& StateOfMapLevel(MapState& map, int index) {
  // The default of 3 stars is meant for old saved games, so a new state has to set 0 itself.
  return StateAt(map.generic, index, {.stars = 0});
}

static MapLevelState& StateOfChallenge(MapState& map, int index) {
  // With the default of 5 medals, a new challenge would count as mastered.
  return StateAt(map.action, index, {.medals = 0});
}

// Returns the first saved level that has no star. If all have one, it returns the saved number.
static int FurthestLevelNumber(const MapState& map) {
  for (std::size_t i = 0; i < map.generic.Count(); i++)
    if (map.generic[i].unlockedStars.empty()) return static_cast<int>(i);
  return map.lastPlayedLevelNumber;
}

void MapStateController::Init(const MapConfig& config, MapState& state, bool isCompleted) {
  mapConfig = &config;
  mapState = &state;
  // The levels must exist before the transaction, because LevelCount() limits the level number and
  // the states are handed to these objects.
  CreateLevels();
  gameStateService->ExecuteTransaction([&] {
    // The limit matters when the saved game knows more levels than the config: in a location of 10
    // levels, a saved 12 becomes 9.
    state.lastPlayedLevelNumber =
        isCompleted ? MapState::completed : std::min(FurthestLevelNumber(state), LevelCount() - 1);
    GiveLevelsTheirStates();
  });
}

void MapStateController::CreateLevels() {
  const bool isTutorialLevel = MapId().find("tutorial") != std::string::npos;
  for (const MapLevelConfig& config : mapConfig->levels) {
    if (config.IsGeneric()) {
      CreateMapLevel(config, isTutorialLevel);
      continue;
    }
    const int number = FirstGlobalChallengeLevelNumber() + static_cast<int>(challengeLevels.size());
    auto challenge = std::make_unique<ChallengeLevel>(number, config, nullptr, isTutorialLevel);
    // `levels` owns the object and the lists by kind only point to it, so the pointer is taken
    // before the object is moved.
    challengeLevels.push_back(challenge.get());
    levels.push_back(std::move(challenge));
  }
}

void MapStateController::CreateMapLevel(const MapLevelConfig& config, bool isTutorialLevel) {
  // The count is read before the new level is added, so it serves as the level's index from 0. If
  // the first global number is 11, the third level has index 2 and number 13.
  const int number = FirstGlobalLevelNumber() + LevelCount();
  auto level = std::make_unique<MapLevel>(LevelCount(), number, config, nullptr, isTutorialLevel);
  level->trackingId = std::to_string(number);
  level->moniker = mapConfig->isIntro ? RomanNumeral(number) : level->trackingId;
  level->title = localizationService->GetText(LocaKeys::General_LevelName, {{"levelNumber", level->moniker}});
  mapLevels.push_back(level.get());
  levels.push_back(std::move(level));
}

// Every level before the furthest one counts as won, and those after it have no state.
void MapStateController::GiveLevelsTheirStates() {
  int challengeIndex = 0;
  for (ChallengeLevel* challenge : challengeLevels)
    challenge->SetState(&StateOfChallenge(*mapState, challengeIndex++));

  // For a completed location the limit lies one past the last level, so the loop treats every
  // level as won.
  const int furthest =
      LastPlayedLevelNumber() == MapState::completed ? LevelCount() : LastPlayedLevelNumber();
  for (MapLevel* level : mapLevels) {
    const int number = level->localLevelNumber;
    // If the furthest level is 3, levels 0 to 2 are won, level 3 only gets a state, and level 4
    // gets null.
    level->SetState(number <= furthest ? &StateOfMapLevel(*mapState, number) : nullptr);
    if (number >= furthest) continue;
    // This needs the state that was set just above, and changes nothing if the star is already
    // there.
    level->TryUnlockStar(StarType::PuzzleSolved);
    level->Unlock();
  }
}

std::vector<BaseLevel*> MapStateController::AllLevels() const {
  // Challenges come first, then the normal levels, each in the order of the config.
  std::vector<BaseLevel*> all(challengeLevels.begin(), challengeLevels.end());
  all.insert(all.end(), mapLevels.begin(), mapLevels.end());
  return all;
}

int MapStateController::CurrentGlobalLevelNumber() const {
  // Wins are counted, not the furthest level: if the first number is 11 and 3 levels are won, the
  // result is 14.
  return FirstGlobalLevelNumber() + static_cast<int>(std::ranges::count_if(mapLevels, &MapLevel::IsWon));
}

MapLevel* MapStateController::FurthestLevel() const {
  return LastPlayedLevelNumber() < 0 ? nullptr : mapLevels[static_cast<std::size_t>(LastPlayedLevelNumber())];
}

bool MapStateController::TryProgressToNextLevel() {
  // A completed location has the number -1, and there is no level to go on to.
  if (LastPlayedLevelNumber() < 0 || IsAtLastLevel()) return false;
  MapLevel& next = *mapLevels[static_cast<std::size_t>(LastPlayedLevelNumber() + 1)];
  // The number and the state change in one transaction, so the document is not saved with only one
  // of them. A state that exists already is used again and keeps its stars.
  gameStateService->ExecuteTransaction([&] {
    mapState->lastPlayedLevelNumber = next.localLevelNumber;
    next.SetState(&StateOfMapLevel(*mapState, next.localLevelNumber));
  });
  return true;
}

int MapStateController::GetStarAmount() const {
  int stars = 0;
  for (const MapLevel* level : mapLevels) stars += level->CurrentStarCount();
  return stars;
}

int MapStateController::GetCrownsAmount() const {
  return static_cast<int>(std::ranges::count_if(mapLevels, &MapLevel::IsCrownUnlocked));
}

int MapStateController::GetKeysAmount() const {
  return static_cast<int>(std::ranges::count_if(challengeLevels, &ChallengeLevel::IsKeyTaken));
}

MapRequirements MapStateController::NextMapRequirements() const {
  // While the test is active, the requirements of the config are replaced by default ones.
  return IsNotesABTestActive() ? MapRequirements() : mapConfig->nextMapRequirements;
}

bool MapStateController::IsKeySightUnlocked(std::string_view keySightId) const {
  return std::ranges::count(UnlockedKeySights(), keySightId) > 0;
}

void MapStateController::UnlockKeySight(const std::string& keySightId) {
  TryAddSingle(mapState->unlockedKeySightIds, keySightId);
}

float MapStateController::GetKeySightHighlightStrength(const std::string& keySightId) const {
  const auto found = keySightHighlightStrengths.find(keySightId);
  // A key sight whose strength was never set has 0. These strengths are kept in the controller and
  // not in `mapState`.
  return found == keySightHighlightStrengths.end() ? 0 : found->second;
}

void MapStateController::SetKeySightHighlightStrength(const std::string& keySightId, float strength) {
  keySightHighlightStrengths[keySightId] = strength;
}

void MapStateController::DebugReset() {
  *mapState = {.mapId = MapId(), .lastPlayedLevelNumber = 0};
  // The assignment above discards the states that the levels point to, so new ones must be handed
  // out before any level is used again. Unlike Init, this function opens no transaction itself.
  GiveLevelsTheirStates();
}

void MapStateController::DebugDetach() {
  detachedState = std::move(*mapState);  // The states of the levels stay where they are.
  // From here on the controller changes its own copy, and no longer the state that was passed to
  // Init.
  mapState = &detachedState;
}

}  // namespace Vexo::Pimlo
