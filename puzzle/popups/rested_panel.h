#pragma once

#include <memory>
#include <string>

#include "platform/async/task.h"
#include "platform/canvas/text.h"
#include "platform/inject/injector.h"

namespace Vexo::Platform {
class Animator;
}

namespace Vexo::Pimlo {

class RestedBonusStateService;
class StaminaHudController;
class StaminaHudView;

// Shows what stamina is good for: its bar, the extra turns that it brings, and the hedgehog, who sleeps while
// there is none. Its template is widgets/rested_panel.
class RestedPanelView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  // A panel that has just appeared shows that state at once. Later the hedgehog wakes up or falls asleep.
  void SetRested(bool rested);
  // Hides the buttons beside the bar, in a popup where the panel takes no taps.
  void HideShopButtons() const;
  // Fills the bar, and ends a moment after the hedgehog has woken up.
  Platform::Task<> PlayRefillAnimation(int max, int newStamina);

  Platform::Handle<StaminaHudView> staminaView;
  Platform::Handle<Platform::Object> turnsDisplay;
  Platform::Handle<Platform::Text> extraTurnsText;

 private:
  Platform::Handle<Platform::Animator> ruffoAnimator;  // Its first clip shows the hedgehog waking up.
  std::string idleAnimBoolName;                        // The animator's flag for being awake.
};

// Fills a RestedPanelView with the player's stamina.
class RestedPanelController {
 public:
  void Inject(Platform::Injector& i) { i(container, restedBonusStateService); }

  void Init(RestedPanelView& newView);
  void Update();
  // Between these two calls the timer runs, and a tap on the bar opens the stamina popup.
  void AddListeners();
  void RemoveListeners();
  // Shows another amount until the next `Update`, and ends when the bar has arrived there.
  Platform::Task<> PlayStaminaBarAnimation(int newAmount);

 private:
  Platform::Container* container = nullptr;
  RestedBonusStateService* restedBonusStateService = nullptr;

  Platform::Handle<RestedPanelView> view;
  std::shared_ptr<StaminaHudController> staminaController;
};

}  // namespace Vexo::Pimlo
