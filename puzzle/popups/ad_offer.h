#pragma once

#include <functional>
#include <memory>
#include <string>

#include "platform/async/lifetime.h"
#include "platform/inject/injector.h"
#include "platform/scene/handle.h"

namespace Vexo::Pimlo {

class RewardedAdButton;
class RewardedAdButtonController;

// The advertisement button of a popup. It answers only while the popup's other buttons do, so that nobody
// watches an advertisement for a popup that is closing.
class AdOffer {
 public:
  // Gives the button its label and its look.
  void Show(Container& container, RewardedAdButton& view, std::string_view id);
  // `onWatched` is called when an advertisement has been watched and its rewards are claimed.
  void AddListeners(Lifetime& listeners, std::function<void()> onWatched);

 private:
  std::shared_ptr<RewardedAdButtonController> adController;
  Handle<RewardedAdButton> button;
  std::string adId;
};

}  // namespace Vexo::Pimlo
