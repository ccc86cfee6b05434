#include "hud/bar/stamina_hud.h"

#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/seams/navigator.h"
#include "ui/helpers/elements.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

void StaminaHudController::Inject(Injector& i) {
  CurrencyHudController::Inject(i);
  i(lifeCycleService, restedBonusStateService);
}

void StaminaHudController::Init(StaminaHudView& newView) {
  staminaView = &newView;
  CurrencyHudController::Init(newView);
}

void StaminaHudController::Update() {
  const int amount = restedBonusStateService->GetAmount();
  const int max = restedBonusStateService->MaxStamina();
  for (const Handle<Button>& button : staminaView->shopButtons) button->Owner().SetActive(amount <= 0);
  ShowAmount(amount);  // Flying icons count on from it.
  staminaView->PlayStaminaChangeAnimation(amount, max);
  if (restedBonusStateService->IsUnlimited()) SetInfinity(*staminaView->label);

  isEnergyFull = amount >= max;
  if (isEnergyFull)
    staminaView->SetTimeLabelFull(*localizationService);
  else
    staminaView->SetTimeLabel(restedBonusStateService->StillEmptyTime(), *localizationService);
}

void StaminaHudController::AddListeners() {
  RemoveListeners();
  lifeCycleService->Register(listeners, *this);
  // The popup takes this group away as it opens, so the listeners must not own the task.
  const auto openPopup = [this] { navigator->OpenStaminaPopup().Detach(); };
  staminaView->backgroundButton->clicked.Add(listeners, openPopup);
  for (const Handle<Button>& button : staminaView->shopButtons) button->clicked.Add(listeners, openPopup);
}

Task<> StaminaHudController::PlayStaminaBarAnimation(int newAmount) {
  return staminaView->PlayStaminaChangeAnimation(newAmount, restedBonusStateService->MaxStamina()).Wait();
}

void StaminaHudController::OnUpdate(float) {
  if (!isEnergyFull || restedBonusStateService->StillEmptyTime() > Span()) Update();
}

void StaminaHudView::Fields(FieldVisitor& f) {
  CurrencyHudView::Fields(f);
  f.Each(NAMED(timerLabel, progressBar, backgroundButton, progressBarAnimDuration, progressBarColors));
}

Tween StaminaHudView::SetBarFill(int newAmount, int max) {
  const float fill = max > 0 ? Clamp01(static_cast<float>(newAmount) / static_cast<float>(max)) : 0;
  if (std::exchange(targetFill, fill) == fill) return barTween;
  std::exchange(barTween, {}).Kill();
  progressBar->SetEnabled(fill > 0);
  if (fill == 0) {
    progressBar->SetFilled(0);
    return {};
  }
  barTween = Sequence()
                 .Append(FillTo(progressBar, fill, progressBarAnimDuration).Ease(Ease::OutBack))
                 .Append(ColourTo(progressBar, progressBarColors.At(fill), progressBarAnimDuration));
  return barTween;
}

Tween StaminaHudView::PlayStaminaChangeAnimation(int newAmount, int max) {
  label->SetText(std::to_string(newAmount));
  return SetBarFill(newAmount, max);
}

void StaminaHudView::SetTimeLabel(Span time, const LocalizationService& localization) {
  timerLabel->SetText(localization.ToLocalizedText(std::max(time, Span()), true));
}

void StaminaHudView::SetTimeLabelFull(const LocalizationService& localization) {
  timerLabel->SetText(localization.GetText(LocaKeys::RestedBonus_Full));
}

}  // namespace Vexo::Pimlo
