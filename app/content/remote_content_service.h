#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "app/content/catalog_names.h"
#include "app/content/content_configuration.h"
#include "app/content/downloads.h"
#include "platform/content/content.h"
#include "platform/inject/injector.h"

namespace Vexo::Platform {
class Files;
class Phone;
struct ErrorText;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

// Content that is newer than the application: finds, fetches, loads and replaces the catalogs that the
// configuration names. Which ones are needed, and when, is decided by others.
class RemoteContentService {
 public:
  using Catalog = Platform::Content::CatalogPointer;  // none where there is none
  using ErrorLogger = std::function<void(const Platform::ErrorText&)>;

  void Inject(Platform::Injector& i) { i(content, bundleCache, http, files, phone); }
  // `catalogs` are the file names of those to use, from the configuration set.
  void Init(ContentConfiguration newConfiguration, CatalogTable newCatalogs, bool newShowDownloadInfo,
            ErrorLogger newErrorLogger);

  // Installs what the application carries along, as if it had been downloaded.
  Platform::Task<> UnpackStreamingContent();

  bool IsCatalogConfigured(const std::string& catalogId) const { return catalogs.Has(catalogId); }
  Catalog FindLoadedCatalog(std::string_view catalogId) const;
  // Whether the configuration names another version of it.
  bool IsLoadedCatalogOutdated(const Catalog& catalog) const;
  // An intact copy of the configured version on this device; empty when there is none.
  std::filesystem::path FindCatalogOfflinePath(std::string_view catalogId) const;
  // None after a network error.
  Platform::Task<Catalog> DownloadAndLoadCatalog(std::string catalogId);
  Platform::Task<Catalog> DownloadAndLoadCatalog(std::string from, std::filesystem::path to);

  // Whether all its bundles are on this device.
  bool IsContentOffline(const Catalog& catalog) const;
  // Fetches its missing bundles. False when one of them couldn't be had.
  Platform::Task<bool> DownloadContent(Catalog catalog);
  // Ends the use of the old one, and of the bundles that the new one hasn't. Does nothing when either is
  // missing.
  void SwapCatalogAndBundles(const Catalog& oldCatalog, const Catalog& newCatalog);

  // As a download tells it, to those who listen when it begins: see IDownloadCommandAsync.
  Platform::Event<const std::string&, std::uint64_t, std::uint64_t> onDownloading;

  // Those whose location begins so.
  static std::vector<AssetBundleInfo> GetRemoteBundleInfoList(const Catalog& catalog,
                                                              std::string_view loadPathFilter);

 private:
  std::filesystem::path StreamingPath() const;
  std::filesystem::path CatalogPersistenceFolder() const;
  std::string GetCatalogFilename(std::string_view catalogId) const;
  bool IsCatalogValid(const std::filesystem::path& path) const;
  bool IsAssetBundleCached(const AssetBundleInfo& bundle) const;

  Platform::Content* content = nullptr;
  Platform::BundleCache* bundleCache = nullptr;
  Platform::Http* http = nullptr;
  Platform::Files* files = nullptr;
  Platform::Phone* phone = nullptr;

  ContentConfiguration configuration;
  CatalogTable catalogs;
  bool showDownloadInfo = false;
  ErrorLogger errorLogger;
};

}  // namespace Vexo::Pimlo
