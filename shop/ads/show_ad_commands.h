#pragma once

#include "app/core/command.h"
#include "shop/ads/ad_service.h"

namespace Vexo::Pimlo {

class SceneControllerService;

// TryShowRewardedAdCommand plays an advertisement and pays its rewards, or tells the player why there is
// none. The result is true when the player has earned the rewards. It needs the input gate open.
class TryShowRewardedAdCommand final : public ResultCommandAsync<bool> {
 public:
  void Inject(Injector& i) override { i(container, sceneControllerService, adService); }
  TryShowRewardedAdCommand& Init(const RewardedAdConfig& config) {
    adConfig = &config;
    return *this;
  }

 private:
  Task<bool> ExecuteInternal() override;

  Container* container = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  AdService* adService = nullptr;
  const RewardedAdConfig* adConfig = nullptr;
};

}  // namespace Vexo::Pimlo
