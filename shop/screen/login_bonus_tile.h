#pragma once

#include <memory>
#include <optional>

#include "platform/async/lifetime.h"
#include "platform/canvas/image.h"
#include "platform/inject/injector.h"
#include "state/player/reward.h"
#include "state/seams/tutorial_service.h"

namespace Vexo::Pimlo {

class AdRewardView;
class ClickButton;
class LoginBonusStateService;
class LoginBonusView;
class SceneControllerService;
class ShopThemeImages;
class TrackingService;

// LoginBonusController runs the shop's tile with the daily gift, during one visit. The tile is hidden while
// the catalogue has no gifts.
class LoginBonusController {
 public:
  void Inject(Injector& i) {
    i(loginBonusStateService, themeImages, sceneControllerService, trackingService);
  }
  void Init(LoginBonusView& tile);
  void Dispose() { lifetime.End(); }

  bool IsActive() const { return reward.has_value(); }
  bool CanBeClaimed() const;
  // Tells whether the gift was taken during this visit.
  bool BlockLeaveAdPopup() const { return wasTapped; }

  // These are for the tutorial. `Highlight` points the button out, and returns the tile's object.
  ClickButton& ClaimButton() const;
  Object& Highlight(bool isOn);

  // The first is raised at the tap, the second when the gift has been revealed.
  Event<> loginBonusTriggered, onClaimedLogin;

 private:
  Task<> Claim();
  void ShowCollected(bool isCollected);

  LoginBonusStateService* loginBonusStateService = nullptr;
  ShopThemeImages* themeImages = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  TrackingService* trackingService = nullptr;

  Handle<LoginBonusView> view;
  std::optional<Reward> reward;
  bool wasTapped = false;
  Lifetime lifetime;
};

// Its template is shop/gift_tile.
class LoginBonusView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Image> background, icon;
  Handle<AdRewardView> reward;
  Handle<ClickButton> button;
  Handle<Object> highlightView;
  // These parts are shown only before the gift is taken, and only afterwards.
  std::vector<Handle<Object>> whileWaiting, whenCollected;
};

// The tutorials get this when the shop has just opened and the daily gift can be taken.
struct DailyLoginTutorialInData final : BaseTutorialInData {
  int globalLevelNumber = 0;
  std::shared_ptr<LoginBonusController> loginBonusConfigController;
};

}  // namespace Vexo::Pimlo
