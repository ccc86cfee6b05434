/*
 * Brings catalogs and their bundles onto the device, one catalog after another, and repeats the
 * whole attempt for as long as the player agrees. For each catalog, DownloadContentIfAvailable
 * chooses between completing the loaded version and fetching the configured one. Both ways end in
 * DownloadBundles, run by the downloading screen, unless the content is already offline. The
 * member `size` links the download events to the tracking at the end of each catalog, so catalogs
 * must be prepared one at a time.
 */
#include "map/download/prepare_remote_content_command.h"

#include <algorithm>

#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "app/core/time_service.h"
#include "app/scene/event_system_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "app/tracking/download_tracking.h"
#include "map/download/download_screens.h"
#include "ui/popups/popup_message_scene_controller.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

void PrepareRemoteContentCommandAsync::Inject(Injector& i) {
  i(appInfo, configService, remoteContentService, sceneControllerService, transitionScreenController,
    eventSystemService, localizationService, timeService, trackingService, content);
}

// Must be called before the command is executed, since an empty id names no location.
PrepareRemoteContentCommandAsync& PrepareRemoteContentCommandAsync::Init(std::string newMapId,
                                                                         bool newHasFallbackMap) {
  mapId = std::move(newMapId);
  hasFallbackMap = newHasFallbackMap;
  return *this;
}

Task<bool> PrepareRemoteContentCommandAsync::ExecuteInternal() {
  if (!appInfo->Instance().isOtaEnabled) co_return true;  // Such a build has everything.
  // Each round goes through all the catalogs again. Those that were completed in an earlier round
  // are found offline and cost no second download.
  while (true) {
    const bool isReady = co_await TryPrepareRemoteContent();
    if (isReady) co_return true;
    const bool retries = co_await AskToRetry();
    if (!retries) co_return false;
  }
}

Task<bool> PrepareRemoteContentCommandAsync::AskToRetry() {
  auto* popup = co_await sceneControllerService->OpenAsync<PopupMessageSceneController>();
  constexpr std::string_view title = LocaKeys::PopupMessage_Title_Notice,
                             body = LocaKeys::PopupMessage_Body_Offline;
  // Without a fallback there is nowhere to return to, so the popup has a single way out and the
  // answer is always to retry. ExecuteInternal then cannot return false.
  if (!hasFallbackMap) {
    co_await popup->ShowAndAwait(title, body);
    co_return true;
  }
  const PopupResult answer =
      co_await popup->ShowAndAwait(title, body, LocaKeys::General_Button_Ok, LocaKeys::General_Button_Back);
  co_return answer == PopupResult::Confirmed;
}

// Only the location's own catalog decides. The game goes on with the texts and cards that it has.
Task<bool> PrepareRemoteContentCommandAsync::TryPrepareRemoteContent() {
  // The block lasts for one attempt and ends when this coroutine returns. AskToRetry runs after
  // that, so its popup can be tapped.
  const OnLeave blocked = eventSystemService->BlockInput();
  const bool hasTexts = co_await DownloadContentIfAvailable("Localization");
  // The language stays the same but is selected again once its catalog is ready, before the later
  // downloads ask the service for their texts.
  if (hasTexts) co_await localizationService->SelectLanguage(localizationService->CurrentLanguage(), true);
  co_await DownloadContentIfAvailable("global_collectibles");
  const MapConfig* map = configService->TryGetMapConfig(mapId);
  // A location that the configuration does not know has no album to look for, but its own catalog
  // is still tried below.
  if (map) co_await DownloadContentIfAvailable(map->albumId + "_collectibles");
  co_return co_await DownloadContentIfAvailable(mapId);
}

Task<bool> PrepareRemoteContentCommandAsync::DownloadContentIfAvailable(std::string catalogId) {
  // No download could bring what the configuration doesn't name, so the application's own copy must do.
  if (!remoteContentService->IsCatalogConfigured(catalogId)) co_return content->Exists(catalogId);

  const DateTime start = timeService->UtcNow();
  // Cleared for each catalog, so that the tracking below cannot report the bytes of the previous
  // one.
  size = 0;
  const Catalog loaded = remoteContentService->FindLoadedCatalog(catalogId);
  // Only a loaded catalog of the configured version is current. It still goes through
  // DownloadContent, because its bundles may be missing. In the other case `loaded` is either null
  // or the outdated version to be replaced.
  const bool isCurrent = loaded && !remoteContentService->IsLoadedCatalogOutdated(loaded);
  const Task<bool> preparation =
      isCurrent ? DownloadContent(loaded) : LoadConfiguredCatalog(catalogId, loaded);
  const bool isReady = co_await preparation;
  const auto seconds = static_cast<float>((timeService->UtcNow() - start).TotalSeconds());
  // A size of 0 means that no download event came, so nothing is tracked for content that was
  // already here. A failed download is tracked too if it had begun to report. The seconds also
  // include loading the catalog and opening the screen.
  if (size > 0) trackingService->Send<DownloadRemoteContentTrackingCommand>(seconds, catalogId, size);
  co_return isReady;
}

