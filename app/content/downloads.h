#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "platform/async/task.h"
#include "platform/base/event.h"
#include "platform/content/forward.h"
#include "platform/device/forward.h"

namespace Vexo::Pimlo {

// The commands that download a file, a bundle or several bundles, and report their progress.
// IDownloadCommandAsync is their common interface.

// An asynchronous job that is created and awaited on the spot. Unlike the commands of app/core, it writes no
// line to the log.
class ICommandAsync {
 public:
  virtual ~ICommandAsync() = default;
  virtual Task<> Execute() = 0;
};

// Downloads content onto the device. A failure is thrown as a network error.
class IDownloadCommandAsync : public ICommandAsync {
 public:
  // Is raised ten times a second with the name of the download, its total bytes and the bytes received so
  // far.
  Event<const std::string&, std::uint64_t, std::uint64_t> onDownloading;
  // Gives the number of bytes that remain to be fetched.
  virtual Task<std::uint64_t> GetDownloadSizeAsync() = 0;
};

// Downloads one file into memory, from a web address or an absolute path. It gives up when nothing arrives
// for ten seconds.
class DownloadFileCommandAsync : public IDownloadCommandAsync {
 public:
  DownloadFileCommandAsync(Http& http, std::string url) : http(http), url(std::move(url)) {}

  Task<std::uint64_t> GetDownloadSizeAsync() override;
  Task<> Execute() override;
  const std::string& Text() const { return text; }

 protected:
  virtual Request Send() const;

  Http& http;
  const std::string url;

 private:
  std::string text;
};

// A bundle of content, as a catalog lists it. Its name and hash tell whether it is on the device.
struct AssetBundleInfo {
  std::string location;
  std::string name;
  std::string hash;
};

// Downloads one bundle into the cache, unless it is already there.
class DownloadBundleCommandAsync final : public DownloadFileCommandAsync {
 public:
  DownloadBundleCommandAsync(Http& http, BundleCache& bundleCache, AssetBundleInfo info)
      : DownloadFileCommandAsync(http, info.location),
        bundleCache(bundleCache),
        assetBundleInfo(std::move(info)) {}

  Task<std::uint64_t> GetDownloadSizeAsync() override;

 protected:
  Request Send() const override;

 private:
  BundleCache& bundleCache;
  const AssetBundleInfo assetBundleInfo;
};

// Downloads several bundles one after the other, and reports their progress as if they were one file.
class DownloadBundleGroupCommandAsync final : public IDownloadCommandAsync {
 public:
  // With `showDownloadInfo` the progress describes each bundle, which helps people who test a build.
  DownloadBundleGroupCommandAsync(Http& http, BundleCache& bundleCache, std::vector<AssetBundleInfo> bundles,
                                  bool showDownloadInfo)
      : http(http),
        bundleCache(bundleCache),
        bundles(std::move(bundles)),
        showDownloadInfo(showDownloadInfo) {}

  Task<std::uint64_t> GetDownloadSizeAsync() override;
  Task<> Execute() override;

 private:
  void OnCatalogDownloading(const std::string& url, std::uint64_t downloadedBytes);

  Http& http;
  BundleCache& bundleCache;
  const std::vector<AssetBundleInfo> bundles;
  const bool showDownloadInfo;

  std::string previousBundleName;
  std::uint64_t previousDownloadedBytes = 0;  // of that bundle
  std::uint64_t overallDownloadedBytes = 0;   // of those before it
  std::uint64_t catalogSize = 0;
};

}  // namespace Vexo::Pimlo
