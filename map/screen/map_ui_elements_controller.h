#pragma once

#include "platform/async/lifetime.h"
#include "platform/motion/tween.h"
#include "platform/record/containers.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

class INavigator;
class ISoundService;
class MapStateService;
class MapTimerView;
class MapUiView;
class NavigationButtonView;
class NotificationService;
class SceneControllerService;
class UnlockingService;

ENUMERATION(NavigationBarButtonType, ByName, Crafting, Shop, Pursuits, SequentialAd, MapSelection);

// MapUiElementsController runs the bar at the bottom of the map. Its buttons look like tickets, and open the
// shop, the workshop and the other features. The controller serves one visit of the map.
class MapUiElementsController {
 public:
  void Inject(Injector& i);

  // The bar begins hidden. What the bound session has unlocked looks locked until its animation.
  void Init(MapUiView& mapUiView);

  // The tween is empty while the bar itself is locked.
  Tween ShowUI(bool isActive);
  // Unlocks the buttons of the features that the session has opened, one after the other.
  Tween PlayFeatureUnlockAnimation();

  NavigationButtonView& GetNavigationButtonView(NavigationBarButtonType type) const;
  // Sparks fly round the button until it is dehighlighted or the map is left.
  void HighlightButton(NavigationBarButtonType type);
  // Does nothing when the button is gone.
  void DehighlightButton(NavigationBarButtonType type);

 private:
  bool LooksUnlocked(std::string_view featureKey) const;
  Tween PlayAnimation(bool isActive);
  void InitTimers();
  Task<> ClickedButton(NavigationBarButtonType type);

  Container* container = nullptr;
  MapStateService* mapStateService = nullptr;
  UnlockingService* unlockingService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  NotificationService* notificationService = nullptr;
  ISoundService* soundService = nullptr;
  INavigator* navigator = nullptr;

  Handle<MapUiView> view;
  int shownLevelNumber = 0;  // The bar looks as it does for a player on this level.
  Lifetime lifetime;
};

// The bar hangs below its anchor, and hides at twice that distance.
class MapUiView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  Tween PlayShow(bool isActive, float duration) const;

  OrderedMap<NavigationBarButtonType, Handle<NavigationButtonView>> buttons;
  Handle<MapTimerView> offerTimer, sequentialAdTimer;

 private:
  void Created() override { bottomBarHeight = bottomBarTransform->AnchoredPosition().y; }

  Handle<Object> bottomBarTransform;
  float bottomBarHeight = 0;
};

}  // namespace Vexo::Pimlo
