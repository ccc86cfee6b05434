#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/async/task.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"

namespace Vexo::Pimlo {

class GlobalErrorHandler;
class TestLabTest;

// Runs the test that a farm of devices has asked for, and tells the farm how it went. The farm's scenario 1
// is the first test that was registered. A process runs its scenario once, however often the game restarts.
class TestLabService {
 public:
  void Inject(Injector& i) { i(container, globalErrorHandler); }

  // From now on an error that ends play also ends the scenario, which would otherwise wait for ever.
  void Init();
  // True until the farm has been told that its scenario is complete.
  bool IsTestingScenario() const;

  void RegisterTest(std::shared_ptr<TestLabTest> test) { tests.push_back(std::move(test)); }
  Task<> RunTests();
  void LogToResults(const std::string& message);

 private:
  bool IsInitialized() const;
  void Complete(const std::string& result, bool hasPassed);

  Container* container = nullptr;
  GlobalErrorHandler* globalErrorHandler = nullptr;
  TestFarm* testLabManager = nullptr;  // It is null before `Init`.
  std::vector<std::shared_ptr<TestLabTest>> tests;
};

// One thing that a farm can ask for.
class TestLabTest {
 public:
  struct Result {
    std::string text;
    bool hasPassed = true;
  };

  virtual ~TestLabTest() = default;
  // An error fails the test, and its message is the result.
  virtual Task<Result> Test() = 0;
};

}  // namespace Vexo::Pimlo
