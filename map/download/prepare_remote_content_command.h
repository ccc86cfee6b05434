#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "app/content/remote_content_service.h"
#include "app/core/command.h"

namespace Vexo::Pimlo {

class AppInfo;
class IConfigService;
class IEventSystemService;
class LocalizationService;
class SceneControllerService;
class TimeService;
class TrackingService;
class TransitionScreenController;

// PrepareRemoteContentCommandAsync downloads what a location needs and the device lacks: the texts, the cards
// and the location's own catalog, each in the configured version. If it shows the downloading screen, the
// caller must remove that.
//
// When the location's own catalog cannot be had, the player is told and may try again. The result is false
// when the player gives up instead, which is offered only with a fallback map.
class PrepareRemoteContentCommandAsync final : public ResultCommandAsync<bool> {
 public:
  void Inject(Injector& i) override;
  PrepareRemoteContentCommandAsync& Init(std::string newMapId, bool newHasFallbackMap);

 private:
  using Catalog = RemoteContentService::Catalog;

  Task<bool> ExecuteInternal() override;
  Task<bool> AskToRetry();
  Task<bool> TryPrepareRemoteContent();
  Task<bool> DownloadContentIfAvailable(std::string catalogId);
  // `outdated` is null when no version of the catalog is loaded.
  Task<bool> LoadConfiguredCatalog(std::string catalogId, Catalog outdated);
  Task<bool> DownloadContent(Catalog catalog);
  Task<bool> DownloadCatalogAndContent(std::string catalogId, Catalog outdated);
  Task<bool> DownloadBundles(Catalog catalog);
  void KeepOne(const Catalog& outdated, const Catalog& fresh, bool isFreshReady);
  Task<bool> ShowAndAwaitDownloadingScreen(std::function<Task<bool>()> downloadTask, std::string infoText);

  AppInfo* appInfo = nullptr;
  IConfigService* configService = nullptr;
  RemoteContentService* remoteContentService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  TransitionScreenController* transitionScreenController = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  LocalizationService* localizationService = nullptr;
  TimeService* timeService = nullptr;
  TrackingService* trackingService = nullptr;
  Content* content = nullptr;

  std::string mapId;
  bool hasFallbackMap = false;
  std::uint64_t size = 0;  // the bytes of the current catalog's download; 0 until some have arrived
};

}  // namespace Vexo::Pimlo
