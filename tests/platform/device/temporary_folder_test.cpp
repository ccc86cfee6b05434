#include "platform/device/temporary_folder.h"

#include <gtest/gtest.h>

#include <chrono>

namespace Vexo {
namespace {

namespace fs = std::filesystem;

TEST(TemporaryFolder, OnlyThoseOfEndedProcessesAreSweptAway) {
  const TemporaryFolder inUse;
  const fs::path locked = inUse.Path().parent_path();
  const fs::path abandoned = locked.string() + "-abandoned", young = locked.string() + "-young";
  const fs::path results = MakeTemporaryFolder();
  for (const fs::path& folder : {locked, abandoned, young, results}) {
    WriteFile(folder / "file", "text");
    if (folder != young)
      fs::last_write_time(folder, fs::file_time_type::clock::now() - std::chrono::hours(1));
  }

  TemporaryFolder::DeleteAbandoned();
  EXPECT_FALSE(fs::exists(abandoned));
  EXPECT_TRUE(fs::exists(inUse.Path()));
  EXPECT_GT(fs::remove_all(young), 0u);
  EXPECT_GT(fs::remove_all(results), 0u);
}

}  // namespace
}  // namespace Vexo
