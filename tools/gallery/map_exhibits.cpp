/*
 * Photographs the map screen: its ordinary state, a new player's first look, every location in
 * turn, and what happens after a win. A scenario places the player with Progress, adds unlocked
 * sights or a win, and only then calls OpenMap, since the map plays its news when it opens. After
 * that it taps, drags or just lets time pass. The loops over the locations take their pictures
 * within a single visit, so one sheet holds them all.
 */
#include "app/config/album_config_service.h"
#include "map/screen/map_ui_scene_controller.h"
#include "map/screen/navigation_button_view.h"
#include "state/maps/map_state_service.h"
#include "tests/support/shortcuts.h"
#include "tools/gallery/exhibit.h"

namespace Vexo::Pimlo {
namespace {

using namespace Shortcuts;

void Everyday(Visit& visit) {
  Progress(visit, zandrel, 7);
  UnlockKeySight(visit, 0);
  OpenMap(visit);
  // The strip is about the opening alone; the offer and the notification are added for the still.
  if (visit.moves) return visit.Look(8, 0.06);
  const auto& root = *visit.Get<MapUiSceneController>()->sceneRoot;
  // The end is counted from the game's own clock, so the timer always has 313 minutes, or 5 h 13
  // min, to go, whatever the hour.
  root.mapUiView->offerTimer->Init(visit.app.clock.UtcNow() + Span::Minutes(313), "bundle_starter");
  root.supportNotificationDisplay->Show(1);
  visit.Look(1);
}

// The one exhibit here that doesn't start bare: the game has already reached its first screen by
// itself, and nothing is left to do but look.
void FirstStart(Visit& visit) { visit.Look(1); }

void FirstLevel(Visit& visit) {
  Progress(visit, zandrel, 0);
  OpenMap(visit);
  visit.Look(1);
}

// The first level of each location, where its bubble speaks and no landmark is painted yet.
void AllLocations(Visit& visit) {
  // Progress moves the player to the location, and GetNextMapId then answers from there. The loop
  // relies on that call in its body to advance, and ends when there is no next id.
  for (std::optional<std::string> id = Maps(visit).CurrentMapId(); id; id = Maps(visit).GetNextMapId()) {
    Progress(visit, *id, 0);
    OpenMap(visit);
    visit.Look(1.5);
  }
}

// The last level of each location, where the camera has turned to the other side.
void AllLocationsAtTheEnd(Visit& visit) {
  for (std::optional<std::string> id = Maps(visit).CurrentMapId(); id; id = Maps(visit).GetNextMapId()) {
    // A level of -1 means the last one, so the number of levels needn't be known.
    Progress(visit, *id, -1);
    for (std::size_t i = 0; i < Maps(visit).CurrentMapConfig().keySights.size(); i++)
      UnlockKeySight(visit, i);
    OpenMap(visit);
    visit.Look(1.5);
  }
}

void AllZooms(Visit& visit) {
  for (std::optional<std::string> id = Maps(visit).CurrentMapId(); id; id = Maps(visit).GetNextMapId()) {
    Progress(visit, *id, 0);
    const std::size_t count = Maps(visit).CurrentMapConfig().keySights.size();
    for (std::size_t i = 0; i < count; i++) UnlockKeySight(visit, i);
    OpenMap(visit);
    visit.player.Tap(visit.Get<KeySightControllerProvider>()->KeySightControllers().front()->Button());
    for (std::size_t i = 0; i < count; i++) {
      // The tap on the first button has already zoomed to sight 0, so the arrow is needed one time
      // less than there are sights: three sights take two arrows and give three pictures.
      if (i > 0) visit.player.Tap("ArrowRight");
      visit.Look(2.5);
    }
  }
}

void PreviousStop(Visit& visit) {
  // Standing at the start of the last available location leaves a finished one behind the player.
  Progress(visit, visit.Get<AlbumConfigService>()->LastAvailableMapConfig().id, 0);
  OpenMap(visit);
  visit.Look(1);
}

void Swipe(Visit& visit) {
  Progress(visit, zandrel, 3);
  OpenMap(visit);
  visit.player.Drag("Level4", {-420, 0});
  if (!visit.moves) return visit.Look(0.2);
  visit.Look(16, 0.11);
}

void Stars(Visit& visit) {
  Progress(visit, zandrel, 1);
  // The win comes before the map is opened, so that its three stars are still to be shown there.
  Win(visit, 1, 3);
  OpenMap(visit);
  if (!visit.moves) return visit.Look(1.3);
  visit.Look(16, 0.13);
}

// The level after the one that was won opens, and with it two features.
void NextLevel(Visit& visit) {
  Progress(visit, zandrel, 1);
  Win(visit, 1, 1);
  OpenMap(visit);
  if (!visit.moves) return visit.Look(2.25);
  // Skips the quiet beginning; the 24 pictures then reach from about 0.8 s to 3.5 s.
  visit.Run(0.7);
  visit.Look(24, 0.115);
}

void NextStop(Visit& visit) {
  Progress(visit, Maps(visit).CurrentMapId(), -1);
  UnlockKeySight(visit, 0);
  // Levels count from 0, so the last has the index size - 1: 19 on a map of 20. Progress has made
  // it the current one, and winning it completes the location.
  Win(visit, static_cast<int>(Maps(visit).CurrentMapLevels().size()) - 1, 1);
  OpenMap(visit);
  if (!visit.moves) return visit.Look(3.5);
  visit.Run(0.7);
  visit.Look(16, 0.115);
}

void KeysMissing(Visit& visit) {
  // The same path as NextStop, except that the next location now asks for three keys. The
  // requirement has to be in the config before the win and the map.
  Writable(Maps(visit).CurrentMapConfig()).nextMapRequirements.keys = 3;
  Progress(visit, Maps(visit).CurrentMapId(), -1);
  UnlockKeySight(visit, 0);
  Win(visit, static_cast<int>(Maps(visit).CurrentMapLevels().size()) - 1, 1);
  OpenMap(visit);
  visit.Run(1.5);
  if (visit.moves) return visit.Look(8, 0.1);
  visit.Look(1.5);
  // The still run takes a second picture, to show the map once the message has been dismissed.
  visit.player.PressBack();
  visit.Look(1);
}

void EndOfContent(Visit& visit) {
  // The last level of the last available location is where the content ends.
  Progress(visit, visit.Get<AlbumConfigService>()->LastAvailableMapConfig().id, -1);
  OpenMap(visit);
  visit.player.Tap("EndOfContent/Body/Button");
  visit.Look(1);
}

void ZoomInAndOut(Visit& visit) {
  Progress(visit, zandrel, 7);
  UnlockKeySight(visit, 0);
  OpenMap(visit);
  visit.player.Tap(KeySight(visit, 0).Button());
  if (!visit.moves) return visit.Look(2);
  visit.Look(8, 0.2);
  // The strip has both directions, 1.6 s towards the sight and 1.2 s back; the still shows only
  // the closer view.
  visit.player.PressBack();
  visit.Look(8, 0.15);
}

const Exhibits exhibits{
    {.name = "map", .open = &Everyday, .moves = true, .from = bare},
    {.name = "map_first_start", .open = &FirstStart},
    {.name = "map_first_level", .open = &FirstLevel, .from = bare},
    {.name = "locations_at_the_start", .open = &AllLocations, .from = bare},
    {.name = "locations_at_the_end", .open = &AllLocationsAtTheEnd, .from = bare},
    {.name = "locations_zoomed", .open = &AllZooms, .from = bare},
    {.name = "map_previous_stop", .open = &PreviousStop, .from = bare},
    {.name = "map_swipe", .open = &Swipe, .moves = true, .from = bare},
    {.name = "map_stars", .open = &Stars, .moves = true, .from = bare},
    {.name = "map_next_level", .open = &NextLevel, .moves = true, .from = bare},
    {.name = "map_next_stop", .open = &NextStop, .moves = true, .from = bare},
    {.name = "map_keys_missing", .open = &KeysMissing, .moves = true, .from = bare},
    {.name = "map_end_of_content", .open = &EndOfContent, .from = bare},
    {.name = "map_zoom", .open = &ZoomInAndOut, .moves = true, .from = bare},
};

}  // namespace
}  // namespace Vexo::Pimlo
