#include "platform/device/preferences.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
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

// Lets SQLite call another function in place of one of the operating system's, for as long as this lives.
class Replaced {
 public:
  template <class Function>
  Replaced(const char* name, Function* function) : name(name) {
    vfs->xSetSystemCall(vfs, name, reinterpret_cast<sqlite3_syscall_ptr>(function));
  }
  ~Replaced() { vfs->xSetSystemCall(vfs, name, nullptr); }
  Replaced(const Replaced&) = delete;
  Replaced& operator=(const Replaced&) = delete;

 private:
  sqlite3_vfs* vfs = sqlite3_vfs_find("unix");
  const char* name;
};

static constexpr off_t pageSize = 4096;

// The disk does not give back the sixth page of any file.
static ssize_t ReadAroundBadPage(int file, void* bytes, std::size_t count, off_t at) {
  if (at != 5 * pageSize) return pread(file, bytes, count, at);
  errno = EIO;
  return -1;
}

// Respects a file's permission even if the tests are run by root, who may write everything.
static int OpenAsPlainUser(const char* path, int flags, int mode) {
  struct stat facts;
  const bool isProtected = stat(path, &facts) == 0 && !(facts.st_mode & S_IWUSR);
  if (!isProtected || (flags & O_ACCMODE) == O_RDONLY) return open(path, flags, mode);
  errno = EACCES;
  return -1;
}

// A full disk has no room for a new file.
static int OpenWhatExists(const char* path, int flags, int mode) {
  if (access(path, F_OK) == 0) return open(path, flags, mode);
  errno = flags & O_CREAT ? ENOSPC : ENOENT;
  return -1;
}

class PreferencesFile : public testing::Test {
 protected:
  // The log that the preferences keep beside their file would mend the damage.
  void Damage(const std::string& bytes) {
    WriteFile(file, bytes);
    fs::remove(file.string() + "-wal");
  }
  std::string BytesWithout(int page) {
    return ReadFile(file)->replace(page * pageSize, pageSize, pageSize, '\0');
  }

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

TEST_F(PreferencesFile, HasRoomForFurtherSavesWhenTheDiskIsFull) {
  const auto save = [](Preferences& preferences, int number) {
    preferences.Set("GameState", std::string(50'000, static_cast<char>('a' + number % 26)));
    return preferences.Flush();
  };
  {
    Preferences preferences(file);
    ASSERT_TRUE(save(preferences, 0));
  }
  const Limit disk(RLIMIT_FSIZE, std::max(fs::file_size(file), fs::file_size(file.string() + "-wal")));
  for (int start = 0; start < 3; start++) {
    Preferences preferences(file);
    for (int number = 0; number < 50; number++) ASSERT_TRUE(save(preferences, number)) << number;
  }
  EXPECT_EQ(Preferences(file).Get("GameState"), std::string(50'000, 'x'));
}

TEST_F(PreferencesFile, OpensOnAFullDiskEvenIfItReservesNoRoom) {
  KeyValueStore(file).Put("account", "healthy");
  const Replaced system("open", OpenWhatExists);
  EXPECT_EQ(KeyValueStore(file).Get("account"), "healthy");
}

TEST_F(PreferencesFile, ThatIsDamagedIsPutAsideWithoutCostingWhatCanStillBeRead) {
  WriteFile(file, std::string(5000, 'x'));
  Save({{"GameState", "healthy"}, {"Large", std::string(50'000, 'l')}});

  const std::string bytes = BytesWithout(5);
  Damage(bytes);
  const Preferences preferences(file);
  EXPECT_EQ(preferences.Get("GameState"), "healthy");
  EXPECT_FALSE(preferences.Has("Large"));
  EXPECT_TRUE(ReadFile(folder / "preferences.sqlite.broken") == std::string(5000, 'x'));
  EXPECT_TRUE(ReadFile(folder / "preferences.sqlite.broken2") == bytes);
}

TEST_F(PreferencesFile, LosesNothingWithTheIndexOfItsKeys) {
  Save({{"GameState", "healthy"}, {"LocalStamp", "whole"}});
  Damage(BytesWithout(2));
  EXPECT_EQ(Preferences(file).Get("GameState"), "healthy");
  EXPECT_EQ(Preferences(file).Get("LocalStamp"), "whole");
}

TEST_F(PreferencesFile, OutlivesARepairThatIsBrokenOff) {
  Save({{"GameState", "healthy"}, {"Large", std::string(50'000, 'l')}});
  Damage(BytesWithout(5));
  KeyValueStore::beforeCommit = [](const fs::path&) { throw Error("The disk is full"); };
  EXPECT_ANY_THROW(Preferences{file});
  KeyValueStore::beforeCommit = nullptr;
  EXPECT_EQ(Preferences(file).Get("GameState"), "healthy");

  // The process has ended before the repaired file had its name, and the old log is still there.
  const std::string repaired = *ReadFile(file);
  Save({{"GameState", "damaged"}});
  fs::remove(file);
  WriteFile(file.string() + ".repaired", repaired);
  EXPECT_EQ(Preferences(file).Get("GameState"), "healthy");
}

TEST_F(PreferencesFile, WithAPageThatCannotBeReadNowEndsOneStartOnly) {
  const KeyValueStore::Entries entries{{"GameState", "healthy"}, {"Large", std::string(50'000, 'l')}};
  Save(entries);
  fs::remove(file.string() + "-wal");
  const auto startWithBadPage = [&] {
    const Replaced one("pread", ReadAroundBadPage);
    const Replaced other("pread64", ReadAroundBadPage);
    return Preferences(file).Get("GameState");
  };
  EXPECT_ANY_THROW(startWithBadPage());
  EXPECT_EQ(KeyValueStore(file).StartingWith(""), entries);

  EXPECT_ANY_THROW(startWithBadPage());
  EXPECT_EQ(startWithBadPage(), "healthy");
  EXPECT_FALSE(Preferences(file).Has("Large"));
}

TEST_F(PreferencesFile, ThatMayOnlyBeReadIsReplacedByOneThatCanBeWritten) {
  Save({{"GameState", "old"}, {"Large", std::string(50'000, 'l')}});
  fs::permissions(file, fs::perms::owner_read);
  const Replaced system("open", OpenAsPlainUser);
  Save({{"GameState", "new"}});
  EXPECT_EQ(Preferences(file).Get("GameState"), "new");
  EXPECT_EQ(Preferences(file).Get("Large").size(), 50'000u);
}

}  // namespace Vexo
