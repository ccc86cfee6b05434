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
  void Inject(Platform::Injector& i) {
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
  Platform::Object& Highlight(bool isOn);

  // The first is raised at the tap, the second when the gift has been revealed.
  Platform::Event<> loginBonusTriggered, onClaimedLogin;

 private:
  Platform::Task<> Claim();
  void ShowCollected(bool isCollected);

  LoginBonusStateService* loginBonusStateService = nullptr;
  ShopThemeImages* themeImages = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  TrackingService* trackingService = nullptr;

  Platform::Handle<LoginBonusView> view;
  std::optional<Reward> reward;
  bool wasTapped = false;
  Platform::Lifetime lifetime;
};

// Its template is shop/gift_tile.
class LoginBonusView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<Platform::Image> background, icon;
  Platform::Handle<AdRewardView> reward;
  Platform::Handle<ClickButton> button;
  Platform::Handle<Platform::Object> highlightView;
  // These parts are shown only before the gift is taken, and only afterwards.
  std::vector<Platform::Handle<Platform::Object>> whileWaiting, whenCollected;
};

// The tutorials get this when the shop has just opened and the daily gift can be taken.
struct DailyLoginTutorialInData final : BaseTutorialInData {
  int globalLevelNumber = 0;
  std::shared_ptr<LoginBonusController> loginBonusConfigController;
};

}  // namespace Vexo::Pimlo
