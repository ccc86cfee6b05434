#pragma once

#include "platform/inject/injector.h"
#include "state/seams/navigator.h"

namespace Vexo::Pimlo {

// Opens screens on behalf of lower folders, which may not include those screens themselves.
class Navigator final : public INavigator {
 public:
  void Inject(Platform::Injector& i) { i(container); }

  Platform::Task<> LoadMap(TransitionScreenType transition) override;
  Platform::Task<> TravelTo(std::string mapId, bool debug) override;
  Platform::Task<> RevealRewards(std::vector<Reward> rewards) override;
  Platform::Task<> OpenShop(ShopSource source) override;
  Platform::Task<> OpenStaminaPopup() override;
  Platform::Task<> OpenDebugMenu() override;

 private:
  Platform::Container* container = nullptr;
};

}  // namespace Vexo::Pimlo
