#include "platform/device/preferences.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>

#include "platform/device/files.h"
#include "platform/device/temporary_folder.h"

namespace Vexo {

namespace fs = std::filesystem;

// Lets the operating system refuse the process something, for as long as this lives.
class Limit {
 public:
  Limit(int resource, rlim_t limit) : resource(resource) {
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(resource, &before);
    const rlimit lowered{limit, before.rlim_max};
    setrlimit(resource, &lowered);
  }
  ~Limit() { setrlimit(resource, &before); }

 private:
  int resource;
  rlimit before;
};

class PreferencesFile : public testing::Test {
 protected:
  void Save(const KeyValueStore::Entries& entries) {
    Preferences preferences(file);
    for (const auto& [key, text] : entries) preferences.Set(key, text);
    preferences.Flush();
  }

  TemporaryFolder folder;
  const fs::path file = folder / "preferences.sqlite";
};

TEST_F(PreferencesFile, OutlivesTheProcess) {
  const std::string large = std::string(3'000'000, 'x') + '\0' + "y";
  {
    Preferences preferences(file);
    preferences.Set("GameState", large);
    preferences.Set("a/../b'; --", "odd key");
    preferences.Set("gone", "x");
    preferences.EndFrame(0);
    preferences.Erase("gone");
    preferences.Set("lost", "set in a frame that never ended");
  }
  Preferences preferences(file);
  EXPECT_TRUE(preferences.Get("GameState") == large);
  EXPECT_EQ(preferences.Get("a/../b'; --"), "odd key");
  EXPECT_TRUE(preferences.Has("gone"));
  EXPECT_FALSE(preferences.Has("lost"));

  preferences.EraseAll();
  preferences.Set("new", "");
  preferences.Flush();
  const Preferences next(file);
  EXPECT_FALSE(next.Has("GameState"));
  EXPECT_TRUE(next.Has("new"));
}

TEST_F(PreferencesFile, WithRoomForTheSmallKeyOnlyNeitherIsWrittenUntilThereIsRoomForBoth) {
  Save({{"GameState", "old"}, {"LocalStamp", "old"}});
  Preferences preferences(file);
  EXPECT_TRUE(preferences.WhenCommitted().IsOver());
  preferences.Set("GameState", std::string(500'000, 'n'));
  preferences.Set("LocalStamp", "new");
  const Task<> committed = preferences.WhenCommitted();
  {
    const Limit disk(RLIMIT_FSIZE, 100'000);
    preferences.EndFrame(10);
  }
  preferences.EndFrame(11);
  EXPECT_FALSE(committed.IsOver());
  EXPECT_EQ(KeyValueStore(file).StartingWith(""),
            (KeyValueStore::Entries{{"GameState", "old"}, {"LocalStamp", "old"}}));

  preferences.EndFrame(13);
  EXPECT_TRUE(committed.IsOver());
  EXPECT_EQ(Preferences(file).Get("LocalStamp"), "new");
  EXPECT_EQ(Preferences(file).Get("GameState").size(), 500'000u);
}

TEST_F(PreferencesFile, ThatCannotBeOpenedNowStaysForTheNextStart) {
  Save({{"GameState", "healthy"}});
  // Throwing and the sanitizers open files the first time, so the same failure is met once without the limit.
  std::filesystem::create_directory(folder / "no file");
  EXPECT_ANY_THROW(Preferences{folder / "no file"});
  {
    const Limit files(RLIMIT_NOFILE, 0);
    EXPECT_ANY_THROW(Preferences{file});
  }
  EXPECT_EQ(Preferences(file).Get("GameState"), "healthy");
}

TEST_F(PreferencesFile, ThatIsDamagedIsPutAsideWithoutCostingWhatCanStillBeRead) {
  WriteFile(file, std::string(5000, 'x'));
  Save({{"GameState", "healthy"}, {"Large", std::string(50'000, 'l')}});

  std::string bytes = *ReadFile(file);
  bytes.replace(5 * 4096, 4096, 4096, '\0');
  WriteFile(file, bytes);
  const Preferences preferences(file);
  EXPECT_EQ(preferences.Get("GameState"), "healthy");
  EXPECT_FALSE(preferences.Has("Large"));
  EXPECT_TRUE(ReadFile(folder / "preferences.sqlite.broken") == std::string(5000, 'x'));
  EXPECT_TRUE(ReadFile(folder / "preferences.sqlite.broken2") == bytes);
}

}  // namespace Vexo
