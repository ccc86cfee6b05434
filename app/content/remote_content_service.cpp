/*
 * Brings the loaded catalogs and their bundles to the versions that the configuration names. Init
 * comes first, because the other steps read the addresses, the catalog table and the error logger
 * that it stores. A caller can then look for a loaded catalog, ask whether it is outdated, find an
 * offline copy or download one, fetch its bundles and swap it for the old one. A catalog's version
 * is read from its file name throughout. Network errors during these downloads are logged and
 * become a null catalog or false.
 */
#include "app/content/remote_content_service.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/content/unpack_streaming_content.h"
#include "platform/base/error.h"
#include "platform/base/log.h"
#include "platform/device/files.h"
#include "platform/device/phone.h"

namespace Vexo::Pimlo {

namespace fs = std::filesystem;

void RemoteContentService::Init(ContentConfiguration newConfiguration, CatalogTable newCatalogs,
                                bool newShowDownloadInfo, ErrorLogger newErrorLogger) {
  configuration = std::move(newConfiguration);
  catalogs = std::move(newCatalogs);
  showDownloadInfo = newShowDownloadInfo;
  errorLogger = std::move(newErrorLogger);
}

Task<> RemoteContentService::UnpackStreamingContent() {
  UnpackStreamingContentCommandAsync unpack(*this, *http, *bundleCache, GetStreamingPath(),
                                            CatalogPersistenceFolder(), configuration.remoteLoadPath);
  co_await unpack.Execute();
}

// Matches by id alone, so a catalog is found whatever its version. Several matches are reported as
// an error, but the first one is still returned.
RemoteContentService::Catalog RemoteContentService::FindLoadedCatalog(std::string_view catalogId) const {
  std::vector<Catalog> found;
  for (const Catalog& catalog : content->Catalogs())
    if (GetCatalogIdAndHash(catalog->file.string()).id == catalogId) found.push_back(catalog);
  if (found.size() > 1)
    errorLogger({.type = "Exception",
                 .message = fmt::format("(log) {} locators found for catalog: {}", found.size(), catalogId)});
  return found.empty() ? nullptr : found.front();
}

bool RemoteContentService::IsLoadedCatalogOutdated(const Catalog& catalog) const {
  if (!catalog) return false;
  const CatalogIdAndHash loaded = GetCatalogIdAndHash(catalog->file.string());
  const std::string* configured = catalogs.Find(loaded.id);
  // With "catalog_maps_0a1b.json" loaded and "catalog_maps_0c2d.json" configured, the hashes
  // differ and the catalog is outdated. One that the configuration does not name counts as up to
  // date.
  return configured && GetCatalogIdAndHash(*configured).hash != loaded.hash;
}

fs::path RemoteContentService::FindCatalogOfflinePath(std::string_view catalogId) const {
  const std::string file = GetCatalogFilename(catalogId);
  if (file.empty()) return {};
  // The packed folder is tried first. A damaged copy there does not hide an intact one among the
  // downloads.
  for (const fs::path& folder : {GetStreamingPath(), CatalogPersistenceFolder()})
    if (IsCatalogValid(folder / file)) return folder / file;
  return {};
}

Task<RemoteContentService::Catalog> RemoteContentService::DownloadAndLoadCatalog(std::string catalogId) {
  const std::string file = GetCatalogFilename(catalogId);
  if (file.empty()) co_return nullptr;
  std::string from = fmt::format("{}/{}/{}", configuration.remoteLoadPath, phone->facts.platform, file);
  co_return co_await DownloadAndLoadCatalog(std::move(from), CatalogPersistenceFolder() / file);
}

Task<RemoteContentService::Catalog> RemoteContentService::DownloadAndLoadCatalog(std::string from,
                                                                                 fs::path to) {
  DownloadFileCommandAsync download(*http, from);
  try {
    co_await download.Execute();
  } catch (const NetworkError& error) {
    LogWarning(error.what());
    co_return nullptr;
  }
  // The catalog is loaded from the text in memory, so it is usable even if the disk refused the
  // copy. The path is still needed, because id and hash are later read from it.
  KeepCatalog(to, download.Text());
  co_return co_await content->LoadCatalog(to, download.Text());
}

// A catalog that the disk does not take is fetched again at the next start.
void RemoteContentService::KeepCatalog(const fs::path& path, const std::string& text) const {
  try {
    files->Write(path, text);
    // Beside "catalog_maps_0a1b.json" this writes "catalog_maps_0a1b.hash", which contains "0a1b".
    files->Write(fs::path(path).replace_extension(".hash"), GetCatalogIdAndHash(path.string()).hash);
  } catch (const Error& error) {
    LogWarning(error.what());
  }
}

// This is more than a query: it loads the bundles one by one until the first that is missing or
// damaged. A catalog without remote bundles counts as offline.
bool RemoteContentService::IsContentOffline(const Catalog& catalog) const {
  if (!catalog) return false;
  const std::vector<AssetBundleInfo> bundles = GetRemoteBundleInfoList(catalog, configuration.remoteLoadPath);
  return std::all_of(bundles.begin(), bundles.end(),
                     [this](const AssetBundleInfo& bundle) { return IsAssetBundleCached(bundle); });
}

Task<bool> RemoteContentService::DownloadContent(Catalog catalog) {
  if (!catalog) co_return false;
  const std::vector<AssetBundleInfo> bundles = GetRemoteBundleInfoList(catalog, configuration.remoteLoadPath);
  DownloadBundleGroupCommandAsync download(*http, *bundleCache, bundles, showDownloadInfo);
  // The lambda refers to this copy, which lives in the coroutine until the download is over.
  // Listeners that join onDownloading in the meantime are not part of it.
  const auto listeners = onDownloading;
  download.onDownloading.Add(
      [&listeners](const std::string& name, std::uint64_t size, std::uint64_t downloaded) {
        listeners.Raise(name, size, downloaded);
      });
  try {
    co_await download.Execute();
  } catch (const NetworkError& error) {
    LogWarning(error.what());
    co_return false;
  }
  // Something else may have answered in the server's place, such as the login page of a hotel.
  co_return std::ranges::all_of(bundles, [this](const AssetBundleInfo& bundle) { return IsIntact(bundle); });
}

void RemoteContentService::SwapCatalogAndBundles(const Catalog& oldCatalog, const Catalog& newCatalog) {
  if (!oldCatalog || !newCatalog) return;
  content->RemoveCatalog(oldCatalog);
  // Both name and hash must agree. If the old catalog lists maps 0a1b and shop 11, and the new one
  // maps 0a1b and shop 22, only shop 11 is unloaded and maps stays in use.
  const auto isInNew = [&](const Bundle& bundle) {
    return std::any_of(newCatalog->bundles.begin(), newCatalog->bundles.end(), [&](const Bundle& other) {
      return other.name == bundle.name && other.hash == bundle.hash;
    });
  };
  for (const Bundle& bundle : oldCatalog->bundles)
    if (!isInNew(bundle)) content->UnloadBundle(bundle.name, bundle.hash);
}

// The catalog must not be null. Bundles from other locations are left out, so this class neither
// downloads nor checks them.
std::vector<AssetBundleInfo> RemoteContentService::GetRemoteBundleInfoList(const Catalog& catalog,
                                                                           std::string_view loadPathFilter) {
  std::vector<AssetBundleInfo> infos;
  for (const Bundle& bundle : catalog->bundles)
    if (bundle.location.starts_with(loadPathFilter))
      infos.push_back({bundle.location, bundle.name, bundle.hash});
  return infos;
}

fs::path RemoteContentService::GetStreamingPath() const {
  return files->PackedFolder() / "RemoteBundles" / phone->facts.platform;
}

fs::path RemoteContentService::CatalogPersistenceFolder() const { return files->DataFolder() / "catalogs"; }

// The table holds complete file names, hash included. The empty text for an unknown id makes the
// callers stop before they build a path or an address from it.
std::string RemoteContentService::GetCatalogFilename(std::string_view catalogId) const {
  if (const std::string* file = catalogs.Find(std::string(catalogId))) return *file;
  LogWarning(fmt::format("The configuration names no catalog \"{}\"", catalogId));
  return {};
}

// A copy that is damaged or can't be read counts as missing.
bool RemoteContentService::IsCatalogValid(const fs::path& path) const {
  try {
    const std::optional<std::string> text = files->Read(path);
    const CatalogIdAndHash name = GetCatalogIdAndHash(path.string());
    // The hash covers the id as well as the text, so a copy stored under another catalog's id does
    // not match. The test for a missing file must stay first, because the others read the text.
    return text && ContentHash().Add(name.id, *text).Text() == name.hash && IsJsonValid(*text);
  } catch (const Error& error) {
    LogWarning(error.what());
    return false;
  }
}

// The form of the file name is checked before the costlier load: "maps_core_0f3a.bundle" goes on
// to IsIntact, while "maps.bundle" counts as missing at once.
bool RemoteContentService::IsAssetBundleCached(const AssetBundleInfo& bundle) const {
  const std::string_view file = std::string_view(bundle.location).substr(bundle.location.rfind('/') + 1);
  return file.find('_') != std::string_view::npos && file.ends_with(".bundle") && IsIntact(bundle);
}

// Loads the bundle, which is needed next anyway, so that damage shows while it can still be fetched again.
bool RemoteContentService::IsIntact(const AssetBundleInfo& bundle) const {
  return content->LoadBundle({.name = bundle.name, .hash = bundle.hash});
}

}  // namespace Vexo::Pimlo
