#include "shop/offers/offer_popups.h"

#include "app/core/time_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "app/text/localized.h"
#include "app/tracking/tracking_command.h"
#include "hud/rewards/reward_display.h"
#include "platform/async/run.h"
#include "shop/catalogue/shop_theme_images.h"
#include "shop/sales/purchase_commands.h"
#include "shop/screen/try_load_shop_command.h"
#include "state/rewards/reward_bundle_service.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

ENUMERATION(BuyingOfferFlowOutcome, Plain, Buy, OpenShop, Declined);

namespace {

class TrackingBuyingOfferFlowCommand final : public TrackingCommand {
 public:
  void Init(BuyingOfferFlowOutcome outcome) {
    SetEventId("buy_offer_flow");
    AddTrackingParameter("outcome", outcome);
  }
};

}  // namespace

void PopupBuyOfferSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(titleLabel, descriptionLabel, icon, library, rewardDisplays, shopButton));
}

void PopupBuyOfferSceneController::Inject(Injector& i) {
  PopupSceneController::Inject(i);
  i(container, shopStateService, themeImages, rewardBundleService, localizationService, trackingService);
}

Task<PopupResult> PopupBuyOfferSceneController::ShowOffer(ProductModel product, std::string description) {
  return Ask([this, product, description] {
    productModel = product;
    Fill(description);
  });
}

void PopupBuyOfferSceneController::Fill(const std::string& description) {
  const ProductConfig& product = *productModel.productConfig;
  PopupBuyOfferSceneRoot& root = *sceneRoot;
  LocalizeTexts(root.Owner(), *localizationService);
  root.titleLabel->SetText(localizationService->GetText(product.id));
  root.descriptionLabel->SetText(description);
  root.descriptionLabel->Owner().SetActive(!description.empty());
  root.icon->SetSprite(EntryOrFirst(*root.library, product.assetId).icon);
  themeImages->OverwriteSprite(*root.icon, product.id + "_icon");
  ShowRewards(root.rewardDisplays, rewardBundleService->CreateRewards(product.items));
  root.shopButton->SetText(localizationService->GetText(LocaKeys::PopupBuyOffer_Button_Buy,
                                                        {{"price", shopStateService->PriceText(product)}}));
  AddAnimatedElement(*root.closeButton);
}

void PopupBuyOfferSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  sceneRoot->shopButton->clicked.Add(listeners, [this] { showing.Run(Buy()); });
}

// The popup cannot be closed meanwhile, so that the arrival on the map does not go on under the purchase.
Task<> PopupBuyOfferSceneController::Buy() {
  RemoveListeners();
  trackingService->Send<TrackingBuyingOfferFlowCommand>(BuyingOfferFlowOutcome::Buy);
  co_await container->Create<PurchaseProductCommand>()->Init(productModel).Execute();
  Answer(PopupResult::Confirmed);
}

void PopupDeclineBuyOfferSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(descriptionLabel, openShop));
}

void PopupDeclineBuyOfferSceneController::Inject(Injector& i) {
  PopupSceneController::Inject(i);
  i(container, localizationService, timeService, trackingService);
}

Task<PopupResult> PopupDeclineBuyOfferSceneController::ShowAndAwait(DateTime endDate) {
  return Ask([this, endDate] {
    LocalizeTexts(sceneRoot->Owner(), *localizationService);
    showing.Run(CountDown(endDate));
  });
}

Task<> PopupDeclineBuyOfferSceneController::CountDown(DateTime endDate) {
  for (;;) {
    const Span timeLeft = std::max(endDate - timeService->UtcNow(), Span());
    sceneRoot->descriptionLabel->SetText(
        localizationService->GetText(LocaKeys::PopupBuyOffer_FindOfferInShop,
                                     {{"time", localizationService->ToLocalizedText(timeLeft, true)}}));
    co_await NextFrame();
  }
}

void PopupDeclineBuyOfferSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  sceneRoot->openShop->clicked.Add(listeners, [this] { showing.Run(OpenShop()); });
}

Task<> PopupDeclineBuyOfferSceneController::OpenShop() {
  RemoveListeners();
  trackingService->Send<TrackingBuyingOfferFlowCommand>(BuyingOfferFlowOutcome::OpenShop);
  co_await container->Create<TryLoadShopCommandAsync>()->Init(ShopSource::DynamicOffer).Execute();
  Answer(PopupResult::Confirmed);
}

void PopupDeclineBuyOfferSceneController::OnClosePopup() {
  trackingService->Send<TrackingBuyingOfferFlowCommand>(BuyingOfferFlowOutcome::Declined);
  Answer(PopupResult::Cancelled);
}

}  // namespace Vexo::Pimlo
