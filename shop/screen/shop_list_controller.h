#pragma once

#include <memory>
#include <vector>

#include "app/life/life_cycle_service.h"
#include "platform/canvas/forward.h"
#include "shop/screen/product_tiles.h"

namespace Vexo::Pimlo {

// ShopListController runs the products' tiles during one visit of the shop: a list of wide tickets, and below
// it a grid of small ones.

// The products that the shop shows.
struct Shelves {
  std::vector<ProductModel> bundles;   // the wide tickets: offers, and then bundles
  std::vector<ProductModel> units;     // the small tickets
  std::vector<ProductModel> heldBack;  // bundles that move up when a wide ticket is sold out
};
// Returns the few products that the shop shows first. The daily gift takes the room of one wide ticket.
Shelves ShopFrontShelves(const ShopStateService& shop, bool hasLoginBonus);
Shelves FullShopShelves(const ShopStateService& shop);

// The place of the products on the shop's screen.
class ShopListView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<ScrollView> scrollRect;
  Handle<Object> contentListView, contentGridView;
  Handle<BasicBundleView> basicBundleTemplate;
  Handle<UnitBundleView> unitBundleTemplate;
};

// An offer whose time is over leaves the list by itself.
class ShopListController final : public IUpdateHandler {
 public:
  void Inject(Injector& i) { i(container, lifeCycleService); }
  void Init(ShopListView& listView);

  // Replaces all tiles.
  void Update(Shelves shelves);
  // Without scrolling, all that is in the scroll view is made small enough to be seen at once.
  void EnableScrolling(bool isOn);
  // The visible tiles come or go one after the other.
  Tween ShowAnimation(bool show);
  // Ends when the tile has left and a bundle that was held back has taken its place.
  Task<> RemoveProduct(ProductModel product);

  // Tells whether a price was tapped during this visit.
  bool BlockLeaveAdPopup() const { return wasBuyTapped; }

 private:
  using BundleList = ScrollListController<ProductModel, BasicBundleView, BasicBundleController>;
  using UnitGrid = ScrollListController<ProductModel, UnitBundleView, UnitBundleController>;

  void OnUpdate(float) override;
  void Watch(ShopBundleController& tile);
  template <class List>
  Task<bool> RemoveFrom(List& list, ProductModel product);

  Container* container = nullptr;
  LifeCycleService* lifeCycleService = nullptr;

  Handle<ShopListView> view;
  std::shared_ptr<BundleList> bundles;
  std::shared_ptr<UnitGrid> units;
  std::vector<ProductModel> heldBack;
  std::vector<ProductModel> leaving;
  bool wasBuyTapped = false;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
