#include "platform/services/test_farm.h"

#include "platform/base/text.h"

namespace Vexo {

LocalTestFarm::LocalTestFarm(LocalServices& services, const PhoneFacts& facts) : services(services) {
  const std::vector<std::string>& arguments = facts.arguments;
  for (std::size_t i = 0; i + 1 < arguments.size(); i++)
    if (arguments[i] == "--scenario") scenario = static_cast<int>(ParseWhole(arguments[i + 1]).value_or(-1));
}

void LocalTestFarm::LogToResults(const std::string& text) {
  results += text;
  WriteFile(services.TestFile("results.txt"), results);
}

void LocalTestFarm::NotifyHarnessTestIsComplete(bool hasPassed) {
  services.Note("TestFarm.NotifyHarnessTestIsComplete");
  verdict = hasPassed;
}

}  // namespace Vexo
