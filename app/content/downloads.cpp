/*
 * Fetches files and bundles and reports the bytes as they arrive.
 * DownloadFileCommandAsync::Execute holds the whole sequence of asking for the size, sending and
 * waiting, while the bundle command replaces only the size query and the request, so that its data
 * goes to the bundle cache. The group command runs one bundle command after the other and adds up
 * their byte counts, so that its listeners see one growing number against one total.
 */
#include "app/content/downloads.h"

#include <fmt/format.h>

#include "platform/async/run.h"
#include "platform/base/error.h"
#include "platform/base/log.h"
#include "platform/content/bundles.h"
#include "platform/device/http.h"

namespace Vexo::Pimlo {

// Both times are in seconds.
static constexpr double downloadTimeout = 10;
static constexpr float downloadProgressRefresh = 0.1f;

// A local path is not asked for its size and reports 0, so a total of 0 does not mean an empty
// file.
Task<std::uint64_t> DownloadFileCommandAsync::GetDownloadSizeAsync() {
  if (!url.starts_with("http")) co_return 0;
  const Request request = http.Head(url, downloadTimeout);
  co_await request;
  if (request.HasFailed()) throw NetworkError("'" + url + "' doesn't tell its size: " + request.ErrorText());
  co_return request.Length();
}

Task<> DownloadFileCommandAsync::Execute() {
  LogInfo("Downloading '" + url + "'...");
  const std::uint64_t size = co_await GetDownloadSizeAsync();
  const Request request = Send();
  // The silence is measured in the run's time, so that a stay in the background does not count as a timeout.
  double lastNews = Run::Current().Time();
  std::uint64_t received = 0;
  while (!request.IsDone()) {
    co_await WhenAny(request.Wait(), Seconds(downloadProgressRefresh));
    onDownloading.Raise(url, size, request.ReceivedBytes());
    // Each change of the byte count restarts the limit: data at second 9 moves it from second 10
    // to 19. A slow download may thus take far longer than ten seconds.
    if (received != request.ReceivedBytes()) {
      received = request.ReceivedBytes();
      lastNews = Run::Current().Time();
    } else if (Run::Current().Time() - lastNews >= downloadTimeout) {
      // The loop goes on until the aborted request is done, and its failure is then thrown below.
      request.Abort();
    }
  }
  if (request.HasFailed())
    throw NetworkError(fmt::format("'{}' returned error: {} (responseCode = {})", url, request.ErrorText(),
                                   request.Status()));
  LogInfo(fmt::format("Successful downloaded {} bytes", request.ReceivedBytes()));
  text = request.Body();
}

Request DownloadFileCommandAsync::Send() const { return http.Get(url); }

Task<std::uint64_t> DownloadBundleCommandAsync::GetDownloadSizeAsync() {
  if (bundleCache.Has(assetBundleInfo.name, assetBundleInfo.hash)) co_return 0;
  co_return co_await DownloadFileCommandAsync::GetDownloadSizeAsync();
}

Request DownloadBundleCommandAsync::Send() const {
  return bundleCache.Store(url, assetBundleInfo.name, assetBundleInfo.hash);
}

Task<std::uint64_t> DownloadBundleGroupCommandAsync::GetDownloadSizeAsync() {
  std::uint64_t size = 0;
  for (const AssetBundleInfo& bundle : bundles) {
    DownloadBundleCommandAsync download(http, bundleCache, bundle);
    size += co_await download.GetDownloadSizeAsync();
  }
  co_return size;
}

Task<> DownloadBundleGroupCommandAsync::Execute() {
  previousDownloadedBytes = overallDownloadedBytes = 0;
  // This has to come before the loop, because a bundle in the cache counts as 0 and the total
  // would shrink with each arrival.
  catalogSize = co_await GetDownloadSizeAsync();
  for (const AssetBundleInfo& bundle : bundles) {
    DownloadBundleCommandAsync download(http, bundleCache, bundle);
    download.onDownloading.Add([this](const std::string& url, std::uint64_t, std::uint64_t downloadedBytes) {
      OnCatalogDownloading(url, downloadedBytes);
    });
    // An error here ends the loop, and the remaining bundles are not fetched.
    co_await download.Execute();
  }
}

// "https://host/Android/maps_core_0f3a.bundle" → "maps_core_0f3a".
static std::string_view FileNameOf(std::string_view url) {
  const std::string_view name = url.substr(url.rfind('/') + 1);
  return name.substr(0, name.rfind('.'));
}

// For the address above, the bundle's name is "maps_core" and its hash "0f3a". An address of
// another form gives an empty text.
static std::string GetBundleInfo(std::string_view url) {
  const std::string_view name = FileNameOf(url);
  const std::size_t slash = url.rfind('/'), middle = name.rfind('_');
  if (slash == std::string_view::npos || middle == std::string_view::npos || !url.ends_with(".bundle"))
    return {};
  return fmt::format("<u>Address:</u>\n{}\n<u>Bundle name:</u>\n{}\n<u>Bundle hash:</u>\n{}\n",
                     url.substr(0, slash), name.substr(0, middle), name.substr(middle + 1));
}

void DownloadBundleGroupCommandAsync::OnCatalogDownloading(const std::string& url,
                                                           std::uint64_t downloadedBytes) {
  const std::string name = showDownloadInfo ? GetBundleInfo(url) : std::string(FileNameOf(url));
  if (name != previousBundleName) {
    // A new name means that the bundle before it is over. After 100 bytes of the first bundle, 50
    // bytes of the second are reported as 100 + 50 = 150.
    if (!previousBundleName.empty()) overallDownloadedBytes += previousDownloadedBytes;
    previousBundleName = name;
  }
  onDownloading.Raise(name, catalogSize, downloadedBytes + overallDownloadedBytes);
  LogInfo(name);
  previousDownloadedBytes = downloadedBytes;
}

}  // namespace Vexo::Pimlo
