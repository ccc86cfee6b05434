/*
 * Guides the player around the map: the first level, the way to the next map, challenges, the
 * workshop and the daily gift. Each tutorial tests its conditions against the data of the place
 * that offers it, then returns steps that run later. Say and Spotlight build most of these steps,
 * ending with a tap anywhere or with a tap on one button. What a step adds outside the overlay is
 * tied to its lifetime. Only the daily gift has a step that waits for the game itself, and it can
 * give up.
 */
#include "tutorial/lessons/map_tutorials.h"

#include "app/config/notes_ab_test.h"
#include "app/life/connectivity_service.h"
#include "app/text/loca_keys.h"
#include "map/screen/map_ui_scene_controller.h"
#include "platform/async/run.h"
#include "shop/sales/login_bonus_state_service.h"
#include "state/collectibles/collectible_state_service.h"
#include "state/maps/map_state_service.h"
#include "state/maps/unlocking_service.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

using namespace LocaKeys;

namespace {

// Previews and the tutorials they lead to share these numbers. PreviewTinkerTableTutorial and
// TinkerTableTutorial both test for 2, and which of them can start depends on the kind of data
// offered.
constexpr int dailyLoginLevel = 1, tinkerTableLevel = 2;  // after the introduction
constexpr float belowLandmark = 0.57f;  // The card fits between a landmark and the button of its challenge.

// The percentage is passed to AddPanel as the place of the card, which is why belowLandmark can be
// used for it.
struct Words {
  std::string_view header, body;
  float percentage;
};

// The step ends with a tap anywhere.
void Say(TutorialSceneController& overlay, const Words& words) {
  overlay.SetStepMode(TutorialSteppingMode::ScreenClick)
      .AddPanel(words.body, words.percentage, words.header)
      .Play();
}

// The step ends with a tap on the button, which alone is left in the light. The hole is raised by `lift`.
void Spotlight(TutorialSceneController& overlay, const Words& words, const Handle<Object>& button,
               ArrowAnchor anchor, float lift) {
  // The size is measured as the step begins, and the hole is a fifth larger than the button:
  // 200x100 gives 240x120.
  overlay.SetStepMode(TutorialSteppingMode::ArrowClick)
      .AddPanel(words.body, words.percentage, words.header)
      .AddMask(button, TutorialMask::RoundSquare, overlay.SizeOf(button) * 1.2f, {0, lift})
      .AddArrow(button, anchor)
      .Play();
}

// Sparks fly round a ticket of the map's bottom bar until the step ends.
void HighlightTicket(Container& container, Lifetime& step, NavigationBarButtonType type) {
  container.Get<MapUiSceneController>()->NavigationBar().HighlightButton(type);
  // The map's controller is looked up again at the end of the step and not captured, since the map
  // may be gone by then. In that case there is nothing left to switch off. The container itself
  // must outlive the step.
  step.OnEnd([&container, type] {
    if (auto* map = container.TryGet<MapUiSceneController>()) map->NavigationBar().DehighlightButton(type);
  });
}

// The count of medals tells the two parts apart: with 0 the challenge is still to be played and
// KeysightTutorial1 applies, with 1 it is KeysightTutorial2. More medals start neither.
bool IsFirstChallenge(const KeysightTutorialInData& inData, int medals) {
  return inData.challengeLevel->isTutorialLevel && inData.challengeLevel->Medals() == medals;
}

}  // namespace

// The introduction

bool StartGameTutorial::CanActivateInternal(const LevelListButtonInData& inData) const {
  return IsInIntro() && inData.globalLevelNumber == 1;
}

Tutorial::Steps StartGameTutorial::BeginInternal(const LevelListButtonInData& inData) {
  return {
      [this] {
        Say(*overlay, {Tutorial_FirstPlay_Header1, Tutorial_FirstPlay_Body1, 0.15f});
      },
      [this, level = inData.target] {
        // The card of the first step would stay on the screen, so it is removed before the arrow
        // points at the level.
        overlay->SetStepMode(Mode::ArrowClick).RemovePanel().AddArrow(level, ArrowAnchor::UpperLeft).Play();
      }};
}

