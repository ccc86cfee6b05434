/*
 * Brings a player to the point where a tutorial appears, then lets Steps take the pictures and
 * follow it. An exhibit first sets the progress, then opens the map or a level, and the number it
 * gives to Steps must match the tutorials that come up there. Lesson builds all the exhibits and
 * turns tutorials on for them.
 */
#include "map/key_sights/key_sight_controller.h"
#include "state/maps/map_state_service.h"
#include "tests/support/shortcuts.h"
#include "tools/gallery/exhibit.h"

// Every step of every tutorial, where a player meets it.
namespace Vexo::Pimlo {
namespace {

using namespace Shortcuts;

// Takes a picture of each of the next steps, and follows it. A strip shows how they come and go.
void Steps(Visit& visit, int count) {
  for (int i = 0; i < count; i++) {
    // A strip also accepts the panel alone, which can be seen before the step is ready to be
    // followed, so the pictures catch it coming in.
    visit.RunUntil(
        [&] { return visit.player.SeesTutorial() || (visit.moves && visit.player.Sees("Tutorial/Panel")); },
        30);
    if (visit.moves) {
      // Dense pictures for the first 0.32 seconds, while things move, then 1.12 seconds at a
      // slower pace.
      visit.Look(8, 0.04);
      visit.Look(8, 0.14);
    } else {
      visit.Look(0.35);
    }
    // Comes after the pictures, because following a step makes way for the next one, which the
    // next round waits for.
    visit.player.FollowTutorial();
  }
}

void FirstStart(Visit& visit) {
  OpenMap(visit);
  // The strip leaves out the last of the three steps.
  Steps(visit, visit.moves ? 2 : 3);
}

template <int localLevelNumber, int steps>
void OnTheHill(Visit& visit) {
  Progress(visit, hill, localLevelNumber);
  OpenLevel(visit, localLevelNumber);
  Steps(visit, steps);
}

void Introduce(Visit& visit, const char* mapId, const std::vector<int>& localLevelNumbers) {
  // The last number has to be the highest, and the list can't be empty: progress is set once, far
  // enough for all its levels. For 1, 2, 3, 7, 9 and 10 it is set to 10.
  Progress(visit, mapId, localLevelNumbers.back());
  for (const int level : localLevelNumbers) {
    OpenLevel(visit, level);
    Steps(visit, 1);
  }
}

void ObstaclesOfTheHill(Visit& visit) { Introduce(visit, hill, {2, 4, 5, 6}); }

// Boxes come first where they hide the cans.
void ObstaclesOfZandrel(Visit& visit) {
  Progress(visit, hill, 2);
  OpenLevel(visit, 2);
  // Followed without a picture, as the hill's own exhibit already shows this step.
  visit.player.FollowTutorial();
  Introduce(visit, zandrel, {1, 2, 3, 7, 9, 10});
}

void PowerUps(Visit& visit) { Introduce(visit, zandrel, {0}); }

template <int level>
void Booster(Visit& visit) {
  // One level short of the one to open: for level 5 the progress is 4, and the button tapped is
  // that of "Level5".
  Progress(visit, zandrel, level - 1);
  OpenMap(visit);
  visit.player.Tap("Level" + std::to_string(level) + "/Body/Button");
  Steps(visit, 2);
}

// The medals are set before the map opens, so that the key sight is met either as new or as
// already played.
template <int medals>
void Gala(Visit& visit) {
  Progress(visit, hill, 4);
  UnlockKeySight(visit, 0);
  visit.Get<MapStateService>()->CurrentChallengeLevels().front()->SetMedals(medals);
  OpenMap(visit);
  visit.player.Tap(KeySight(visit, 0).Button());
  Steps(visit, 1);
}

void NextStop(Visit& visit) {
  Progress(visit, hill, 6);
  UnlockKeySight(visit, 0);
  Win(visit, 6, 1);
  OpenMap(visit);
  Steps(visit, 1);
}

void DailyGift(Visit& visit) {
  Progress(visit, zandrel, 0);
  OpenMap(visit);
  Steps(visit, 2);
  // This button isn't a step of the tutorial, so it has to be tapped here before the last step can
  // come.
  visit.player.Tap("RewardAnimation/ContinueButton");
  Steps(visit, 1);
}

void Workshop(Visit& visit) {
  Progress(visit, zandrel, 1);
  OpenMap(visit);
  Steps(visit, 2);
}

// Puts the common prefix before the name, so "kite" becomes "tutorial_kite", and sets
// hasTutorials, without which Steps would have nothing to follow.
Exhibit Lesson(const std::string& name, void (*open)(Visit&), bool moves = false) {
  return {.name = "tutorial_" + name, .open = open, .moves = moves, .from = bare, .hasTutorials = true};
}

const Exhibits exhibits{Lesson("first_start", &FirstStart, true),
                        Lesson("kite", &OnTheHill<1, 2>, true),
                        Lesson("colour_wheel", &OnTheHill<3, 1>),
                        Lesson("obstacles_hill", &ObstaclesOfTheHill),
                        Lesson("obstacles_zandrel", &ObstaclesOfZandrel),
                        Lesson("power_ups", &PowerUps),
                        Lesson("booster_placement", &Booster<5>, true),
                        Lesson("booster_smart", &Booster<6>),
                        Lesson("booster_turns", &Booster<7>),
                        Lesson("gala", &Gala<0>),
                        Lesson("gala_again", &Gala<1>),
                        Lesson("next_stop", &NextStop),
                        Lesson("daily_gift", &DailyGift),
                        Lesson("workshop", &Workshop)};

}  // namespace
}  // namespace Vexo::Pimlo
