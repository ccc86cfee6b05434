#pragma once

#include <string>

#include "platform/content/forward.h"
#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"

namespace Vexo::Pimlo {

// Tells advertisers what has become of the players whom they brought.
class IAttributionService {
 public:
  virtual ~IAttributionService() = default;
  virtual void Init(bool isDebug) = 0;
  // The currency is an ISO code.
  virtual void TrackInAppPurchase(const std::string& bundleId, double localizedPrice,
                                  const std::string& currency) = 0;
  virtual void TrackLevelUnlock(int levelNumber) = 0;
  virtual void TrackTutorialEnd() = 0;
};

// Reads its key from the text "AppsFlyerSettings", which the build pipeline adds. The embedded service needs
// no key.
class AppsFlyerAttributionService final : public IAttributionService {
 public:
  void Inject(Injector& i) { i(attribution, content, phone); }

  void Init(bool isDebug) override;
  void TrackInAppPurchase(const std::string& bundleId, double localizedPrice,
                          const std::string& currency) override;
  void TrackLevelUnlock(int levelNumber) override;
  void TrackTutorialEnd() override;

 private:
  Attribution* attribution = nullptr;
  Content* content = nullptr;
  Phone* phone = nullptr;
};

}  // namespace Vexo::Pimlo
