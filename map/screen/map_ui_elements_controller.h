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
  void Inject(Platform::Injector& i);

  // The bar begins hidden. What the bound session has unlocked looks locked until its animation.
  void Init(MapUiView& mapUiView);

  // The tween is empty while the bar itself is locked.
  Platform::Tween ShowUI(bool isActive);
  // Unlocks the buttons of the features that the session has opened, one after the other.
  Platform::Tween PlayFeatureUnlockAnimation();

  NavigationButtonView& GetNavigationButtonView(NavigationBarButtonType type) const;

 private:
  bool LooksUnlocked(std::string_view featureKey) const;
  Platform::Tween PlayAnimation(bool isActive);
  void InitTimers();
  Platform::Task<> ClickedButton(NavigationBarButtonType type);

  Platform::Container* container = nullptr;
  MapStateService* mapStateService = nullptr;
  UnlockingService* unlockingService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  NotificationService* notificationService = nullptr;
  ISoundService* soundService = nullptr;
  INavigator* navigator = nullptr;

  Platform::Handle<MapUiView> view;
  int shownLevelNumber = 0;  // The bar looks as it does for a player on this level.
  Platform::Lifetime lifetime;
};

// The bar hangs below its anchor, and hides at twice that distance.
class MapUiView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  Platform::Tween PlayShow(bool isActive, float duration) const;

  Platform::OrderedMap<NavigationBarButtonType, Platform::Handle<NavigationButtonView>> buttons;
  Platform::Handle<MapTimerView> offerTimer, sequentialAdTimer;

 private:
  void Created() override { bottomBarHeight = bottomBarTransform->AnchoredPosition().y; }

  Platform::Handle<Platform::Object> bottomBarTransform;
  float bottomBarHeight = 0;
};

}  // namespace Vexo::Pimlo
