#pragma once

#include <string>
#include <vector>

#include "platform/async/task.h"
#include "platform/base/enumeration.h"

namespace Vexo::Pimlo {

// INavigator lets code in a lower folder open a screen of a higher one.

class Reward;
enum class TransitionScreenType;

// The place from which the player came to the shop.
ENUMERATION(ShopSource, Plain, Map, Booster, Powerup, CurrencyButton, OutOfTurns, DynamicOffer, RestedBonus);

// `Navigator` in start/ implements this. Code that may include a screen opens it directly instead.
class INavigator {
 public:
  virtual ~INavigator() = default;

  // Loads the current location, and ends when the player has arrived there.
  virtual Task<> LoadMap(TransitionScreenType transition) = 0;
  // Does the same for another location, which is either unlocked or the next one. With `debug` it may lie
  // further ahead.
  virtual Task<> TravelTo(std::string mapId, bool debug = false) = 0;
  // Shows rewards that are claimed already, and ends when the player has seen them.
  virtual Task<> RevealRewards(std::vector<Reward> rewards) = 0;
  // Ends when the shop is shown, or when the player has been told why it can't be.
  virtual Task<> OpenShop(ShopSource source) = 0;
  // Opens the popup for an empty or a filled meter, and ends when it has closed. A play popup below it then
  // shows the new amount.
  virtual Task<> OpenStaminaPopup() = 0;
  virtual Task<> OpenDebugMenu() = 0;
};

}  // namespace Vexo::Pimlo
