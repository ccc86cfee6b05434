#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "platform/async/task.h"
#include "platform/base/event.h"

namespace Vexo::Platform {
class BundleCache;
class Http;
class Request;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

// Work that is made and awaited on the spot. Other than the commands of app/core it leaves no line in the
// log.
class ICommandAsync {
 public:
  virtual ~ICommandAsync() = default;
  virtual Platform::Task<> Execute() = 0;
};

// Brings content onto the device. Fails with a network error.
class IDownloadCommandAsync : public ICommandAsync {
 public:
  // What is being fetched, how large all of it is, and how much of it is here; in bytes, ten times a second.
  Platform::Event<const std::string&, std::uint64_t, std::uint64_t> onDownloading;
  // What remains to be fetched.
  virtual Platform::Task<std::uint64_t> GetDownloadSizeAsync() = 0;
};

// One file, from a web address or an absolute path. It is given up when nothing comes for ten seconds.
class DownloadFileCommandAsync : public IDownloadCommandAsync {
 public:
  // To memory, or to a file.
  DownloadFileCommandAsync(Platform::Http& http, std::string url, std::string savePath = {})
      : http(http), url(std::move(url)), savePath(std::move(savePath)) {}

  Platform::Task<std::uint64_t> GetDownloadSizeAsync() override;
  Platform::Task<> Execute() override;
  // Empty when it went to a file.
  const std::string& Text() const { return text; }

 protected:
  virtual Platform::Request Send() const;

  Platform::Http& http;
  const std::string url;

 private:
  const std::string savePath;
  std::string text;
};

// A bundle of content, as a catalog lists it. Its name and hash tell whether it is on the device.
struct AssetBundleInfo {
  std::string location;
  std::string name;
  std::string hash;
};

// One bundle, into the cache. Costs nothing when it is there.
class DownloadBundleCommandAsync final : public DownloadFileCommandAsync {
 public:
  DownloadBundleCommandAsync(Platform::Http& http, Platform::BundleCache& bundleCache, AssetBundleInfo info)
      : DownloadFileCommandAsync(http, info.location),
        bundleCache(bundleCache),
        assetBundleInfo(std::move(info)) {}

  Platform::Task<std::uint64_t> GetDownloadSizeAsync() override;

 protected:
  Platform::Request Send() const override;

 private:
  Platform::BundleCache& bundleCache;
  const AssetBundleInfo assetBundleInfo;
};

// Several bundles, one after the other, and their progress as if they were one file.
class DownloadBundleGroupCommandAsync final : public IDownloadCommandAsync {
 public:
  // With `showDownloadInfo` the progress tells of each bundle what it is, for whoever tests a build.
  DownloadBundleGroupCommandAsync(Platform::Http& http, Platform::BundleCache& bundleCache,
                                  std::vector<AssetBundleInfo> bundles, bool showDownloadInfo)
      : http(http),
        bundleCache(bundleCache),
        bundles(std::move(bundles)),
        showDownloadInfo(showDownloadInfo) {}

  Platform::Task<std::uint64_t> GetDownloadSizeAsync() override;
  Platform::Task<> Execute() override;

 private:
  void OnCatalogDownloading(const std::string& url, std::uint64_t downloadedBytes);

  Platform::Http& http;
  Platform::BundleCache& bundleCache;
  const std::vector<AssetBundleInfo> bundles;
  const bool showDownloadInfo;

  std::string previousBundleName;
  std::uint64_t previousDownloadedBytes = 0;  // of that bundle
  std::uint64_t overallDownloadedBytes = 0;   // of those before it
  std::uint64_t catalogSize = 0;
};

}  // namespace Vexo::Pimlo
