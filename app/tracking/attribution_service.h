#pragma once

#include <string>

#include "platform/inject/injector.h"

namespace Vexo::Platform {
class Attribution;
class Content;
class Phone;
}  // namespace Vexo::Platform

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
  void Inject(Platform::Injector& i) { i(attribution, content, phone); }

  void Init(bool isDebug) override;
  void TrackInAppPurchase(const std::string& bundleId, double localizedPrice,
                          const std::string& currency) override;
  void TrackLevelUnlock(int levelNumber) override;
  void TrackTutorialEnd() override;

 private:
  Platform::Attribution* attribution = nullptr;
  Platform::Content* content = nullptr;
  Platform::Phone* phone = nullptr;
};

}  // namespace Vexo::Pimlo
