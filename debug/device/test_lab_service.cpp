#include "debug/device/test_lab_service.h"

#include <fmt/format.h>

#include "app/life/global_error_handler.h"
#include "platform/async/run.h"
#include "platform/base/log.h"
#include "platform/base/per_process.h"
#include "platform/services/test_farm.h"

namespace Vexo::Pimlo {

// The farm's scenario number is still set after a restart.
static PerProcess<bool> isComplete;

void TestLabService::Init() {
  testLabManager = container->Get<TestFarm>();
  if (!IsTestingScenario()) return;
  globalErrorHandler->AddErrorReceived([this, mainThread = Poster()](const std::string& condition) {
    mainThread.Post([this, condition] { Complete(condition, false); });
  });
}

bool TestLabService::IsTestingScenario() const {
  return testLabManager && testLabManager->ScenarioNumber() >= 0 && !*isComplete;
}

Task<> TestLabService::RunTests() {
  if (!IsInitialized() || !IsTestingScenario()) co_return;
  const int number = testLabManager->ScenarioNumber() - 1;
  if (number < 0 || number >= std::ssize(tests)) {
    const std::string message = fmt::format("Test [{}] not found!", number);
    Complete(message, false);
    co_return LogError(message);
  }
  try {
    const TestLabTest::Result result = co_await tests[number]->Test();
    Complete(result.text, result.hasPassed);
    LogInfo(result.text);
  } catch (const std::exception& error) {
    Complete(error.what(), false);
    LogException(std::current_exception());
  }
}

void TestLabService::LogToResults(const std::string& message) {
  if (IsInitialized()) testLabManager->LogToResults(message);
}

bool TestLabService::IsInitialized() const {
  if (!testLabManager)
    LogWarning(
        "TestLabService not initialized! You need to initialize the TestLabService before any other method "
        "call.");
  return testLabManager != nullptr;
}

void TestLabService::Complete(const std::string& result, bool hasPassed) {
  if (std::exchange(*isComplete, true)) return;
  LogToResults(result);
  testLabManager->NotifyHarnessTestIsComplete(hasPassed);
}

}  // namespace Vexo::Pimlo
