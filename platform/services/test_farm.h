#pragma once

#include <filesystem>
#include <string>

#include "platform/device/phone.h"
#include "platform/services/local.h"

namespace Vexo::Platform {

// The service that starts the game on many phones, each time for one scenario, and collects the results.
class TestFarm {
 public:
  virtual ~TestFarm() = default;

  // Below 0 when the game was not started for a test.
  virtual int ScenarioNumber() const = 0;
  virtual void LogToResults(const std::string& text) = 0;
  // The farm collects the pictures that it finds here. The folder may not exist yet.
  virtual std::filesystem::path ScreenshotFolder() const = 0;
  // The farm then ends the process.
  virtual void NotifyTestIsComplete() = 0;
};

// Takes its scenario from the command line, "--scenario 2", and keeps the results of the last run in the
// device's folder test_farm/.
class LocalTestFarm final : public TestFarm {
 public:
  LocalTestFarm(LocalServices& services, Phone& phone);

  int ScenarioNumber() const override { return scenario; }
  void LogToResults(const std::string& text) override;
  std::filesystem::path ScreenshotFolder() const override {
    return services.DeviceFile("test_farm/screenshots");
  }
  void NotifyTestIsComplete() override;

  // For tests.
  const std::string& Results() const { return results; }
  bool IsComplete() const { return isComplete; }

 private:
  LocalServices& services;
  Phone& phone;
  int scenario = -1;
  std::string results;
  bool isComplete = false;
};

}  // namespace Vexo::Platform
