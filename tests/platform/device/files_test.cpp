#include "platform/device/files.h"

#include <gtest/gtest.h>

#include "platform/base/error.h"
#include "platform/device/temporary_folder.h"

namespace Vexo {

namespace fs = std::filesystem;

class DeviceFiles : public testing::Test {
 protected:
  TemporaryFolder folder;
};

TEST_F(DeviceFiles, ReachOnlyTheApplicationsFolders) {
  WriteFile(folder / "packed/a.txt", "packed");
  WriteFile(folder / "outside.txt", "outside");
  const Files files(folder / "data/", folder / "packed");

  files.Write("levels/1.txt", "one");
  files.Move("levels/1.txt", files.DataFolder() / "kept/one.txt");
  EXPECT_FALSE(files.Exists("levels/1.txt"));
  EXPECT_EQ(files.Read("kept/one.txt"), "one");
  EXPECT_EQ(files.Read(files.PackedFolder() / "a.txt"), "packed");
  EXPECT_EQ(files.Read("absent.txt"), std::nullopt);

  for (const char* path : {"../outside.txt", "kept/../../outside.txt", "/etc/hostname"}) {
    EXPECT_THROW(files.Read(path), Error) << path;
    EXPECT_THROW(files.Write(path, ""), Error) << path;
    EXPECT_THROW(files.Delete(path), Error) << path;
  }
  EXPECT_THROW(files.Write(files.PackedFolder() / "a.txt", ""), Error);

  files.Delete("");
  files.Delete(".");
  EXPECT_TRUE(files.Exists("kept/one.txt"));
  files.Delete("kept");
  EXPECT_FALSE(files.Exists("kept"));
}

TEST_F(DeviceFiles, ThatCannotBeLookedAtAreLikeMissingOnes) {
  fs::create_directory_symlink("bundles", folder / "bundles");  // Not even root can follow a link to itself.
  EXPECT_FALSE(Files(folder.Path(), folder / "packed").Exists("bundles/a.bundle"));
}

}  // namespace Vexo
