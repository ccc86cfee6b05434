#pragma once

#include <exception>
#include <string>
#include <vector>

#include "app/core/command.h"

namespace Vexo::Pimlo {

class BaseLevel;
class IConfigService;
class IEventSystemService;
class IGameStateService;
class ITutorialService;
class MapStateService;
class SceneControllerService;

// Tells whether the picture of one level could be taken.
struct TestLevelInfo {
  std::string mapId;
  const BaseLevel* baseLevel = nullptr;
  std::string fileName;
  std::exception_ptr exception;  // It is null when the picture was taken.
};

// Takes a picture of the opening board of every level, and of a challenge one for each medal. To get there it
// completes the locations in the saved game. It ends with a restart.
class ScreenshotAllLevelsCommand final : public CommandAsync {
 public:
  void Inject(Injector& i) override {
    i(container, configService, mapStateService, gameStateService, eventSystemService, sceneControllerService,
      tutorialService);
  }
  // An empty id stands for all locations. The pictures stay in the data folder unless they are for a farm.
  ScreenshotAllLevelsCommand& Init(std::string id, bool isForFarm);
  ScreenshotAllLevelsCommand& Init(bool screenshotCurrentLocation);

  // A level that fails doesn't end the run; its error is kept here.
  const std::vector<TestLevelInfo>& AllLevels() const { return allLevels; }

 private:
  Task<> ExecuteInternal() override;
  std::vector<std::string> MapIds() const;
  Task<> CaptureLocation(std::string id);
  Task<> LoadAndCaptureLevel(BaseLevel* level, std::string suffix);
  Task<> UncoverBoard();
  std::string UnusedFileName(const BaseLevel& level, const std::string& suffix) const;

  Container* container = nullptr;
  IConfigService* configService = nullptr;
  MapStateService* mapStateService = nullptr;
  IGameStateService* gameStateService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  ITutorialService* tutorialService = nullptr;

  std::string mapId;
  bool isTestLabTest = false;
  std::vector<TestLevelInfo> allLevels;
};

}  // namespace Vexo::Pimlo
