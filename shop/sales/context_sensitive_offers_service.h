#pragma once

#include <vector>

#include "platform/inject/injector.h"
#include "shop/catalogue/shop_config.h"
#include "state/document/shop_state.h"

namespace Vexo::Pimlo {

class IGameStateService;
class ShopConfigService;

// ContextSensitiveOffersService remembers how often each of the catalogue's level offers may still open.
class ContextSensitiveOffersService {
 public:
  void Inject(Injector& i) { i(shopConfigService, gameStateService); }

  void Init(StableList<ContextSensitiveOfferState>& states);
  // Gives each offer that is new to the player one opening. Offers that have left the catalogue keep their
  // state.
  void UpdateConfig();

  // Returns null for an unknown offer.
  ContextSensitiveOfferState* GetState(std::string_view id) const;
  // Returns the offers in the order of the catalogue.
  std::vector<const ContextSensitiveOfferConfig*> GetConfigs(ContextSensitiveOfferType type) const;

 private:
  ShopConfigService* shopConfigService = nullptr;
  IGameStateService* gameStateService = nullptr;
  StableList<ContextSensitiveOfferState>* offerStates = nullptr;
};

}  // namespace Vexo::Pimlo
