#pragma once

#include "platform/async/task.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"
#include "shop/catalogue/shop_config.h"

namespace Vexo::Pimlo {

class AppInfo;
class IConnectivityService;
class ShopThemeImages;

// ShopConfigService reads the shop's catalogue from the database at the start, and holds it. No failure of
// that stops the game: the catalogue is then empty, or lacks its bad records.
class ShopConfigService {
 public:
  void Inject(Injector& i) { i(database, appInfo, connectivityService, themeImages); }

  // Ends when the catalogue and the pictures of its theme are here, or have failed.
  Task<> Init();
  // Only the first answer of the database counts, so a pointer to a product is valid until the restart.
  Task<> FetchAsync();
  bool IsFetched() const { return isFetched; }

  const ShopConfig& Config() const { return config; }

 private:
  DatabasePath Node() const;

  Database* database = nullptr;
  AppInfo* appInfo = nullptr;
  IConnectivityService* connectivityService = nullptr;
  ShopThemeImages* themeImages = nullptr;

  ShopConfig config;
  bool isFetched = false;
};

}  // namespace Vexo::Pimlo
