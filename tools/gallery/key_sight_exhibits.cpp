/*
 * Shows the landmarks of the map, first as bare dioramas and then as a player meets them, with
 * their buttons, popup and unlocking. The diorama exhibits walk through the content folder, copy
 * one template at a time and destroy it after its pictures. The others prepare a player with
 * InZandrel, enter the map with Arrive and then tap their way on. That order matters, because
 * stars, medals and requirements have to be in place before the map loads.
 */
#include <set>

#include "app/sound/sound_service.h"
#include "map/diorama/map_camera_scene_controller.h"
#include "map/diorama/map_input_receiver.h"
#include "map/diorama/map_podium_scene_controller.h"
#include "map/diorama/map_scene_root.h"
#include "map/flow/load_map_command.h"
#include "map/key_sights/key_sight_controller.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "tests/support/shortcuts.h"
#include "tools/gallery/exhibit.h"

namespace Vexo::Pimlo {
namespace {

using namespace Shortcuts;

// All locations side by side, without the interface.
void ShowDioramas(Visit& visit, KeySightGameView::Look look) {
  visit.Await(visit.Get<TransitionScreenController>()->Hide());
  visit.Load<MapPodiumSceneController>();
  visit.Load<MapCameraSceneController>();
  const std::filesystem::path folder = ContentBesideProgram() / "dioramas";
  // The set sorts the paths. A directory iterator promises no order, and the sheet would otherwise
  // arrange the locations differently from one machine to the next.
  for (const auto& file : std::set<std::filesystem::path>(std::filesystem::directory_iterator(folder), {})) {
    Object& diorama = Copy(*visit.app.content.Get<Template>(file.stem().string()));
    for (const Handle<KeySightGameView>& sight : diorama.Get<MapSceneRoot>()->keySights) {
      sight->SetLook(look);
      sight->ShowUnlockedObjects(look == KeySightGameView::Look::Highlighted);
    }
    visit.Look(0.5);
    // Each copy goes before the next one comes, or the locations would pile up in the same
    // picture.
    Destroy(diorama);
  }
}

// In each location all figures answer a tap at once.
void ShowAnswers(Visit& visit) {
  visit.Await(visit.Get<TransitionScreenController>()->Hide());
  visit.Load<MapPodiumSceneController>();
  auto* camera = visit.Load<MapCameraSceneController>();
  const std::filesystem::path folder = ContentBesideProgram() / "dioramas";
  for (const auto& file : std::set<std::filesystem::path>(std::filesystem::directory_iterator(folder), {})) {
    Object& diorama = Copy(*visit.app.content.Get<Template>(file.stem().string()));
    // The copy is made by hand here, so its figures are given the sound service before they are
    // told to interact.
    SetSoundServiceOnThisAndInChildren(diorama, *visit.Get<ISoundService>());
    camera->Init([] { return 0.75f; }, *diorama.Get<CameraSettings>());
    visit.Run(0.1);
    // No time passes between these calls, so the four pictures, 0.15 s apart, catch the figures at
    // the same stage.
    for (EventMapInteraction* figure : diorama.AllBelow<EventMapInteraction>()) figure->Interact();
    visit.Look(4, 0.15);
    // The camera was set up with settings that live in this diorama, so it is released before the
    // diorama is destroyed.
    camera->Dispose();
    Destroy(diorama);
  }
}

// A player in Zandrel, where the first key sights are unlocked and the next one needs so many more stars.
MapStateService& InZandrel(Visit& visit, std::size_t unlocked, int missingStars) {
  // The requirement is counted from the stars the player has at this moment, so it must be set
  // after Progress and before further wins. With unlocked = 1 and missingStars = 1, sight 0 is
  // unlocked and sight 1 costs one star more than the player owns. Since `unlocked` is also the
  // index of the next sight, it must be smaller than the number of sights.
  Progress(visit, zandrel, 0);
  MapStateService& maps = Maps(visit);
  auto& keySights = Writable(maps.CurrentMapConfig()).keySights;
  for (std::size_t i = 0; i < unlocked; i++) UnlockKeySight(visit, i);
  keySights[unlocked].requiredStars = maps.GlobalStarAmount() + missingStars;
  return maps;
}

// Returns when the cover has gone.
void Arrive(Visit& visit) {
  // The command is detached instead of awaited, so control returns as soon as the screen is
  // uncovered, even if the command still has work to do. Pictures can then begin with the first
  // visible moment.
  visit.Create<LoadMapCommandAsync>()->Init({.skipPopups = true}).Execute().Detach();
  visit.RunUntil([&] { return visit.IsUncovered(); });
}

void Buttons(Visit& visit) {
  InZandrel(visit, 1, 0);
  Arrive(visit);
  if (!visit.moves) return visit.Look(1);
  visit.Run(1.7);
  visit.Look(8, 0.11);
}

void TurningGold(Visit& visit) {
  // The sight is one star short, and this win closes the gap. The map therefore opens with a
  // button that has just become affordable.
  Win(visit, *InZandrel(visit, 1, 1).CurrentMapLevels().front(), 1);
  Arrive(visit);
  // A shrinking button marks the start of its change. Waiting for that, and not for a fixed time,
  // keeps the strip aligned with the animation.
  visit.RunUntil([&] { return KeySight(visit, 1).Button().Parent()->LocalScale().x < 1; });
  if (!visit.moves) return visit.Look(0.65);
  visit.Look(24, 0.075);
}

void Popup(Visit& visit, int missingStars) {
  InZandrel(visit, 2, missingStars);
  Arrive(visit);
  // Sights 0 and 1 are unlocked, so index 2 is the one whose requirement was set.
  visit.player.Tap(KeySight(visit, 2).Button());
  if (!visit.moves) return visit.Look(1.5);
  visit.Look(8, 0.08);
}

void Unlock(Visit& visit) {
  InZandrel(visit, 0, 0);
  Arrive(visit);
  visit.player.Tap(KeySight(visit, 0).Button());
  visit.player.Tap(Words("PopupKeySight_Button_Unlock"));
  if (visit.moves) return visit.Look(24, 0.26);
  // Time adds up between the stills: they show the unlocking 2.3, 3.5 and 4.4 s after the tap.
  visit.Look(2.3);
  visit.Look(1.2);
  visit.Look(0.9);
}

// The player comes back with a second medal, and goes on to the neighbour.
void Challenge(Visit& visit) {
  ChallengeLevel& challenge = *InZandrel(visit, 2, 5).CurrentChallengeLevels().front();
  Win(visit, challenge, 1);
  Win(visit, challenge, 1);
  Arrive(visit);
  if (!visit.moves) return visit.Look(2.5);
  visit.Look(16, 0.1);
  // Only the strip gets here, after 1.6 s on the medal; the still has returned before.
  visit.player.Tap("ArrowRight");
  visit.Look(8, 0.12);
}

using Look = KeySightGameView::Look;
// `open` is a plain function pointer. The lambdas supply the extra argument and must stay without
// captures, or they no longer convert to it.
const Exhibits exhibits{
    {.name = "dioramas_plain", .open = [](Visit& visit) { ShowDioramas(visit, Look::Plain); }, .from = bare},
    {.name = "dioramas_painted",
     .open = [](Visit& visit) { ShowDioramas(visit, Look::Highlighted); },
     .from = bare},
    {.name = "dioramas_answer", .open = &ShowAnswers, .moves = true, .from = bare},
    {.name = "key_sight_buttons", .open = &Buttons, .moves = true, .from = bare},
    {.name = "key_sight_turning_gold", .open = &TurningGold, .moves = true, .from = bare},
    {.name = "key_sight_needs_stars",
     .open = [](Visit& visit) { Popup(visit, 17); },
     .moves = true,
     .from = bare},
    {.name = "key_sight_ready", .open = [](Visit& visit) { Popup(visit, 0); }, .from = bare},
    {.name = "key_sight_unlock", .open = &Unlock, .moves = true, .from = bare},
    {.name = "key_sight_challenge", .open = &Challenge, .moves = true, .from = bare},
};

}  // namespace
}  // namespace Vexo::Pimlo
