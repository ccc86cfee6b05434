#pragma once

#include <string>
#include <vector>

#include "shop/screen/product_tiles.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupBuyOfferSceneController announces an offer that has just opened, and lets the player buy it at once.

class TrackingService;

class PopupBuyOfferSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> titleLabel, descriptionLabel;
  Handle<Image> icon;
  Asset<BundleAssetLibrary> library;
  std::vector<Handle<RewardDisplay>> rewardDisplays;
  Handle<ClickButton> shopButton;  // It buys the offer.
};

class PopupBuyOfferSceneController final : public PopupSceneController<PopupBuyOfferSceneRoot> {
 public:
  void Inject(Injector& i) override;
  // Ends when the popup has closed: `Confirmed` after an attempt to buy, however that went.
  Task<PopupResult> ShowOffer(ProductModel product, std::string description);

 private:
  void Fill(const std::string& description);
  void AddListeners() override;
  Task<> Buy();

  Container* container = nullptr;
  ShopStateService* shopStateService = nullptr;
  ShopThemeImages* themeImages = nullptr;
  RewardBundleService* rewardBundleService = nullptr;
  LocalizationService* localizationService = nullptr;
  TrackingService* trackingService = nullptr;

  ProductModel productModel;
};

class PopupDeclineBuyOfferSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> descriptionLabel;
  Handle<ClickButton> openShop;
};

// Tells a player who has declined an offer how long the shop will keep it. No screen opens it at present.
class PopupDeclineBuyOfferSceneController final : public PopupSceneController<PopupDeclineBuyOfferSceneRoot> {
 public:
  void Inject(Injector& i) override;

  using PopupBehaviour::ShowAndAwait;
  // Ends when the popup has closed. The date is in UTC.
  Task<PopupResult> ShowAndAwait(DateTime endDate);

 private:
  void AddListeners() override;
  void OnClosePopup() override;
  Task<> CountDown(DateTime endDate);
  Task<> OpenShop();

  Container* container = nullptr;
  LocalizationService* localizationService = nullptr;
  TimeService* timeService = nullptr;
  TrackingService* trackingService = nullptr;
};

}  // namespace Vexo::Pimlo
