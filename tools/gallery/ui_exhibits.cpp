/*
 * Shows the screens that can lie over any part of the game: messages, toasts, overlays,
 * transitions and the system's sheets. An exhibit usually starts one, detaches its task and takes
 * pictures while it is open. Strips follow it further, in many cases until it has closed, with
 * short steps where things move and long ones where they rest.
 */
#include "app/text/loca_keys.h"
#include "platform/services/system_sheets.h"
#include "tools/gallery/exhibit.h"
#include "ui/popups/blocking_overlay_scene_controller.h"
#include "ui/popups/popup_message_scene_controller.h"
#include "ui/popups/popup_toast_scene_controller.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {
namespace {

void LoadingScreen(Visit& visit) {
  // Nothing has to be opened, as the loading screen is already up; the strip then hides it and
  // follows it out.
  visit.Look(0.5);
  if (!visit.moves) return;
  visit.Get<TransitionScreenController>()->Hide().Detach();
  visit.Look(6, 0.1);
}

void Message(Visit& visit) {
  auto* popup = visit.Load<PopupMessageSceneController>();
  popup
      ->ShowAndAwait(LocaKeys::PopupMessage_Title_Update, LocaKeys::PopupMessage_Body_RecommendedUpdate,
                     LocaKeys::PopupMessage_Button_Update, true)
      .Detach();
  if (!visit.moves) return visit.Look(1);
  visit.Look(15, 0.03);
  // Closed from code and not by a tap, which is why the popup is kept in a variable.
  popup->Close();
  visit.Look(8, 0.04);
}

void Question(Visit& visit) {
  visit.Load<PopupMessageSceneController>()
      ->ShowAndAwait(LocaKeys::PopupMessage_Title_Notice, "PopupMessage_Body_TransactionTimedOut",
                     LocaKeys::General_Button_Restart, LocaKeys::PopupMessage_Button_Contact)
      .Detach();
  visit.Look(1);
}

void OutOfContent(Visit& visit) {
  visit.Load<PopupOutOfContentSceneController>()->ShowMessage().Detach();
  visit.Look(1);
}

void Toast(Visit& visit) {
  auto* toast = visit.Load<PopupToastSceneController>();
  if (!visit.moves) {
    toast->ShowAndAwait("Toast_Ad_Skipped").Detach();
    return visit.Look(1);
  }
  // Two texts for the strip, so that it also shows the change from one to the other.
  toast->ShowAndAwait("PopupToast_Out_Of_Moves", "PopupToast_Shuffling").Detach();
  // Thirty-two pictures: 14, 9 and 7 close together where the toast moves, with one after each of
  // the two rests between them.
  visit.Look(14, 0.033);
  visit.Look(1.15);
  visit.Look(9, 0.033);
  visit.Look(1.4);
  visit.Look(7, 0.033);
}

void Overlay(Visit& visit) {
  visit.Load<BlockingOverlaySceneController>()->SetSceneRootActive(true);
  if (!visit.moves) return visit.Look(2);
  visit.Look(0.5);
  visit.Look(15, 0.08);
}

void Iris(Visit& visit) {
  auto* transition = visit.Get<TransitionScreenController>();
  visit.Run(3);  // what announces the first screen has left by then
  // Gives the iris something to close over.
  visit.Load<PopupOutOfContentSceneController>()->ShowMessage().Detach();
  visit.Look(1);
  // The hint has to be chosen before the transition is shown. The strip and the single picture use
  // different ones, so both get seen.
  transition->PrepareHintForIris(visit.moves ? "Bomb" : "Wheel");
  transition->Show(TransitionScreenType::IrisFade).Detach();
  if (!visit.moves) return visit.Look(2);
  visit.Look(15, 0.067);
  transition->Hide().Detach();
  visit.Look(1.9);
  visit.Look(8, 0.067);
}

// The button is tapped only for the strip, whose second half shows the sheet going away.
void LookAtSheet(Visit& visit, const char* closeButton) {
  if (!visit.moves) return visit.Look(1);
  visit.Look(8, 0.035);
  visit.player.Tap(closeButton);
  visit.Look(8, 0.035);
}

void PurchaseSheet(Visit& visit) {
  visit.Get<SystemSheets>()->ConfirmPurchase("bundle_starter", "R$ 104,90").Detach();
  LookAtSheet(visit, "Sheet/Confirm");
}

void AccountSheet(Visit& visit) {
  visit.Get<SystemSheets>()->ChooseAccount().Detach();
  LookAtSheet(visit, "Sheet/Goose");
}

void AdvertisementSheet(Visit& visit) {
  visit.Get<SystemSheets>()->ShowAdvertisement().Detach();
  if (!visit.moves) return visit.Look(2.3);
  visit.Look(4, 0.06);
  // Nine pictures spread over 5.2 seconds follow the page as it runs, so the close button is
  // tapped about 5.5 seconds after it opened.
  visit.Look(9, 0.58);
  visit.player.Tap("Page/Close");
  visit.Look(3, 0.08);
}

// Moves the clock by the difference to a fixed day, so the exhibit lands on that day wherever the
// clock started.
void InDecember(Headless& app) {
  app.MoveClock(*DateTime::Parse("2026-12-20T12:00:00Z") - app.clock.UtcNow());
}

void Winter(Visit& visit) {
  // Builds a page from nothing but three widgets. The scene has to be put into the app before it
  // is loaded by the same name.
  visit.app.PutScene("Page",
                     R"({"name": "Page", "components": [{"is": "Canvas", "band": "Popups"}], "children": [
    {"use": "widgets/page_cloth"}, {"use": "widgets/shop_decoration"}, {"use": "widgets/page_valance"}]})");
  visit.Await(visit.Get<Scenes>()->Load("Page"));
  visit.Look(visit.moves ? 8 : 1, 0.4);
}

const Exhibits exhibits{
    {.name = "loading", .open = &LoadingScreen, .moves = true, .from = bare},
    {.name = "message", .open = &Message, .moves = true, .from = bare},
    {.name = "question", .open = &Question, .from = bare},
    {.name = "out_of_content", .open = &OutOfContent, .from = bare},
    {.name = "toast", .open = &Toast, .moves = true, .from = bare},
    {.name = "overlay", .open = &Overlay, .moves = true, .from = bare},
    {.name = "system_purchase", .open = &PurchaseSheet, .moves = true, .from = bare},
    {.name = "system_accounts", .open = &AccountSheet, .moves = true, .from = bare},
    {.name = "system_advertisement", .open = &AdvertisementSheet, .moves = true, .from = bare},
    {.name = "iris", .open = &Iris, .moves = true},
    {.name = "winter", .open = &Winter, .moves = true, .from = bare, .prepare = &InDecember},
};

}  // namespace
}  // namespace Vexo::Pimlo
