#pragma once

#include "platform/inject/injector.h"
#include "state/seams/navigator.h"

namespace Vexo::Pimlo {

// Opens screens on behalf of lower folders, which may not include those screens themselves.
class Navigator final : public INavigator {
 public:
  void Inject(Injector& i) { i(container); }

  Task<> LoadMap(TransitionScreenType transition) override;
  Task<> TravelTo(std::string mapId, bool debug) override;
  Task<> RevealRewards(std::vector<Reward> rewards) override;
  Task<> OpenShop(ShopSource source) override;
  Task<> OpenStaminaPopup() override;
  Task<> OpenDebugMenu() override;

 private:
  Container* container = nullptr;
};

}  // namespace Vexo::Pimlo
