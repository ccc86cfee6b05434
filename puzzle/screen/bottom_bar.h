#pragma once

#include <array>
#include <memory>
#include <vector>

#include "platform/motion/tween_set.h"
#include "puzzle/screen/dedoduva_menu.h"
#include "puzzle/screen/item_slots.h"
#include "ui/helpers/libraries.h"

namespace Vexo::Pimlo {

// BottomBarController runs the power-up buttons and the menu below the board. BottomBarView holds their
// parts.

class ITutorialService;
class ResourcesStateService;
class UnlockingService;
using Dedoduva::PowerUpType;

class BottomBarView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Group> group;
  Handle<Button> blocker;  // behind the open menu
  Handle<Text> levelIdPanel;
  Handle<DedoduvaMenuView> menu;
  Handle<Object> bottomBarCenter;
  std::vector<Handle<PowerUpButton>> powerUps;  // in the order of `powerUpTypes`
  Asset<PowerUpTypeLibrary> powerUpIcons;
  // These white images, and the other buttons, get the dark colour while a power-up is selected.
  std::vector<Handle<Image>> darkenedList;
  Colour darkOverlayColor;
};

// The shelf below the board, with the three power-ups and the menu. While a power-up is selected or at work,
// the bar is dark and touches fall through it.
class BottomBarController {
 public:
  static constexpr std::array powerUpTypes{PowerUpType::Glove, PowerUpType::Shuffle, PowerUpType::Hammer};

  void Inject(Injector& i) {
    i(container, appInfo, resourcesStateService, unlockingService, tutorialService);
  }

  // A tutorial that gives power-ups for free must be running by now.
  void Init(BottomBarView& newView, ILevelHost& host, const std::string& levelId);
  // The buttons react until `listeners` ends.
  void AddListeners(Lifetime& listeners);

  bool IsPowerUpActive() const { return activePowerUp != PowerUpType::None; }
  void ActivatePowerUp(PowerUpType type);
  void DeactivatePowerUp() { ActivatePowerUp(PowerUpType::None); }
  // Reads the player's amounts again.
  void UpdatePowerUpButtons();
  void SetEnabledPowerUp(PowerUpType type, bool enabled) { ButtonOf(type).SetEnabledFromDedoduva(enabled); }
  bool IsSandboxPowerUp(PowerUpType type) const;
  // Returns false when the menu was closed already.
  bool CloseMenu() { return menu->CloseMenu(); }

  // These two are for tutorials.
  void Highlight(PowerUpType type, bool on) { ButtonOf(type).Highlight(on); }
  Object& PowerUpBarMaskAnchor() const { return *view->bottomBarCenter; }

  Event<PowerUpType> powerUpUsed;  // A button was tapped, even a locked one.

 private:
  PowerUpButton& ButtonOf(PowerUpType type) const;
  void ShowUiOverlays();

  Container* container = nullptr;
  AppInfo* appInfo = nullptr;
  ResourcesStateService* resourcesStateService = nullptr;
  UnlockingService* unlockingService = nullptr;
  ITutorialService* tutorialService = nullptr;

  Handle<BottomBarView> view;
  std::shared_ptr<DedoduvaMenuController> menu;
  std::vector<PowerUpType> sandboxPowerUps;
  PowerUpType activePowerUp = PowerUpType::None;
  Lifetime tinting;
};

// The card that tells what the selected power-up does.
class PowerUpExplanationView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  void Show(std::string description, PowerUpType type);
  void Hide();

 private:
  Handle<Image> icon;
  Handle<Text> text;
  Asset<PowerUpTypeLibrary> icons;
  Handle<TweenSet> showTweens, hideTweens;
};

}  // namespace Vexo::Pimlo