// If the file on the device is not a valid catalog, it is downloaded again. Otherwise it would never be
// replaced.
Task<bool> PrepareRemoteContentCommandAsync::LoadConfiguredCatalog(std::string catalogId, Catalog outdated) {
  const std::filesystem::path path = remoteContentService->FindCatalogOfflinePath(catalogId);
  Catalog fresh;
  // `fresh` stays null both when there is no file and when the file cannot be loaded. Either case
  // leads to the download below.
  if (!path.empty()) fresh = co_await content->LoadCatalog(path);
  if (fresh) {
    const bool isReady = co_await DownloadContent(fresh);
    KeepOne(outdated, fresh, isReady);
    co_return isReady;
  }
  // The lambda copies the id and the catalog, because the screen calls it only after a frame has
  // passed.
  const std::function<Task<bool>()> download = [=, this] {
    return DownloadCatalogAndContent(catalogId, outdated);
  };
  const std::string info = localizationService->GetText(LocaKeys::Download_Reading, {{"catalog", catalogId}});
  co_return co_await ShowAndAwaitDownloadingScreen(download, info);
}

Task<bool> PrepareRemoteContentCommandAsync::DownloadContent(Catalog catalog) {
  // Returning here keeps the downloading screen from opening when there is nothing to fetch.
  if (remoteContentService->IsContentOffline(catalog)) co_return true;
  const std::function<Task<bool>()> download = [=, this] { return DownloadBundles(catalog); };
  co_return co_await ShowAndAwaitDownloadingScreen(
      download, localizationService->GetText(LocaKeys::Download_Preparing));
}

Task<bool> PrepareRemoteContentCommandAsync::DownloadCatalogAndContent(std::string catalogId,
                                                                       Catalog outdated) {
  const Catalog fresh = co_await remoteContentService->DownloadAndLoadCatalog(catalogId);
  // Calls DownloadBundles and not DownloadContent, because this already runs inside the
  // downloading screen and the other would open it again.
  const bool isReady = co_await DownloadBundles(fresh);
  KeepOne(outdated, fresh, isReady);
  co_return isReady;
}

Task<bool> PrepareRemoteContentCommandAsync::DownloadBundles(Catalog catalog) {
  // The transition would cover the downloading screen, so it is taken away before the bundles are
  // fetched.
  co_await transitionScreenController->Hide();
  co_return co_await remoteContentService->DownloadContent(catalog);
}

// The fresh catalog takes the place of the outdated one only when its bundles are here.
void PrepareRemoteContentCommandAsync::KeepOne(const Catalog& outdated, const Catalog& fresh,
                                               bool isFreshReady) {
  // The second argument is the catalog that stays. After a failure the order is reversed: the
  // fresh catalog goes and the outdated one remains in use.
  if (isFreshReady)
    remoteContentService->SwapCatalogAndBundles(outdated, fresh);
  else
    remoteContentService->SwapCatalogAndBundles(fresh, outdated);
}

Task<bool> PrepareRemoteContentCommandAsync::ShowAndAwaitDownloadingScreen(
    std::function<Task<bool>()> downloadTask, std::string infoText) {
  auto* screen = co_await sceneControllerService->OpenAsync<DownloadingScreenSceneController>();
  // The subscription must exist before ShowAndAwait starts the download, and must last until it
  // ends. Awaiting the result here, instead of returning the task, keeps `listening` alive for
  // that time. Afterwards the handler, which holds `this` and the screen, is removed.
  Lifetime listening;
  remoteContentService->onDownloading.Add(
      listening,
      [this, screen](const std::string& filename, std::uint64_t total, std::uint64_t downloadedBytes) {
        // Stored even when the screen is not active, since the tracking depends on it. The latest
        // total reported replaces the one before.
        size = total;
        if (screen->IsSceneRootActive()) screen->UpdateDownloadingInfo(filename, total, downloadedBytes);
      });
  co_return co_await screen->ShowAndAwait(std::move(downloadTask), std::move(infoText));
}

}  // namespace Vexo::Pimlo
