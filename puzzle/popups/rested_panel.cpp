/*
 * Presents the player's stamina as a bar, a bonus text and an animation that is either rested or
 * not. The controller reads the state from RestedBonusStateService, leaves the bar to a
 * StaminaHudController and passes the rested look to the view. `Init` has to come before its other
 * calls, because it sets the view and creates the controller that they use.
 */
#include "puzzle/popups/rested_panel.h"

#include "app/config/config_service.h"
#include "hud/bar/stamina_hud.h"
#include "platform/async/run.h"
#include "platform/canvas/controls.h"
#include "platform/motion/animator.h"
#include "state/maps/rested_bonus_state_service.h"

namespace Vexo::Pimlo {

void RestedPanelView::Fields(FieldVisitor& f) {
  f.Each(NAMED(staminaView, turnsDisplay, extraTurnsText, ruffoAnimator, idleAnimBoolName));
}

void RestedPanelView::SetRested(bool rested) {
  extraTurnsText->SetAlpha(rested ? 1 : 0.5f);
  ruffoAnimator->SetFlag(idleAnimBoolName, rested);
}

void RestedPanelView::HideShopButtons() const {
  for (const Handle<Button>& button : staminaView->shopButtons) button->Owner().SetActive(false);
}

Task<> RestedPanelView::PlayRefillAnimation(int max, int newStamina) {
  constexpr float pause = 0.25f;
  const float wakingTime = ruffoAnimator->FirstClipLength();
  SetRested(true);
  co_await staminaView->PlayStaminaChangeAnimation(newStamina, max);
  // The waking starts together with the bar, but this wait begins once the bar has arrived. With a
  // waking clip of 1 second, the task ends 1.25 seconds after that.
  co_await Seconds(wakingTime + pause);
}

void RestedPanelController::Init(RestedPanelView& newView) {
  view = &newView;
  staminaController = container->Create<StaminaHudController>();
  staminaController->Init(*view->staminaView);
  view->extraTurnsText->SetText("+" + std::to_string(restedBonusStateService->Config().restedBonus));
  view->turnsDisplay->SetActive(!restedBonusStateService->IsEnergyTest());
  Update();
  // The bar jumps to its value, instead of sliding there from what it showed the last time.
  view->staminaView->SetBarFill(restedBonusStateService->GetAmount(), restedBonusStateService->MaxStamina())
      .Complete();
}

void RestedPanelController::Update() {
  staminaController->Update();
  view->SetRested(restedBonusStateService->IsRested());
}

void RestedPanelController::AddListeners() { staminaController->AddListeners(); }

void RestedPanelController::RemoveListeners() { staminaController->RemoveListeners(); }

Task<> RestedPanelController::PlayStaminaBarAnimation(int newAmount) {
  return staminaController->PlayStaminaBarAnimation(newAmount);
}

}  // namespace Vexo::Pimlo
