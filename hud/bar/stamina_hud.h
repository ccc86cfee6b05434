#pragma once

#include <optional>

#include "app/life/life_cycle_service.h"
#include "hud/bar/hud_displays.h"
#include "platform/base/time.h"

namespace Vexo::Pimlo {

class ClickButton;
class RestedBonusStateService;
class StaminaHudView;

// Shows the player's stamina as a number and a bar, with the time until the next refill. A tap opens the
// stamina popup. It serves the heads-up display and the rested panel of popups alike.
class StaminaHudController final : public CurrencyHudController, public IUpdateHandler {
 public:
  void Inject(Injector& i) override;
  void Init(StaminaHudView& newView);

  // Reading the stamina also adds a refill that is due.
  void Update() override;
  void AddListeners() override;
  // Shows another amount until the next `Update`, and ends when the bar has arrived there.
  Task<> PlayStaminaBarAnimation(int newAmount);

 private:
  void OnUpdate(float deltaTime) override;

  Handle<StaminaHudView> staminaView;
  bool isEnergyFull = false;
  LifeCycleService* lifeCycleService = nullptr;
  RestedBonusStateService* restedBonusStateService = nullptr;
};

class StaminaHudView final : public CurrencyHudView {
 public:
  void Fields(FieldVisitor& f) override;

  // These return the bar's movement. The tween is empty for an amount of 0. Asking for the same amount again
  // does not restart the movement.
  Tween SetBarFill(int newAmount, int max);
  Tween PlayStaminaChangeAnimation(int newAmount, int max);
  void SetTimeLabel(Span time, const LocalizationService& localization);
  void SetTimeLabelFull(const LocalizationService& localization);

  Handle<Text> timerLabel;
  Handle<Image> progressBar;
  Handle<ClickButton> backgroundButton;

 private:
  float progressBarAnimDuration = 0.3f;
  Gradient progressBarColors;  // over the share of the bar that is filled

  std::optional<float> targetFill;
  Tween barTween;
};

}  // namespace Vexo::Pimlo
