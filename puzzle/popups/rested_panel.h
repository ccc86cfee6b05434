#pragma once

#include <memory>
#include <string>

#include "platform/async/task.h"
#include "platform/canvas/text.h"
#include "platform/inject/injector.h"
#include "platform/motion/forward.h"

namespace Vexo::Pimlo {

class RestedBonusStateService;
class StaminaHudController;
class StaminaHudView;

// Shows what stamina is good for: its bar, the extra turns that it brings, and the hedgehog, who sleeps while
// there is none. Its template is widgets/rested_panel.
class RestedPanelView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // A panel that has just appeared shows that state at once. Later the hedgehog wakes up or falls asleep.
  void SetRested(bool rested);
  // Hides the buttons beside the bar, in a popup where the panel takes no taps.
  void HideShopButtons() const;
  // Fills the bar, and ends a moment after the hedgehog has woken up.
  Task<> PlayRefillAnimation(int max, int newStamina);

  Handle<StaminaHudView> staminaView;
  Handle<Object> turnsDisplay;
  Handle<Text> extraTurnsText;

 private:
  Handle<Animator> ruffoAnimator;  // Its first clip shows the hedgehog waking up.
  std::string idleAnimBoolName;    // The animator's flag for being awake.
};

// Fills a RestedPanelView with the player's stamina.
class RestedPanelController {
 public:
  void Inject(Injector& i) { i(container, restedBonusStateService); }

  void Init(RestedPanelView& newView);
  void Update();
  // Between these two calls the timer runs, and a tap on the bar opens the stamina popup.
  void AddListeners();
  void RemoveListeners();
  // Shows another amount until the next `Update`, and ends when the bar has arrived there.
  Task<> PlayStaminaBarAnimation(int newAmount);

 private:
  Container* container = nullptr;
  RestedBonusStateService* restedBonusStateService = nullptr;

  Handle<RestedPanelView> view;
  std::shared_ptr<StaminaHudController> staminaController;
};

}  // namespace Vexo::Pimlo
