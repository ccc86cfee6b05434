#include "shop/screen/shop_scene_controller.h"

#include "app/sound/sound_keys.h"
#include "app/sound/sound_service.h"
#include "app/text/localized.h"
#include "platform/async/run.h"
#include "shop/ads/popup_shop_leave_ad_scene_controller.h"
#include "shop/ads/rewarded_ad_shop_tile.h"
#include "shop/catalogue/shop_config_service.h"
#include "shop/catalogue/shop_theme_images.h"
#include "shop/screen/login_bonus_tile.h"
#include "shop/screen/shop_list_controller.h"
#include "state/maps/map_state_service.h"
#include "state/tracking/shared_tracking_command.h"
#include "ui/motion/animations.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

namespace {

class TrackingShopActivatedCommand final : public PimloSharedTrackingCommand {
 public:
  enum class ActivationType { Open, Closed };

  void Init(ShopSource source, ActivationType type, int purchaseCount) {
    SetEventId(type == ActivationType::Open ? "shop_open" : "shop_quit");
    AddGlobalPlayerProgressionParameters();
    AddTrackingParameter("source", source);
    if (type == ActivationType::Closed) AddTrackingParameter("purchases", purchaseCount);
  }
};
using ActivationType = TrackingShopActivatedCommand::ActivationType;

}  // namespace

void ShopSceneRoot::Fields(FieldVisitor& f) {
  FullScreenPopupSceneRoot::Fields(f);
  f.Each(NAMED(loginBonus, adBonus, list, moreButton, themedImages));
}

void ShopSceneController::Inject(Injector& i) {
  FullScreenPopupSceneController::Inject(i);
  i(container, shopConfigService, themeImages, shopStateService, localizationService, trackingService,
    tutorialService, mapStateService);
}

void ShopSceneController::Show(ShopSource source) {
  shopSource = source;
  trackedPurchases = 0;
  SetSceneRootActive(true);
  AddAnimatedElement(*sceneRoot->closeButton);
  AddAnimatedElement(*sceneRoot->moreButton);
  LocalizeTexts(sceneRoot->Owner(), *localizationService);
  for (const auto& [key, image] : sceneRoot->themedImages) themeImages->OverwriteSprite(*image, key);
  CreateTiles();
  FillShelves(shopConfigService->Config().showFullShop);

  Show();
  trackingService->Send<TrackingShopActivatedCommand>(shopSource, ActivationType::Open, 0);
  showing.Run(TriggerTutorial());
}

void ShopSceneController::CreateTiles() {
  loginBonus = container->Create<LoginBonusController>();
  loginBonus->Init(*sceneRoot->loginBonus);
  adBonus = container->Create<RewardedAdShopController>();
  adBonus->Init(*sceneRoot->adBonus);
  themeImages->OverwriteSprite(*sceneRoot->adBonus->background, "rewarded_ad_bg");
  themeImages->OverwriteSprite(*sceneRoot->adBonus->icon, "rewarded_ad_icon");
  list = container->Create<ShopListController>();
  list->Init(*sceneRoot->list);
  // The last visit may have ended in the middle of the switch to the full shop.
  sceneRoot->loginBonus->Owner().SetLocalScale(1);
  sceneRoot->adBonus->Owner().SetLocalScale(1);
}

void ShopSceneController::FillShelves(bool isFullShop) {
  isShowingShopFront = !isFullShop;
  sceneRoot->moreButton->Owner().SetActive(isShowingShopFront);
  list->Update(isFullShop ? FullShopShelves(*shopStateService)
                          : ShopFrontShelves(*shopStateService, loginBonus->IsActive()));
  list->EnableScrolling(isFullShop);
}

// The tutorial points at the gift's button, so that must be there.
Task<> ShopSceneController::TriggerTutorial() {
  co_await Seconds(0.5f);
  if (!loginBonus->CanBeClaimed() || result != PopupResult::Undefined) co_return;
  DailyLoginTutorialInData opened;
  opened.globalLevelNumber = mapStateService->CurrentGlobalLevelNumber();
  opened.loginBonusConfigController = loginBonus;
  tutorialService->TriggerTutorial(opened);
}

void ShopSceneController::AddListeners() {
  FullScreenPopupSceneController::AddListeners();
  sceneRoot->moreButton->clicked.Add(listeners, [this] {
    if (std::exchange(isShowingShopFront, false)) showing.Run(ShowFullShop());
  });
}

Task<> ShopSceneController::ShowFullShop() {
  co_await Sequence()
      .Insert(0, DoHide(sceneRoot->moreButton, 0.1f))
      .Insert(0.05f, PlayTiles(false))
      .On(showing);
  FillShelves(true);
  soundService->Play(UiSoundKeys::ShopMoreButton);
  co_await PlayTiles(true).On(showing);
}

// All tickets pop in or shrink away, from the top down.
Tween ShopSceneController::PlayTiles(bool show) {
  const auto pop = [show](Component& tile) { return show ? DoShow(tile, 0.2f) : DoHide(tile, 0.1f); };
  const float afterGift = !loginBonus->IsActive() ? 0 : show ? 0.1f : 0.05f;
  return Sequence()
      .Insert(0, pop(*sceneRoot->loginBonus))
      .Insert(afterGift, pop(*sceneRoot->adBonus))
      .Insert(afterGift + 0.1f, list->ShowAnimation(show));
}

static Task<> UnlessCancelled(Task<> task) {
  try {
    co_await task;
  } catch (const Cancelled&) {
  }
}

// The purchase goes on to its reveal even if the shop is closed meanwhile.
Task<> ShopSceneController::RemoveProduct(ProductModel product) {
  return UnlessCancelled(showing.Own(list->RemoveProduct(product)));
}

void ShopSceneController::OnClosePopup() {
  RemoveListeners();
  result = PopupResult::Cancelled;
  trackingService->Send<TrackingShopActivatedCommand>(shopSource, ActivationType::Closed, trackedPurchases);
  showing.Run(Leave());
}

Task<> ShopSceneController::Leave() {
  const bool wasUsed =
      loginBonus->BlockLeaveAdPopup() || adBonus->BlockLeaveAdPopup() || list->BlockLeaveAdPopup();
  if (!wasUsed) co_await container->Create<TryShowLeaveShopAdCommandAsync>()->Execute();
  Hide();
}

void ShopSceneController::Dispose() {
  FullScreenPopupSceneController::Dispose();
  if (loginBonus) loginBonus->Dispose();  // A tutorial may still hold it.
  loginBonus = nullptr;
  adBonus = nullptr;
  list = nullptr;
}

}  // namespace Vexo::Pimlo
