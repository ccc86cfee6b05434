#pragma once

#include <filesystem>
#include <memory>

#include "app/content/downloads.h"
#include "platform/content/forward.h"

namespace Vexo::Pimlo {

class RemoteContentService;

// Copies the catalogs and bundles that ship with the application to where downloads go. It runs at every
// start, and skips what is already there.
class UnpackStreamingContentCommandAsync final : public ICommandAsync {
 public:
  // A bundle is only installed if its download address begins with `loadPathFilter`.
  UnpackStreamingContentCommandAsync(RemoteContentService& remoteContentService, Http& http,
                                     BundleCache& bundleCache, std::filesystem::path streamingPath,
                                     std::filesystem::path catalogFolder, std::string loadPathFilter)
      : remoteContentService(remoteContentService),
        http(http),
        bundleCache(bundleCache),
        streamingPath(std::move(streamingPath)),
        catalogFolder(std::move(catalogFolder)),
        loadPathFilter(std::move(loadPathFilter)) {}

  Task<> Execute() override;

 private:
  using CatalogPointer = std::shared_ptr<const Catalog>;

  Task<std::string> GetManifestJson() const;
  Task<CatalogPointer> UnpackCatalog(std::string name) const;
  Task<> UnpackBundles(std::vector<std::string> names, CatalogPointer catalog) const;

  RemoteContentService& remoteContentService;
  Http& http;
  BundleCache& bundleCache;
  const std::filesystem::path streamingPath, catalogFolder;
  const std::string loadPathFilter;
};

}  // namespace Vexo::Pimlo
