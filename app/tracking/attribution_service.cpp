#include "app/tracking/attribution_service.h"

#include "app/tracking/tracking_service.h"
#include "platform/content/content.h"
#include "platform/device/phone.h"
#include "platform/services/analytics.h"

namespace Vexo::Pimlo {

struct AppsFlyerSettings {
  static constexpr std::string_view fileName = "AppsFlyerSettings";
  std::string appsFlyerDevKey, appStoreConnectAppleId;

  void Fields(FieldVisitor& f) {
    f("AppsFlyerDevKey", appsFlyerDevKey);
    f("AppStoreConnectAppleId", appStoreConnectAppleId);
  }
};

void AppsFlyerAttributionService::Init(bool isDebug) {
  AppsFlyerSettings settings;
  if (const auto text = content->BuiltInText(AppsFlyerSettings::fileName))
    FillFromJson(settings, *text, AppsFlyerSettings::fileName);
  attribution->Start(settings.appsFlyerDevKey, settings.appStoreConnectAppleId, isDebug);
}

void AppsFlyerAttributionService::TrackInAppPurchase(const std::string& bundleId, double localizedPrice,
                                                     const std::string& currency) {
  attribution->SendEvent("af_purchase",
                         {{"af_revenue", RegionalNumberText(localizedPrice, phone->facts.region)},
                          {"af_currency", currency},
                          {"af_quantity", "1"},
                          {"af_content_id", bundleId}});
}

void AppsFlyerAttributionService::TrackLevelUnlock(int levelNumber) {
  attribution->SendEvent("af_level_achieved", {{"af_level", std::to_string(levelNumber)}});
}

void AppsFlyerAttributionService::TrackTutorialEnd() {
  attribution->SendEvent("af_tutorial_completion", {{"af_success", "True"}});
}

}  // namespace Vexo::Pimlo
