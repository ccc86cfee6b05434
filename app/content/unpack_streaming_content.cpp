/*
 * Installs the packed catalogs and bundles through the same download commands that fetch remote
 * ones, with local paths as their source. The manifest names both: each catalog is loaded first,
 * because its bundle list supplies the name and hash under which a packed bundle is stored. Failed
 * bundle copies are logged and passed over.
 */
#include "app/content/unpack_streaming_content.h"

#include <algorithm>

#include "app/content/remote_content_service.h"
#include "platform/base/error.h"
#include "platform/base/log.h"
#include "platform/content/packing.h"
#include "platform/record/record.h"

namespace Vexo::Pimlo {

Task<> UnpackStreamingContentCommandAsync::Execute() {
  const std::string text = co_await GetManifestJson();
  if (text.empty()) co_return;
  const auto manifest = ReadJson<StreamingBundlesManifest>(text, "bundles_manifest.json");
  for (const std::string& name : manifest.catalogs) {
    const CatalogPointer catalog = co_await UnpackCatalog(name);
    if (catalog) co_await UnpackBundles(manifest.bundles, catalog);
  }
}

Task<std::string> UnpackStreamingContentCommandAsync::GetManifestJson() const {
  DownloadFileCommandAsync download(http, streamingPath / "bundles_manifest.json");
  try {
    co_await download.Execute();
  } catch (const Error& error) {
    LogWarning(std::string("The application carries no bundles along: ") + error.what());
  }
  // After a failure the text is still empty, since a download sets it only at its end, and Execute
  // then stops without an error.
  co_return download.Text();
}

Task<UnpackStreamingContentCommandAsync::CatalogPointer> UnpackStreamingContentCommandAsync::UnpackCatalog(
    std::string name) const {
  CatalogPointer loaded = remoteContentService.FindLoadedCatalog(GetCatalogIdAndHash(name).id);
  // A loaded catalog is kept even if the packed one has another hash.
  if (loaded) co_return loaded;
  co_return co_await remoteContentService.DownloadAndLoadCatalog(streamingPath / name, catalogFolder / name);
}

Task<> UnpackStreamingContentCommandAsync::UnpackBundles(std::vector<std::string> names,
                                                         CatalogPointer catalog) const {
  std::vector<AssetBundleInfo> bundles =
      RemoteContentService::GetRemoteBundleInfoList(catalog, loadPathFilter);
  for (const std::string& name : names) {
    const auto bundle = std::find_if(bundles.begin(), bundles.end(), [&](const AssetBundleInfo& each) {
      return each.location.find(name) != std::string::npos;
    });
    // The manifest has one list of bundles for all catalogs, so a name that this catalog does not
    // list is skipped.
    if (bundle == bundles.end()) continue;
    // Only the source changes. Name and hash stay as the catalog gives them, so the cache later
    // finds the bundle as if it came from the server.
    bundle->location = streamingPath / name;
    DownloadBundleCommandAsync download(http, bundleCache, *bundle);
    try {
      co_await download.Execute();
    } catch (const NetworkError& error) {
      LogWarning(error.what());
    }
  }
}

}  // namespace Vexo::Pimlo
