#pragma once

#include "shop/ads/rewarded_ad_button.h"

namespace Vexo::Pimlo {

class AdRewardView;
class RewardedAdShopView;

// RewardedAdShopController runs the shop's tile that offers a reward for an advertisement. It stops when it
// is disposed or destroyed.
class RewardedAdShopController {
 public:
  void Inject(Injector& i) { i(container, adService, localizationService); }
  void Init(RewardedAdShopView& tile);
  void Dispose() { adButton = nullptr; }

  bool IsActive() const;
  // A player who has tried this advertisement is not offered another one on leaving the shop.
  bool BlockLeaveAdPopup() const { return wasTried; }

 private:
  void ShowAvailable(bool isAvailable);

  Container* container = nullptr;
  AdService* adService = nullptr;
  LocalizationService* localizationService = nullptr;

  Handle<RewardedAdShopView> view;
  bool wasTried = false;
  std::shared_ptr<RewardedAdButtonController> adButton;
};

// Its template is shop/ad_tile.
class RewardedAdShopView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Image> background, icon;  // The shop's theme may replace their sprites.
  Handle<Text> titleLabel;
  Handle<AdRewardView> reward;
  Handle<RewardedAdButton> button;
  // These two are hidden while the advertisement recharges. `bgIcon` is the tag under a card's amount.
  Handle<Object> glow, bgIcon;
};

}  // namespace Vexo::Pimlo
