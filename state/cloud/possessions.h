#pragma once

#include <map>
#include <string>
#include <vector>

#include "state/document/shop_state.h"

namespace Vexo::Pimlo {

struct GameState;

// All in a saved game that can be won, bought or spent, each with its amount: {"Hammer", 3}. What changes by
// itself, such as the stamina, is left out, so a game that was merely started still has the same possessions.
using Possessions = std::map<std::string, int>;
Possessions PossessionsOf(const GameState& game);

// Tells whether `all` has at least as much of everything as `some`.
bool HoldsAllOf(const Possessions& all, const Possessions& some);
// Returns a short text that is different for other possessions.
std::string FingerprintOf(const Possessions& possessions);

// Adds the purchases that only the given-up game holds to the other game's history. Their goods are still
// owed there, and DeliveryService gives them at the next start. Those in `leftBehind` are not added.
void TakeOverPurchases(GameState& game, const GameState& givenUp,
                       const std::vector<PurchaseState>& leftBehind = {});

}  // namespace Vexo::Pimlo
