#include "shop/screen/shop_list_controller.h"

#include "app/core/list_helpers.h"
#include "platform/canvas/scroll_view.h"

namespace Vexo::Pimlo {

static constexpr std::size_t shopFrontBundleCount = 3, shopFrontUnitCount = 3;

static std::vector<ProductModel> Joined(std::vector<ProductModel> first,
                                        const std::vector<ProductModel>& second) {
  first.insert(first.end(), second.begin(), second.end());
  return first;
}

// Leaves at most `count` products in the list, and returns the others.
static std::vector<ProductModel> CutOff(std::vector<ProductModel>& products, std::size_t count) {
  const auto end = products.begin() + static_cast<std::ptrdiff_t>(std::min(count, products.size()));
  const std::vector<ProductModel> rest(end, products.end());
  products.erase(end, products.end());
  return rest;
}

static std::vector<ProductModel> SingleItems(const ShopStateService& shop, bool onlyShopFront) {
  return Joined(shop.GetAvailableProducts(ShopCategory::UnitOffer, true),
                shop.GetAvailableProducts(ShopCategory::Unit, onlyShopFront));
}

Shelves ShopFrontShelves(const ShopStateService& shop, bool hasLoginBonus) {
  const std::size_t room = shopFrontBundleCount - (hasLoginBonus ? 1 : 0);
  Shelves shelves{.bundles = shop.GetAvailableOffers(), .units = SingleItems(shop, true)};
  CutOff(shelves.bundles, room);
  shelves.bundles = Joined(shelves.bundles, shop.GetAvailableProducts(ShopCategory::Bundle, true));
  shelves.heldBack = CutOff(shelves.bundles, room);
  CutOff(shelves.units, shopFrontUnitCount);
  return shelves;
}

Shelves FullShopShelves(const ShopStateService& shop) {
  return {
      .bundles = Joined(shop.GetAvailableOffers(), shop.GetAvailableProducts(ShopCategory::Bundle, false)),
      .units = SingleItems(shop, false)};
}

void ShopListView::Fields(FieldVisitor& f) {
  f.Each(NAMED(scrollRect, contentListView, contentGridView, basicBundleTemplate, unitBundleTemplate));
}

void ShopListController::Init(ShopListView& listView) {
  view = &listView;
  view->scrollRect->Stop();
  view->scrollRect->Content()->SetAnchoredPosition({});
  const Rect screen = BoundsOf(*view->Owner().Parent());
  bundles = container->Create<BundleList>();
  bundles->Init(*view->basicBundleTemplate, screen, *view->contentListView);
  units = container->Create<UnitGrid>();
  units->Init(*view->unitBundleTemplate, screen, *view->contentGridView);
  lifeCycleService->Register(lifetime, *this);
}

void ShopListController::Update(Shelves shelves) {
  heldBack = std::move(shelves.heldBack);
  leaving.clear();
  bundles->UpdateData(shelves.bundles);
  units->UpdateData(shelves.units);
  for (const auto& tile : bundles->Controllers()) Watch(*tile);
  for (const auto& tile : units->Controllers()) Watch(*tile);
}

void ShopListController::Watch(ShopBundleController& tile) {
  tile.buyTapped.Add(lifetime, [this] { wasBuyTapped = true; });
}

void ShopListController::EnableScrolling(bool isOn) {
  ScrollView& scrollView = *view->scrollRect;
  Object& content = *scrollView.Content();
  scrollView.SetEnabled(isOn);
  LayoutNow(content);
  content.SetLocalScale(isOn ? 1 : std::min(1.f, scrollView.Owner().Size().y / content.Size().y));
}

Tween ShopListController::ShowAnimation(bool show) {
  std::vector<ShopBundleController*> tiles;
  for (ShopBundleController* tile : bundles->GetVisibleElements()) tiles.push_back(tile);
  for (ShopBundleController* tile : units->GetVisibleElements()) tiles.push_back(tile);

  const Tween sequence = Sequence();
  const float step = show ? 0.1f : 0.05f;
  for (std::size_t i = 0; i < tiles.size(); i++)
    sequence.Insert(static_cast<float>(i) * step,
                    show ? tiles[i]->ShowAnimation() : tiles[i]->HideAnimation());
  return sequence;
}

// Returns false when the list has no tile of this product, or when the tile is leaving already.
template <class List>
Task<bool> ShopListController::RemoveFrom(List& list, ProductModel product) {
  const auto found =
      std::ranges::find_if(list.Controllers(), [&](const auto& each) { return each->Product() == product; });
  if (found == list.Controllers().end() || !TryAddSingle(leaving, product)) co_return false;
  const auto tile = *found;
  co_await tile->RemoveAnimation();
  list.RemoveController(*tile);
  co_return true;
}

Task<> ShopListController::RemoveProduct(ProductModel product) {
  co_await RemoveFrom(*units, product);
  const bool madeRoom = co_await RemoveFrom(*bundles, product);
  if (!madeRoom || heldBack.empty()) co_return;
  bundles->Add(heldBack.front());
  heldBack.erase(heldBack.begin());
  BasicBundleController& tile = *bundles->Controllers().back();
  Watch(tile);
  co_await tile.AddAnimation();
}

void ShopListController::OnUpdate(float) {
  for (const auto& tile : bundles->Controllers()) {
    tile->UpdateOffer();
    if (tile->RunOutOfTime()) lifetime.Run(RemoveFrom(*bundles, tile->Product()));
  }
}

}  // namespace Vexo::Pimlo
