#pragma once

#include "app/core/command.h"

namespace Vexo::Pimlo {

class ContextSensitiveOffersService;
class IGameStateService;
class LocalizationService;
class MapFlowTimer;
class MapStateService;
class SceneControllerService;
class ShopStateService;
struct ContextSensitiveOfferConfig;

// ReachLevelOfferCommand is a step of the arrival on the map. It puts the offer of the player's current level
// on sale, if there is one, and announces it. An offer whose level was passed without an arrival never opens.
// The result tells whether an offer was due.
class ReachLevelOfferCommand final : public ResultCommandAsync<bool> {
 public:
  void Inject(Injector& i) override {
    i(offersService, shopStateService, mapStateService, gameStateService, sceneControllerService,
      localizationService, mapFlowTimer);
  }

 private:
  Task<bool> ExecuteInternal() override;
  bool CanActivate(const ContextSensitiveOfferConfig& offer) const;
  Task<> Activate(const ContextSensitiveOfferConfig* offer);

  ContextSensitiveOffersService* offersService = nullptr;
  ShopStateService* shopStateService = nullptr;
  MapStateService* mapStateService = nullptr;
  IGameStateService* gameStateService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  LocalizationService* localizationService = nullptr;
  MapFlowTimer* mapFlowTimer = nullptr;
};

}  // namespace Vexo::Pimlo
