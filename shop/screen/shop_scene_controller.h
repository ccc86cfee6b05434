#pragma once

#include <memory>

#include "shop/sales/purchase_commands.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// ShopSceneController is the shop. It shows the daily gift, an advertisement and the products, each as a
// ticket.

class ITutorialService;
class LoginBonusController;
class LoginBonusView;
class MapStateService;
class RewardedAdShopController;
class RewardedAdShopView;
class ShopListController;
class ShopListView;
class ShopThemeImages;

class ShopSceneRoot final : public FullScreenPopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<LoginBonusView> loginBonus;
  Handle<RewardedAdShopView> adBonus;
  Handle<ShopListView> list;
  Handle<ClickButton> moreButton;
  // The scenery that a theme may replace, by the theme's keys.
  OrderedMap<std::string, Handle<Image>> themedImages;
};

// The shop opens on its front, a selection that fits the screen. "More" switches to the full shop, which
// scrolls. Open it with TryLoadShopCommandAsync.
class ShopSceneController final : public FullScreenPopupSceneController<ShopSceneRoot>, public IShopScreen {
 public:
  void Inject(Injector& i) override;

  using PopupBehaviour::Show;
  void Show(ShopSource source);
  Task<> RemoveProduct(ProductModel product) override;
  // Returns null while the shop is closed.
  const std::shared_ptr<LoginBonusController>& LoginBonus() const { return loginBonus; }

  Pimlo::HudGroupType HudGroupType() const override { return HudGroupType::CoinsOverlay; }
  bool LeadsToShop() const override { return false; }
  void Dispose() override;

 private:
  void AddListeners() override;
  void OnClosePopup() override;

  void CreateTiles();
  void FillShelves(bool isFullShop);
  Task<> ShowFullShop();
  Tween PlayTiles(bool show);
  Task<> TriggerTutorial();
  Task<> Leave();

  Container* container = nullptr;
  ShopConfigService* shopConfigService = nullptr;
  ShopThemeImages* themeImages = nullptr;
  ShopStateService* shopStateService = nullptr;
  LocalizationService* localizationService = nullptr;
  TrackingService* trackingService = nullptr;
  ITutorialService* tutorialService = nullptr;
  MapStateService* mapStateService = nullptr;

  std::shared_ptr<LoginBonusController> loginBonus;
  std::shared_ptr<RewardedAdShopController> adBonus;
  std::shared_ptr<ShopListController> list;
  bool isShowingShopFront = false;
};

}  // namespace Vexo::Pimlo
