#pragma once

#include <vector>

#include "app/config/currency.h"
#include "platform/async/lifetime.h"
#include "platform/canvas/forward.h"
#include "platform/content/asset.h"
#include "platform/draw/forward.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"

// HudController is the base class of the counters of the heads-up display. Each counter is a view in a scene
// and a controller that fills it.
namespace Vexo::Pimlo {

class INavigator;
class LocalizationService;
class MapStateService;
class ResourcesStateService;
class UnlockingService;

class HudView : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> label;
  Handle<Image> icon;
  Asset<Sprite> animationSprite;  // Without one, copies of the icon fly into the counter.
};

// Shows one number. It reads the player's state only in `Update`; in between, animations count it up.
class HudController {
 public:
  virtual ~HudController() { Dispose(); }
  virtual void Inject(Injector& i) { i(localizationService); }

  virtual void Update() = 0;
  // The counter answers taps, and follows the time, only between these two calls.
  virtual void AddListeners() {}
  void RemoveListeners() { listeners.End(); }
  void Dispose();

  void ShowAmount(int amount);
  void Increment(int step);
  // Shakes the counter, to tell the player that there is not enough.
  void Jiggle();
  // The icon swells for a moment, as something lands in it.
  void Pulse();

  // These return the world position at which flying icons land, and their sprite.
  Vec3 GetAnimationTarget() const;
  const Asset<Sprite>& GetViewSprite() const;

 protected:
  void Init(HudView& newView);

  LocalizationService* localizationService = nullptr;

 private:
  void StopJiggle();

  Handle<HudView> view;
  int cachedValue = 0;  // the number that is shown
  Vec2 originalPos;     // from the view's anchors, so that it holds on a screen of any size
  Tween jiggleSequence, pulse;

 protected:
  Lifetime listeners;
};

class CurrencyHudView : public HudView {
 public:
  void Fields(FieldVisitor& f) override;

  CurrencyType type = CurrencyType::Coins;
  std::vector<Handle<Button>> shopButtons;
};

// Shows the player's coins, with buttons that open the shop once that is unlocked.
class CurrencyHudController : public HudController {
 public:
  void Inject(Injector& i) override;
  void Init(CurrencyHudView& newView);

  void Update() override;
  void AddListeners() override;
  void ShowShopButtons(bool areShown);

 protected:
  INavigator* navigator = nullptr;

 private:
  bool IsShopUnlocked() const;

  Handle<CurrencyHudView> currencyView;
  ResourcesStateService* resourcesStateService = nullptr;
  UnlockingService* unlockingService = nullptr;
};

ENUMERATION(BadgeType, ByName, None, Star, Medal, Key);

class BadgeHudView final : public HudView {
 public:
  void Fields(FieldVisitor& f) override;

  BadgeType type = BadgeType::None;
};

// Shows the stars of the whole tour, or the keys of the current location. Other types are an error.
class BadgeHudController final : public HudController {
 public:
  void Inject(Injector& i) override;
  void Init(BadgeHudView& newView);

  void Update() override;

 private:
  BadgeType type = BadgeType::None;
  MapStateService* mapStateService = nullptr;
};

}  // namespace Vexo::Pimlo
