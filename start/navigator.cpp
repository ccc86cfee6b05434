#include "start/navigator.h"

namespace Vexo::Pimlo {

using namespace Platform;

Task<> Navigator::LoadMap(TransitionScreenType) {
  // PENDING(map): LoadMapCommandAsync for the current location, skipping nothing.
  co_return;
}

Task<> Navigator::RevealRewards(const std::vector<Reward>&) {
  // PENDING(progress): the reward reveal, with its summary and the coin counter.
  co_return;
}

Task<> Navigator::OpenShop(ShopSource) {
  // PENDING(shop): TryLoadShopCommandAsync.
  co_return;
}

Task<> Navigator::OpenStaminaPopup() {
  // PENDING(level-popups): await the empty or the full stamina popup, then the play popup's UpdateRestedView.
  co_return;
}

Task<> Navigator::OpenDebugMenu() {
  // PENDING(debug): load PopupDebugSceneController and show it.
  co_return;
}

}  // namespace Vexo::Pimlo
