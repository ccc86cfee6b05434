#include "shop/sales/context_sensitive_offers_service.h"

#include "app/error/crash_reporting.h"
#include "shop/catalogue/shop_config_service.h"
#include "state/saving/game_state_service.h"

namespace Vexo::Pimlo {

void ContextSensitiveOffersService::Init(StableList<ContextSensitiveOfferState>& states) {
  offerStates = &states;
  const auto isRepeated = [this](const ContextSensitiveOfferState& state) {
    return GetState(state.id) != &state;
  };
  for (std::size_t i = states.Count(); i-- > 0;) {
    if (!isRepeated(states[i])) continue;
    CrashlyticsHelper::LogToCrashlytics("The saved game has two offers with the id '" + states[i].id + "'");
    gameStateService->ExecuteTransaction([&] { states.RemoveAt(i); });
  }
  UpdateConfig();
}

void ContextSensitiveOffersService::UpdateConfig() {
  for (const ContextSensitiveOfferConfig& offer : shopConfigService->Config().contextSensitiveOffers)
    if (!GetState(offer.id))
      gameStateService->ExecuteTransaction(
          [&] { offerStates->Add({.id = offer.id, .canActivateCount = 1}); });
}

ContextSensitiveOfferState* ContextSensitiveOffersService::GetState(std::string_view id) const {
  for (ContextSensitiveOfferState& state : *offerStates)
    if (state.id == id) return &state;
  return nullptr;
}

std::vector<const ContextSensitiveOfferConfig*> ContextSensitiveOffersService::GetConfigs(
    ContextSensitiveOfferType type) const {
  std::vector<const ContextSensitiveOfferConfig*> configs;
  for (const ContextSensitiveOfferConfig& offer : shopConfigService->Config().contextSensitiveOffers)
    if (offer.type == type) configs.push_back(&offer);
  return configs;
}

}  // namespace Vexo::Pimlo
