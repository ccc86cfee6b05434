#pragma once

#include <filesystem>
#include <memory>

#include "app/content/downloads.h"

namespace Vexo::Platform {
struct Catalog;
}

namespace Vexo::Pimlo {

class RemoteContentService;

// Copies the catalogs and bundles that the application carries along to where downloads go. What is there
// already costs nothing, so this runs at every start.
class UnpackStreamingContentCommandAsync final : public ICommandAsync {
 public:
  // Of bundles only those are installed that would otherwise come from below `loadPathFilter`.
  UnpackStreamingContentCommandAsync(RemoteContentService& remoteContentService, Platform::Http& http,
                                     Platform::BundleCache& bundleCache, std::filesystem::path streamingPath,
                                     std::filesystem::path catalogFolder, std::string loadPathFilter)
      : remoteContentService(remoteContentService),
        http(http),
        bundleCache(bundleCache),
        streamingPath(std::move(streamingPath)),
        catalogFolder(std::move(catalogFolder)),
        loadPathFilter(std::move(loadPathFilter)) {}

  Platform::Task<> Execute() override;

 private:
  using CatalogPointer = std::shared_ptr<const Platform::Catalog>;

  Platform::Task<std::string> GetManifestJson() const;
  Platform::Task<CatalogPointer> UnpackCatalog(std::string name) const;
  Platform::Task<> UnpackBundles(std::vector<std::string> names, CatalogPointer catalog) const;

  RemoteContentService& remoteContentService;
  Platform::Http& http;
  Platform::BundleCache& bundleCache;
  const std::filesystem::path streamingPath, catalogFolder;
  const std::string loadPathFilter;
};

}  // namespace Vexo::Pimlo
