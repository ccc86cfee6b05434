#pragma once

#include <filesystem>
#include <string>

#include "platform/device/phone.h"
#include "platform/services/local.h"

namespace Vexo {

// The service that starts the game on many phones, each time for one scenario, and collects the results.
class TestFarm {
 public:
  virtual ~TestFarm() = default;

  // The number is negative when the game was not started for a test.
  virtual int ScenarioNumber() const = 0;
  virtual void LogToResults(const std::string& text) = 0;
  // The farm collects the pictures that it finds here. The folder may not exist yet.
  virtual std::filesystem::path ScreenshotFolder() const = 0;
  // Reports the verdict. The farm then ends the process.
  virtual void NotifyHarnessTestIsComplete(bool hasPassed) = 0;
};

// Takes its scenario from the command line ("--scenario 2"), and keeps the results of the last run in
// results.txt. The code that drives the frames must stop when the test is complete.
class LocalTestFarm final : public TestFarm {
 public:
  LocalTestFarm(LocalServices& services, const PhoneFacts& facts);

  int ScenarioNumber() const override { return scenario; }
  void LogToResults(const std::string& text) override;
  std::filesystem::path ScreenshotFolder() const override { return services.TestFile("screenshots"); }
  void NotifyHarnessTestIsComplete(bool hasPassed) override;

  const std::string& Results() const { return results; }
  bool IsComplete() const { return verdict.has_value(); }
  bool HasPassed() const { return verdict.value_or(false); }

 private:
  LocalServices& services;
  int scenario = -1;
  std::string results;
  std::optional<bool> verdict;
};

}  // namespace Vexo
