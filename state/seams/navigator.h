#pragma once

#include <string>
#include <vector>

#include "platform/async/task.h"
#include "platform/base/enumeration.h"

namespace Vexo::Pimlo {

class Reward;
enum class TransitionScreenType;

// From where the player came to the shop.
ENUMERATION(ShopSource, Plain, Map, Booster, Powerup, CurrencyButton, OutOfTurns, DynamicOffer, RestedBonus);

// Opens the few screens that stand in a higher folder than the code that asks for them. The start-up
// implements it. Whoever can include a screen calls it directly instead.
class INavigator {
 public:
  virtual ~INavigator() = default;

  // Loads the current location, and ends when the player has arrived there.
  virtual Platform::Task<> LoadMap(TransitionScreenType transition) = 0;
  // The same for another location: one that is unlocked, or the next. With `debug` it may lie further ahead.
  virtual Platform::Task<> TravelTo(std::string mapId, bool debug = false) = 0;
  // Shows rewards that are claimed already, and ends when the player has seen them.
  virtual Platform::Task<> RevealRewards(std::vector<Reward> rewards) = 0;
  // Ends when the shop is shown, or when the player has been told why it can't be.
  virtual Platform::Task<> OpenShop(ShopSource source) = 0;
  // Opens the popup for an empty or a filled meter, and ends when it has closed. A play popup below it then
  // shows the new amount.
  virtual Platform::Task<> OpenStaminaPopup() = 0;
  virtual Platform::Task<> OpenDebugMenu() = 0;
};

}  // namespace Vexo::Pimlo
