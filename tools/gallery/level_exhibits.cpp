/*
 * Photographs the puzzle screen with different goals, power-ups, pieces and results. Most
 * scenarios use a LevelDriver: they change configuration and possessions first, then start a board
 * with Play, or with Prepare and Open when something has to happen in between, and finally make a
 * move or tap. Crowded instead plays its way to a level of the game's own content. The strip and
 * the still of an exhibit run the same function in separate visits, told apart by Visit::moves.
 */
#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "puzzle/screen/dedoduva_ui_scene_controller.h"
#include "state/maps/map_state_service.h"
#include "state/player/resources_state_service.h"
#include "tests/support/levels.h"
#include "tests/support/shortcuts.h"
#include "tools/gallery/exhibit.h"

// The screen around the board, in each of its states.
namespace Vexo::Pimlo {
namespace {

using Dedoduva::LevelConfig;

// The three goals join those that OneMoveLevel brings along, so the level still has its prepared
// move but asks for more than that.
LevelConfig FourGoals() {
  LevelConfig level = OneMoveLevel();
  level.goals.insert(level.goals.end(),
                     {{GoalType::Cunning, 120}, {GoalType::Mental, 12}, {GoalType::AnyBlaster, 8}});
  level.starsConfig = {.blasterAmount = 12, .turns = 5};
  return level;
}

// The type is a template parameter because `open` takes nothing but the visit; each type thus
// becomes a function of its own for the table. It is written into the config before the level is
// opened.
template <MapLevelType type>
void MissionToast(Visit& visit) {
  LevelDriver driver(visit);
  Writable(driver.FirstLevel().config).type = type;
  driver.Prepare(type == MapLevelType::Normal ? OneMoveLevel() : FourGoals());
  driver.Open();
  visit.moves ? visit.Look(16, 0.12) : visit.Look(1.3);
}

void Level(Visit& visit) {
  LevelDriver driver(visit);
  // This replaces the whole unlocking config, not just the hammer's entry, and comes before Play
  // so that the power-up bar is built from it. The counts below add a large number and an empty
  // stock.
  driver.Config().unlocking = ReadJson<UnlockingConfig>(R"({"Feature": {"PowerUpHammer": 999}})");
  driver.Own(PowerUpType::Glove, 120);
  driver.Own(PowerUpType::Shuffle, 0);
  driver.Play(FourGoals());
  driver.MakeTheMove();
  visit.moves ? visit.Look(16, 0.1) : visit.Look(2.5);
}

// A real board that reaches both the goals and the power-ups: it has signs above it and exits below.
void Crowded(Visit& visit) {
  Shortcuts::Progress(visit, Shortcuts::morvessa, 0);
  const std::vector<MapLevel*>& levels = visit.Get<MapStateService>()->CurrentMapLevels();
  int number = 0;
  // The counter is also the index of the level wanted, as every level before it is won on the way.
  // If the id isn't on this map, at() throws at the end of the list, and the gallery reports the
  // exhibit as failed.
  for (; levels.at(number)->LevelId() != "l_0126"; number++) Shortcuts::Win(visit, number, 1);
  Shortcuts::OpenLevel(visit, number);
  visit.Look(5);
}

// Each kind of blaster, free and under ice and chains.
void Blasters(Visit& visit) {
  using Dedoduva::TokenParameterKind;
  LevelConfig level = StripedLevel();
  for (int kind = 0; kind < 5; kind++) {
    // Every kind fills a column of its own, kind + 1, with three pieces. Kind 3, for example,
    // stands in column 4: free at row 6, under ice at row 4 and chained at row 2.
    for (int y : {2, 4, 6}) level.board[{kind + 1, y}] = {Dedoduva::SquareObjectKind::Blaster, kind};
    level.tokenParams[{kind + 1, 4}][static_cast<int>(TokenParameterKind::Ice)] = 1;
    level.tokenParams[{kind + 1, 2}][static_cast<int>(TokenParameterKind::Chain)] = 2;
  }
  LevelDriver(visit).Play(level);
  visit.Look(0.5);
}

void Medals(Visit& visit) {
  LevelDriver driver(visit);
  ChallengeLevel& challenge = *visit.Get<MapStateService>()->CurrentChallengeLevels().front();
  // The medals are set before Play, so the level starts with two and the move in the strip can
  // earn another.
  challenge.SetMedals(2);
  driver.Play(OneMoveLevel(), &challenge);
  if (!visit.moves) return visit.Look(0.5);
  driver.MakeTheMove();
  visit.Run(1.2);
  visit.Look(8, 0.12);
}

// Few turns are left, and their star is lost.
void PowerUp(Visit& visit) {
  LevelDriver driver(visit);
  LevelConfig level = FourGoals();
  level.turns = 7;
  driver.Play(level);
  visit.player.Tap("PowerUps/Glove");
  if (!visit.moves) return visit.Look(0.6);
  visit.Look(8, 0.04);
  // The strip shows the glove being chosen for 0.32 s and then, after the back button, 0.24 s of
  // leaving that mode.
  visit.player.PressBack();
  visit.Look(8, 0.03);
}

void Menu(Visit& visit) {
  LevelDriver driver(visit);
  // Both settings precede the tap on the menu, which then opens with debug mode on and the music
  // silent.
  visit.Get<AppInfo>()->SetDebugMode(true);
  visit.Get<ISoundService>()->SetNormalizedMusicVolume(0);
  driver.Play(FourGoals());
  visit.player.Tap("MenuButton");
  visit.moves ? visit.Look(8, 0) : visit.Look(0.3);
}

void TurnsBoosters(Visit& visit) {
  LevelDriver driver(visit);
  driver.Prepare(FourGoals());
  // Boosters go in between Prepare and Open, which is why Play isn't used here.
  driver.AddBoosters({Dedoduva::BoosterType::Turns}, true);
  driver.Open();
  driver.AwaitFirstTick();
  visit.moves ? visit.Look(16, 0.24) : visit.Look(0.6);
}

void Solved(Visit& visit) {
  LevelDriver driver(visit);
  LevelConfig level = OneMoveLevel();
  level.starsConfig = {.blasterAmount = 2, .turns = 5};
  for (int x : {3, 4, 5, 6}) level.board[{x, 7}] = {Dedoduva::SquareObjectKind::Blaster, 1};
  driver.Play(level);
  driver.MakeTheMove();
  // Waiting for the button makes the pictures independent of how long the move takes.
  visit.player.WaitToSee("SkipButton");
  if (!visit.moves) return visit.Look(0.8);
  // Fine steps cover the first 1.56 s, then coarse ones another 2.4 s, so that one strip holds
  // both the quick start and the slow rest.
  visit.Look(12, 0.13);
  visit.Look(4, 0.6);
}

// The values are positional: name, function, whether there is a strip, and where the game starts.
// A new field in the middle of Exhibit would shift them.
const Exhibits exhibits{{"level", &Level, true, bare},
                        {"level_mission", &MissionToast<MapLevelType::Normal>, true, bare},
                        {"level_mission_hard", &MissionToast<MapLevelType::Hard>, false, bare},
                        {"level_mission_tough", &MissionToast<MapLevelType::Tough>, false, bare},
                        {"level_crowded", &Crowded, false, bare},
                        {"level_blasters", &Blasters, false, bare},
                        {"level_medals", &Medals, true, bare},
                        {"level_power_up", &PowerUp, true, bare},
                        {"level_menu", &Menu, true, bare},
                        {"level_turns_boosters", &TurnsBoosters, true, bare},
                        {"level_solved", &Solved, true, bare}};

}  // namespace
}  // namespace Vexo::Pimlo
