#pragma once

#include <filesystem>

#include "platform/async/task.h"
#include "platform/inject/injector.h"

namespace Vexo::Platform {
class Files;
class Phone;
class TestFarm;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

// Saves a picture of the screen, and waits until the device has written it.
class TestLabScreenShotter {
 public:
  static constexpr float intervalInSeconds = 0.1f, timeOutInSeconds = 5;

  void Inject(Platform::Injector& i) { i(phone, files, testFarm); }

  // The path counts from the data folder. For a test of the farm, the picture is then moved to where the farm
  // collects it. The task fails when no picture appears in time.
  Platform::Task<> TakeScreenshot(std::filesystem::path relativePath, bool isTestLabTest);

 private:
  Platform::Task<> WaitForFile(std::filesystem::path absolutePath);
  void MoveToFarm(const std::filesystem::path& file) const;

  Platform::Phone* phone = nullptr;
  Platform::Files* files = nullptr;
  Platform::TestFarm* testFarm = nullptr;
};

}  // namespace Vexo::Pimlo
