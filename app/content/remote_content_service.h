#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "app/content/catalog_names.h"
#include "app/content/content_configuration.h"
#include "app/content/downloads.h"
#include "platform/base/forward.h"
#include "platform/content/content.h"
#include "platform/device/forward.h"
#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

// Finds, downloads, loads and replaces the catalogs that the configuration names, for content that is newer
// than the application. Its callers decide which ones are needed, and when.
class RemoteContentService {
 public:
  using Catalog = Content::CatalogPointer;  // null means no catalog
  using ErrorLogger = std::function<void(const ErrorText&)>;

  void Inject(Injector& i) { i(content, bundleCache, http, files, phone); }
  // `newCatalogs` are the file names of the catalogs to use, from the configuration set.
  void Init(ContentConfiguration newConfiguration, CatalogTable newCatalogs, bool newShowDownloadInfo,
            ErrorLogger newErrorLogger);

  // Installs what the application carries along, as if it had been downloaded.
  Task<> UnpackStreamingContent();

  bool IsCatalogConfigured(const std::string& catalogId) const { return catalogs.Has(catalogId); }
  Catalog FindLoadedCatalog(std::string_view catalogId) const;
  // Tells whether the configuration names another version of this catalog.
  bool IsLoadedCatalogOutdated(const Catalog& catalog) const;
  // Returns the path of an intact copy of the configured version on this device, or an empty path.
  std::filesystem::path FindCatalogOfflinePath(std::string_view catalogId) const;
  // These give null after a network error.
  Task<Catalog> DownloadAndLoadCatalog(std::string catalogId);
  Task<Catalog> DownloadAndLoadCatalog(std::string from, std::filesystem::path to);

  // Tells whether all of the catalog's bundles are on this device.
  bool IsContentOffline(const Catalog& catalog) const;
  // Downloads the catalog's missing bundles. The result is false when one of them failed.
  Task<bool> DownloadContent(Catalog catalog);
  // Removes the old catalog, and unloads the bundles that the new one does not list. It does nothing when
  // either is null.
  void SwapCatalogAndBundles(const Catalog& oldCatalog, const Catalog& newCatalog);

  // Passes on a download's progress (see IDownloadCommandAsync) to those who were listening when it began.
  Event<const std::string&, std::uint64_t, std::uint64_t> onDownloading;

  // Returns the catalog's bundles whose location begins with `loadPathFilter`.
  static std::vector<AssetBundleInfo> GetRemoteBundleInfoList(const Catalog& catalog,
                                                              std::string_view loadPathFilter);

 private:
  std::filesystem::path GetStreamingPath() const;
  std::filesystem::path CatalogPersistenceFolder() const;
  std::string GetCatalogFilename(std::string_view catalogId) const;
  void KeepCatalog(const std::filesystem::path& path, const std::string& text) const;
  bool IsCatalogValid(const std::filesystem::path& path) const;
  bool IsAssetBundleCached(const AssetBundleInfo& bundle) const;
  bool IsIntact(const AssetBundleInfo& bundle) const;

  Content* content = nullptr;
  BundleCache* bundleCache = nullptr;
  Http* http = nullptr;
  Files* files = nullptr;
  Phone* phone = nullptr;

  ContentConfiguration configuration;
  CatalogTable catalogs;
  bool showDownloadInfo = false;
  ErrorLogger errorLogger;
};

}  // namespace Vexo::Pimlo
