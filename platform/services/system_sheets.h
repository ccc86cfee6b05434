#pragma once

#include <optional>
#include <string>

#include "platform/async/task.h"

namespace Vexo {

// The plain sheets that embedded services show over the game, where a phone would show one of its own. The
// game binds an implementation, because only it knows the player's language. A service whose call has been
// scripted by a test shows no sheet.
class SystemSheets {
 public:
  virtual ~SystemSheets() = default;

  // Answers whether the player confirmed.
  virtual Task<bool> ConfirmPurchase(std::string productId, std::string priceText) = 0;
  // Answers whether the player watched it to its end.
  virtual Task<bool> ShowAdvertisement() = 0;
  // Gives the name of one of the made-up accounts, or nothing when the player cancelled.
  virtual Task<std::optional<std::string>> ChooseAccount() = 0;

  // Returns the implementation that is bound in the current run. Throws when there is none.
  static SystemSheets& Current();
};

}  // namespace Vexo
