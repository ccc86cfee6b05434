/*
 * Sets up an advertisement button in `Show` and wakes it in `AddListeners`, which reuses the
 * controller and the id kept by `Show` and so must come after it.
 */
#include "puzzle/popups/ad_offer.h"

#include "shop/ads/rewarded_ad_button.h"

namespace Vexo::Pimlo {

void AdOffer::Show(Container& container, RewardedAdButton& view, std::string_view id) {
  button = &view;
  adId = id;
  adController = container.Create<RewardedAdButtonController>();
  adController->Init(view, adId);
  adController->Dispose();  // The button keeps its look, and takes no tap until `AddListeners`.
}

void AdOffer::AddListeners(Lifetime& listeners, std::function<void()> onWatched) {
  adController->Init(*button, adId);
  adController->adCompleted.Add([onWatched = std::move(onWatched)](bool success) {
    if (success) onWatched();
  });
  // Holds its own share of the controller, in case `Show` replaces `adController` first.
  listeners.OnEnd([controller = adController] { controller->Dispose(); });
}

}  // namespace Vexo::Pimlo