bool NextDioramaButtonTutorial::CanActivateInternal(const NextDioramaTutorialInData&) const {
  // Limited to the introduction, so finishing a later map does not bring it back.
  return IsInIntro() && mapStateService->IsCurrentMapFinished();
}

Tutorial::Steps NextDioramaButtonTutorial::BeginInternal(const NextDioramaTutorialInData& inData) {
  return {[this, button = inData.target] {
    overlay->SetStepMode(Mode::ArrowClick)
        .AddPanel(Tutorial_NextMap_Body1, 0.35f, Tutorial_NextMap_Header1)
        .AddArrow(button, ArrowAnchor::UpperRight)
        .Play();
  }};
}

bool KeysightTutorial1::CanActivateInternal(const KeysightTutorialInData& inData) const {
  return IsFirstChallenge(inData, 0);
}

Tutorial::Steps KeysightTutorial1::BeginInternal(const KeysightTutorialInData&) {
  return {[this] {
    // The test group is asked when the step runs, and chooses the words but not their place.
    Say(*overlay, IsNotesABTestActive()
                      ? Words{Tutorial_Keysight_Header1, Tutorial_Keysight_Body1, belowLandmark}
                      : Words{Tutorial_Keysight_Header2, Tutorial_Keysight_Body2, belowLandmark});
  }};
}

bool KeysightTutorial2::CanActivateInternal(const KeysightTutorialInData& inData) const {
  return IsFirstChallenge(inData, 1);
}

Tutorial::Steps KeysightTutorial2::BeginInternal(const KeysightTutorialInData&) {
  return {[this] {
    Say(*overlay, {Tutorial_Keysight_Header2_Complete, Tutorial_Keysight_Body2_Complete, belowLandmark});
  }};
}

// The workshop

void PreviewTinkerTableTutorial::Inject(Injector& i) {
  Tutorial::Inject(i);
  // The container is needed for HighlightTicket, which finds the map's bottom bar through it.
  i(container, unlockingService);
}

bool PreviewTinkerTableTutorial::CanActivateInternal(const EnterMapFlowTutorialInData& inData) const {
  return !IsInIntro() && inData.globalLevelNumber == tinkerTableLevel &&
         unlockingService->IsFeatureUnlocked(FeatureConst::Crafting);
}

Tutorial::Steps PreviewTinkerTableTutorial::BeginInternal(const EnterMapFlowTutorialInData& inData) {
  // The step keeps a handle to the object that owns the button, because the data may be gone when
  // it runs.
  return {[this, button = Handle<Object>(&inData.craftingButton->Owner())] {
    Spotlight(*overlay, {Tutorial_TinkerTable_Header1, Tutorial_TinkerTable_Body1, 0.45f}, button,
              ArrowAnchor::UpperRight, 4);
    // Passing stepLifetime makes the sparks stop with this step, however it ends.
    HighlightTicket(*container, stepLifetime, NavigationBarButtonType::Crafting);
  }};
}

void TinkerTableTutorial::Inject(Injector& i) {
  Tutorial::Inject(i);
  i(collectibleStateService);
}

bool TinkerTableTutorial::CanActivateInternal(const TinkerTableTutorialInData& inData) const {
  // The step can end only with a tap on this button, so the ingredients must suffice and the
  // button must be running. Otherwise the player would be held at a button that does nothing.
  return !IsInIntro() && inData.globalLevelNumber == tinkerTableLevel &&
         collectibleStateService->HasSufficientIngredients(inData.ingredients) && inData.button->IsRunning();
}

Tutorial::Steps TinkerTableTutorial::BeginInternal(const TinkerTableTutorialInData& inData) {
  return {[this, button = Handle<Object>(&inData.button->Owner())] {
    Spotlight(*overlay, {Tutorial_TinkerTable_Header2, Tutorial_TinkerTable_Body2, 0}, button,
              ArrowAnchor::UpperLeft, 2);
  }};
}

// The daily gift

