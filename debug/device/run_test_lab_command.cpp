#include "debug/device/run_test_lab_command.h"

#include <fmt/format.h>

#include "debug/device/screenshot_all_levels_command.h"
#include "debug/device/test_lab_service.h"
#include "platform/device/clock.h"

namespace Vexo::Pimlo {

namespace {

// Farms know a scenario by its number, so new ones are added at the end. The empty id stands for all
// locations.
constexpr std::array locationsOfScenarios{"",
                                          "000_vnq_tutorial",
                                          "001_vnq_zandrel",
                                          "002_vnq_velmora",
                                          "003_vnq_desert",
                                          "004_vnq_qasreen",
                                          "005_vnq_catacombs",
                                          "006_zdm_zandrel",
                                          "007_zdm_ostrel",
                                          "008_zdm_morvessa"};

class BootTimeTest final : public TestLabTest {
 public:
  void Inject(Injector& i) { i(clock); }

  Task<Result> Test() override {
    const std::string line = fmt::format("Time to boot: {}\n", static_cast<float>(clock->RealTime()));
    co_return Result{line};
  }

 private:
  Clock* clock = nullptr;
};

// Fails when a level has no picture, and names those levels.
class LevelDeviceTest final : public TestLabTest {
 public:
  void Inject(Injector& i) { i(container); }
  void Init(std::string id) { mapId = std::move(id); }

  Task<Result> Test() override {
    const auto screenshots = container->Create<ScreenshotAllLevelsCommand>();
    co_await screenshots->Init(mapId, true).Execute();
    Result result;
    for (const TestLevelInfo& info : screenshots->AllLevels()) {
      if (!info.exception) continue;
      result.text +=
          fmt::format("{}, {}: {}\n", info.mapId, info.fileName, DescribeError(info.exception).message);
      result.hasPassed = false;
    }
    result.text += "Test completed.";
    co_return result;
  }

 private:
  Container* container = nullptr;
  std::string mapId;
};

}  // namespace

Task<> RunTestLabCommand::ExecuteInternal() {
  if (!testLabService->IsTestingScenario()) return {};
  testLabService->RegisterTest(container->Create<BootTimeTest>());
  for (const char* mapId : locationsOfScenarios) {
    const auto test = container->Create<LevelDeviceTest>();
    test->Init(mapId);
    testLabService->RegisterTest(test);
  }
  return testLabService->RunTests();
}

}  // namespace Vexo::Pimlo
