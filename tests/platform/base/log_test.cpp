#include "platform/base/log.h"

#include <gtest/gtest.h>

#include "platform/base/error.h"

namespace Vexo {

TEST(Log, ListenersMayLogAndRemoveThemselves) {
  SetLogToConsole(false);
  std::vector<std::string> lines;
  std::uint64_t id = 0;
  id = AddLogListener([&](const LogLine& line) {
    lines.push_back(line.condition);
    if (line.kind != LogKind::Exception) return;
    RemoveLogListener(id);
    LogWarning("nobody hears this");
  });
  LogInfo("begin");
  try {
    try {
      throw NotFound("no file \"a\"");
    } catch (const Error&) {
      throw Error("can't open the level", std::current_exception());
    }
  } catch (const Error&) {
    LogException(std::current_exception());
  }
  EXPECT_EQ(lines, (std::vector<std::string>{"begin", "Error: can't open the level"}));
  SetLogToConsole(true);
}

TEST(Error, DescribesInnerErrors) {
  const Error error("outer", std::make_exception_ptr(NotFound("inner")));
  EXPECT_EQ(DescribeError(error).stack, "caused by NotFound: inner");
}

}  // namespace Vexo
