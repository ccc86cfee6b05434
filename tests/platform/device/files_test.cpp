#include "platform/device/files.h"

#include <gtest/gtest.h>

#include "platform/base/error.h"
#include "platform/device/preferences.h"
#include "tests/support/temporary_folder.h"

namespace Vexo::Platform {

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

TEST_F(DeviceFiles, PreferencesOutliveTheProcess) {
  const std::string large(3'000'000, 'x');
  {
    Preferences preferences(folder.Path());
    preferences.Set("GameState", large);
    preferences.Set("a/../b %41", "odd key");
    preferences.Set("gone", "x");
    preferences.WriteChanges();
    preferences.Erase("gone");
    preferences.Set("lost", "set in a frame that never ended");
  }
  Preferences preferences(folder.Path());
  EXPECT_EQ(preferences.Get("GameState"), large);
  EXPECT_EQ(preferences.Get("a/../b %41"), "odd key");
  EXPECT_TRUE(preferences.Has("gone"));
  EXPECT_FALSE(preferences.Has("lost"));

  preferences.EraseAll();
  preferences.Set("new", "");
  preferences.Flush();
  Preferences next(folder.Path());
  EXPECT_FALSE(next.Has("GameState"));
  EXPECT_TRUE(next.Has("new"));
  EXPECT_EQ(next.Get("new"), "");
}

TEST_F(DeviceFiles, ADamagedPreferenceCostsNoOther) {
  WriteFile(folder / "Good.txt", "good");
  WriteFile(folder / "Torn.txt", std::string("half") + std::string(100, '\0'));
  fs::create_directories(folder / "Folder.txt");
  Preferences preferences(folder.Path());
  EXPECT_EQ(preferences.Get("Good"), "good");
  EXPECT_FALSE(preferences.Has("Torn"));
  EXPECT_FALSE(preferences.Has("Folder"));
  EXPECT_TRUE(fs::exists(folder / "Torn.txt.broken"));
}

TEST_F(DeviceFiles, WhatCannotBeWrittenIsTriedAgain) {
  Preferences preferences(folder.Path());
  fs::create_directories(folder / "State.txt/in the way");
  preferences.Set("State", "1");
  preferences.Set("Other", "2");
  preferences.WriteChanges();
  EXPECT_EQ(preferences.Get("State"), "1");
  EXPECT_EQ(ReadFile(folder / "Other.txt"), "2");

  fs::remove_all(folder / "State.txt");
  preferences.Flush();
  EXPECT_EQ(ReadFile(folder / "State.txt"), "1");
}

}  // namespace Vexo::Platform
