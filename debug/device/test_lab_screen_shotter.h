#pragma once

#include <filesystem>

#include "platform/async/task.h"
#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"

namespace Vexo::Pimlo {

// Saves a picture of the screen, and waits until the device has written it.
class TestLabScreenShotter {
 public:
  static constexpr float intervalInSeconds = 0.1f, timeOutInSeconds = 5;

  void Inject(Injector& i) { i(phone, files, testFarm); }

  // The path counts from the data folder. For a test of the farm, the picture is then moved to where the farm
  // collects it. The task fails when no picture appears in time.
  Task<> TakeScreenshot(std::filesystem::path relativePath, bool isTestLabTest);

 private:
  Task<> WaitForFile(std::filesystem::path absolutePath);
  void MoveToFarm(const std::filesystem::path& file) const;

  Phone* phone = nullptr;
  Files* files = nullptr;
  TestFarm* testFarm = nullptr;
};

}  // namespace Vexo::Pimlo
