// The popups that open from the map, and the screens between two locations.

#include "app/config/config_service.h"
#include "app/content/content_configuration.h"
#include "map/flow/load_map_command.h"
#include "map/key_sights/popup_location_complete_scene_controller.h"
#include "map/popups/rating_request.h"
#include "map/popups/update_note.h"
#include "platform/device/files.h"
#include "state/collectibles/collectible_state_service.h"
#include "state/crafting/crafting_state_service.h"
#include "state/maps/map_state_service.h"
#include "state/pursuits/daily_pursuit_state_service.h"
#include "tests/support/shortcuts.h"
#include "tools/gallery/exhibit.h"

namespace Vexo::Pimlo {
namespace {

using namespace Shortcuts;

// Starts the command and hands its task back, so the caller chooses: Arrive waits until the map is
// there, while the travelling exhibits detach the task and take pictures as the loading goes on.
Task<> LoadMap(Visit& visit, const LoadMapOptions& options) {
  return visit.Create<LoadMapCommandAsync>()->Init(options).Execute();
}

// The way in for every exhibit here except Download. It waits for the load to end, so the callers
// can tap buttons of the map or read its config straight away.
void Arrive(Visit& visit, const char* mapId) {
  Progress(visit, mapId, 4);
  visit.Await(LoadMap(visit, {.skipPopups = true}));
}

// A strip gets twelve pictures at 0.07 seconds, about 0.84 seconds of the opening; otherwise one
// picture is taken once the popup has had 2.5 seconds to settle.
void LookAtOpening(Visit& visit) { visit.moves ? visit.Look(12, 0.07) : visit.Look(2.5); }

// Crafting

// The player has the cards for the recipe of this location.
void OpenWorkshop(Visit& visit, const char* mapId) {
  // Must come first, because the recipes below are read from the map that is current by then.
  Arrive(visit, mapId);
  CollectibleStateService& cards = *visit.Get<CollectibleStateService>();
  // Whatever the saved game holds is taken away, so that the counts come from the recipes alone.
  cards.Remove(Amounts<std::string>(cards.GetCollectibles()));
  // Adds the ingredients once for each time a recipe may be crafted: with a limit of 2 and one
  // boat card as its ingredient, the player gets two boat cards.
  for (const RecipeConfig& recipe : visit.Get<MapStateService>()->CurrentMapConfig().recipes)
    for (int i = 0; i < recipe.limit; i++) cards.Add(recipe.ingredients);
  visit.player.Tap("CraftingButton");
}

void Workshop(Visit& visit) {
  OpenWorkshop(visit, "006_zdm_zandrel");
  // The strip is only about the opening; the crafting below belongs to the single picture.
  if (visit.moves) return visit.Look(16, 0.07);
  visit.Look(2.5);
  // Crafts with the first button until the panel shows up, with 8 seconds for each craft to play
  // out. The check comes before the tap, so a panel that is already there costs no card.
  while (!visit.player.Sees("CraftedPanel")) {
    visit.player.Tap(Element("CraftButton").Number(0));
    visit.Run(8);
  }
  visit.player.Tap(Words("album_season_1"));
  visit.Look(0.5);
}

// Rewrites every recipe of the map to need exactly the given number of different cards, from one
// to three, then crafts once. With three names in the list, a larger number would still give
// three.
template <int ingredients>
void Craft(Visit& visit) {
  // The recipes are changed in place, through the reference, and before OpenWorkshop, which hands
  // out cards by what the recipes ask for.
  for (RecipeConfig& recipe : visit.Get<IConfigService>()->TryGetMapConfig(zandrel)->recipes) {
    recipe.ingredients = {};
    // The count grows as cards go in, which ends the filling. For two ingredients the boat goes in
    // at count 0 and the feather at 1, and the bat is left out at 2.
    for (const char* card : {"card_boat", "card_feather", "card_bat"})
      if (recipe.ingredients.Count() < ingredients) recipe.ingredients[card] = 1;
  }
  OpenWorkshop(visit, zandrel);
  visit.Run(2);
  visit.player.Tap("CraftButton");
  // Two pictures even without a strip: one early in the animation, and one 2.2 seconds later.
  if (!visit.moves) {
    visit.Look(0.55);
    return visit.Look(2.2);
  }
  // Close pictures for the first 1.6 seconds, then wider steps for the next 3.2.
  visit.Look(16, 0.1);
  visit.Look(8, 0.4);
}

// Pursuits

void OpenPursuits(Visit& visit) {
  Arrive(visit, zandrel);
  int quarters = 4;
  // The exchange hands out 4, 2, 1 and then 0 quarters, so the first pursuit is complete and later
  // ones are less far along. With a goal of 20 they stand at 20, 10, 5 and 0. It multiplies before
  // it divides, so that small goals don't round to nothing too early.
  for (const PursuitController& pursuit : visit.Get<DailyPursuitStateService>()->Pursuits())
    pursuit.state->progress = pursuit.config->goal * std::exchange(quarters, quarters / 2) / 4;
  visit.player.Tap("PursuitsButton");
}

void Pursuits(Visit& visit) {
  OpenPursuits(visit);
  LookAtOpening(visit);
  if (!visit.moves) return;
  visit.player.PressBack();
  visit.Look(4, 0.07);
}

// Relies on OpenPursuits having completed the first pursuit, which gives the claim button
// something to claim.
void Claim(Visit& visit) {
  OpenPursuits(visit);
  visit.player.Tap("ClaimButton");
  // Lets the reward animation begin. Without this, an animation that isn't active yet would pass
  // for one that has ended, and the pictures would come too soon.
  visit.Run(0.5);
  visit.RunUntil([&] { return !visit.app.Find("RewardAnimation")->IsActive(); }, 20);
  visit.moves ? visit.Look(8, 0.07) : visit.Look(1);
}

// The tour

void Overview(Visit& visit) {
  Arrive(visit, qasreen);
  visit.player.Tap("MapOverviewButton");
  visit.Look(1);
}

void OverviewAtTheEnd(Visit& visit) {
  Arrive(visit, morvessa);
  visit.player.Tap("MapOverviewButton");
  visit.Look(1);
}

// Small popups

void UpdateNote(Visit& visit) {
  Arrive(visit, zandrel);
  // Nothing waits for this task, as the popup has to stay open while the pictures are taken.
  const Task<> note = visit.Load<PopupUpdateNoteSceneController>()->ShowAndAwait("update_note");
  LookAtOpening(visit);
}

void QuitGame(Visit& visit) {
  Arrive(visit, zandrel);
  visit.player.PressBack();
  visit.Look(1);
}

void LocationComplete(Visit& visit) {
  Arrive(visit, zandrel);
  const Task<> applause = visit.Load<PopupLocationCompleteSceneController>()->ShowPopup();
  if (!visit.moves) return visit.Look(3.5);
  // Skips the first moments; the strip then shows 1.44 seconds of the popup, and after the tap
  // what the answer leads to.
  visit.Run(0.3);
  visit.Look(12, 0.12);
  visit.player.Tap(Words("PopupLocationComplete_Button_Yes"));
  visit.Look(12, 0.1);
}

// Without a strip this gives three pictures: the question, what follows a yes, and the answer no
// with its toggle switched. The strip shows only what follows the yes.
void Rating(Visit& visit) {
  Arrive(visit, zandrel);
  const auto ask = [&] { return visit.Create<TryShowRatingsPopupCommand>()->Execute(); };
  const Task<> first = ask();
  if (!visit.moves) visit.Look(1);
  visit.player.Tap(Words("General_Button_Yes"));
  if (visit.moves) return visit.Look(12, 0.12);
  visit.Look(2);
  visit.player.Tap("NoButton");
  // The first request has to be over before the second one asks, or two of them would run at once.
  visit.Await(first);
  const Task<> second = ask();
  visit.player.Tap(Words("General_Button_No"));
  visit.player.Tap("Again/Toggle");
  visit.Look(0.5);
}

// Travelling

// The location's bundle takes three seconds.
void SlowDown(Visit& visit, const std::string& mapId) {
  const std::string server = ContentConfiguration::Load(visit.app.content).remoteLoadPath + "/Android/";
  const std::filesystem::path folder = ContentBesideProgram().parent_path() / "web" / server.substr(8);
  const std::string file = *visit.Get<IConfigService>()->GetCatalogsFileNames("Android").Find(mapId);
  const std::string location = ReadCatalog(folder / file).bundles.at(0).location;
  // The location in the catalog begins with the server's address, so cutting off that many
  // characters leaves the path inside the folder.
  const std::string body = ReadFile(folder / location.substr(server.size())).value();
  // The speed follows from the size, so the time is the same for any bundle: 6,000,000 bytes come
  // at 2,000,000 a second. Only the first bundle of the catalog is slowed.
  visit.app.server.Script(location, {{.body = body, .bytesPerSecond = static_cast<double>(body.size()) / 3}});
}

void Travel(Visit& visit, const char* from, const char* to) {
  Arrive(visit, from);
  SlowDown(visit, to);
  LoadMap(visit, {.mapId = to}).Detach();
  visit.moves ? visit.Look(16, 0.1) : visit.Look(2.5);
  visit.player.WaitToSee("ContinueButton");
  if (!visit.moves) return visit.Look(1);
  visit.player.Tap("ContinueButton");
  visit.Look(8, 0.25);
}

void TravelOffline(Visit& visit) {
  Arrive(visit, zandrel);
  // Switched off only after the arrival, so that it is the journey that fails and not the way to
  // the starting map.
  visit.app.server.isReachable = false;
  LoadMap(visit, {.mapId = velmora}).Detach();
  visit.player.WaitToSee(Words("General_Button_Back"));
  visit.Look(1);
}

// A saved game has come to a device that lacks its location.
void Download(Visit& visit) {
  Progress(visit, qasreen, 4);
  SlowDown(visit, qasreen);
  // No Arrive before this: the map must not have been loaded yet, or there would be nothing left
  // to download. The strip lasts 6 seconds, so it shows the download and what comes after it.
  LoadMap(visit, {.transition = TransitionScreenType::LoadingScreen}).Detach();
  visit.moves ? visit.Look(24, 0.25) : visit.Look(3);
}

// An exhibit opens through a plain function that takes just the visit, so Travel, which also needs
// its two places, is wrapped in lambdas without captures.
const Exhibits exhibits{
    {.name = "crafting", .open = &Workshop, .moves = true, .from = bare},
    {.name = "crafting_one_card", .open = &Craft<1>, .from = bare},
    {.name = "crafting_two_cards", .open = &Craft<2>, .from = bare},
    {.name = "crafting_three_cards", .open = &Craft<3>, .moves = true, .from = bare},
    {.name = "pursuits", .open = &Pursuits, .moves = true, .from = bare},
    {.name = "pursuits_claimed", .open = &Claim, .moves = true, .from = bare},
    {.name = "overview", .open = &Overview, .from = bare},
    {.name = "overview_at_the_end", .open = &OverviewAtTheEnd, .from = bare},
    {.name = "update_note", .open = &UpdateNote, .moves = true, .from = bare},
    {.name = "quit_game", .open = &QuitGame, .from = bare},
    {.name = "location_complete", .open = &LocationComplete, .moves = true, .from = bare},
    {.name = "rating", .open = &Rating, .moves = true, .from = bare},
    {.name = "travel",
     .open = [](Visit& visit) { Travel(visit, zandrel, velmora); },
     .moves = true,
     .from = bare},
    {.name = "travel_first",
     .open = [](Visit& visit) { Travel(visit, hill, zandrel); },
     .moves = true,
     .from = bare},
    {.name = "travel_offline", .open = &TravelOffline, .from = bare},
    {.name = "travel_download", .open = &Download, .moves = true, .from = bare},
};

}  // namespace
}  // namespace Vexo::Pimlo
