#include "shop/catalogue/shop_config_service.h"

#include "app/config/app_info.h"
#include "app/error/crash_reporting.h"
#include "app/life/connectivity_service.h"
#include "platform/base/text.h"
#include "platform/services/database.h"
#include "shop/catalogue/shop_theme_images.h"

namespace Vexo::Pimlo {

DatabasePath ShopConfigService::Node() const {
  return DatabasePath(ToLower(NameOf(appInfo->Instance().buildEnvironment))) / "shop";
}

Task<> ShopConfigService::Init() {
  database->KeepSynced(Node());
  co_await NextFrame();
  co_await FetchAsync();
}

Task<> ShopConfigService::FetchAsync() {
  LogInfo("Fetching shop config...");
  try {
    const std::string text = co_await InTime(database->Read(Node()));
    if (std::exchange(isFetched, true) || text.empty()) co_return;
    config = ReadJson<ShopConfig>(text, "shop");
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception& error) {
    const std::string line = std::string("Shop config fetch failed!\n $") + error.what();
    // A phone without a network is expected to get no answer, so that is only a warning.
    if (isFetched || connectivityService->IsOnline())
      CrashlyticsHelper::LogToCrashlytics(line);
    else
      LogWarning(line);
    co_return;
  }
  for (const std::string& fault : config.DropBadRecords()) CrashlyticsHelper::LogToCrashlytics(fault);
  co_await themeImages->PreloadThemeAssets(config.theme);
}

}  // namespace Vexo::Pimlo
