#pragma once

#include "app/life/life_cycle_service.h"
#include "platform/content/forward.h"
#include "platform/services/advertisements.h"
#include "shop/ads/ad_service.h"

namespace Vexo::Pimlo {

// FyberAdService gets the advertisements from the network. The placement "Interstitial" shows interstitials,
// and all others share the network's one rewarded placement.
class FyberAdService final : public AdService, public IApplicationQuitHandler {
 public:
  void Inject(Injector& i) {
    AdService::Inject(i);
    i(network, content, lifeCycleService);
  }

  void Init() override;
  void Dispose() override;
  void OnApplicationQuit() override { Dispose(); }
  // Returns `Loaded` or `Fail`. When no advertisement is ready, it also requests one.
  AdState GetState(const std::string& placementId) override;

 private:
  // The ids that the network has given to this game, from the built-in text "AdNetwork".
  struct Settings {
    std::string appId, rewardedPlacement, interstitialPlacement;
    void Fields(FieldVisitor& f);
  };

  bool IsAdLoaded(const std::string& placementId) override;
  void Show(const std::string& placementId) override;
  void RequestAd();
  void SetAvailability(const std::string& placementId, AdState state);
  void OnNotice(AdNotice notice);

  Advertisements* network = nullptr;
  Content* content = nullptr;
  LifeCycleService* lifeCycleService = nullptr;

  Settings settings;
  std::string lastShownPlacement, lastRequestedPlacement;
  int unsuccessfulRequests = 0;  // in a row
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