void PreviewDailyLoginTutorial::Inject(Injector& i) {
  Tutorial::Inject(i);
  i(container, connectivityService, loginBonusStateService, unlockingService);
}

bool PreviewDailyLoginTutorial::CanActivateInternal(const EnterMapFlowTutorialInData& inData) const {
  // The preview points to the shop only if a gift can be collected there now: the player is
  // online, the shop is unlocked and a bonus is waiting.
  return !IsInIntro() && inData.globalLevelNumber == dailyLoginLevel && connectivityService->IsOnline() &&
         unlockingService->IsFeatureUnlocked(FeatureConst::Shop) &&
         loginBonusStateService->IsLoginBonusWaiting();
}

Tutorial::Steps PreviewDailyLoginTutorial::BeginInternal(const EnterMapFlowTutorialInData& inData) {
  return {[this, button = Handle<Object>(&inData.shopButton->Owner())] {
    Spotlight(*overlay, {Tutorial_Feature_Login_Header1, Tutorial_Feature_Login_Body1, 0.5f}, button,
              ArrowAnchor::UpperLeft, 4);
    HighlightTicket(*container, stepLifetime, NavigationBarButtonType::Shop);
  }};
}

void DailyLoginTutorial::Inject(Injector& i) {
  Tutorial::Inject(i);
  i(connectivityService);
}

bool DailyLoginTutorial::CanActivateInternal(const DailyLoginTutorialInData& inData) const {
  const ClickButton& claim = inData.loginBonusConfigController->ClaimButton();
  // The claim button must also accept a tap, since the first step has no other way to go on.
  return !IsInIntro() && inData.globalLevelNumber == dailyLoginLevel && connectivityService->IsOnline() &&
         claim.IsRunning() && claim.IsInteractable();
}

Tutorial::Steps DailyLoginTutorial::BeginInternal(const DailyLoginTutorialInData& inData) {
  // Only a reference here, but the second step captures it by value. That copies the shared
  // pointer and keeps the tile alive until the claim has been handled.
  const std::shared_ptr<LoginBonusController>& tile = inData.loginBonusConfigController;
  return {[this, button = Handle<Object>(&tile->ClaimButton().Owner())] {
            Spotlight(*overlay, {Tutorial_Feature_Login_Header1, Tutorial_CollectDailyLogin_1, 0.75f}, button,
                      ArrowAnchor::UpperRight, 3);
          },
          [this, tile] { WaitForClaim(*tile); },
          [this] {
            // The waiting step removed the mask, so a background is added again behind the closing
            // words.
            overlay->AddMaskBackground();
            Say(*overlay, {Tutorial_Feature_Login_Header1, Tutorial_CollectDailyLogin_2, 0.75f});
          }};
}

void DailyLoginTutorial::WaitForClaim(LoginBonusController& tile) {
  // With the mode None, no tap ends this step. It clears the overlay so that the reveal of the
  // gift can be seen, and then leaves by the claim or through onStuck.
  overlay->SetStepMode(Mode::None).RemovePanel().RemoveMask().RemoveArrow().Play();
  // The subscription ends with the step, so a further report from the tile cannot skip the closing
  // words.
  tile.onClaimedLogin.Add(stepLifetime, [this] { DoStep(); });
  // Watches the view above the button, not the button itself. If no such view is found, the handle
  // is empty and the wait is over after one frame.
  stepLifetime.Run(GiveUpWithout(tile.ClaimButton().Owner().FindAbove<LoginBonusView>()));
}

// A shop that is taken away during the reveal reports no claim.
Task<> DailyLoginTutorial::GiveUpWithout(Handle<LoginBonusView> view) {
  // The first frame is awaited before the test, so onStuck cannot be raised while WaitForClaim is
  // still setting up the step. The handle is tested before its use, as the view may have been
  // destroyed between two frames.
  do co_await NextFrame();
  while (view && view->IsRunning());
  // Reached only if the view goes first. A claim ends the step, and with it the lifetime this task
  // runs in.
  onStuck.Raise();
}

}  // namespace Vexo::Pimlo
