#pragma once

#include <gmock/gmock.h>

#include <optional>

#include "platform/device/temporary_folder.h"
#include "state/document/game_state.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {

// One player, "u1", with several devices and one server. One device runs at a time, and each start comes ten
// minutes after the one before.
class Household : public testing::Test {
 protected:
  static inline const std::string cloudGame = "release/users/u1/GameState";
  static inline const std::string cloudBackups = "release/users/u1/Backup";
  static inline const std::string cloudCommands = "release/users/u1/Commands";
  static inline const Element keepDevice = "PopupMerge/Panel/ButtonA", takeCloud = "PopupMerge/Panel/ButtonB";

  // Ends the running process, and begins one that has not made a frame yet.
  void Launch(const std::string& device);
  // Lets the start-up end, and its restarts.
  void FinishStart();
  void Start(const std::string& device);
  // What an arrival on the map does for the saved game, with its restart.
  void Arrive();
  // Lets the game run while the player confirms every question, and taps `mergeChoice` to merge.
  void PlayAlongUntil(const std::function<bool()>& isOver);

  // One transaction, and the time for its save.
  void Earn(int coins);
  int Coins();
  GameState InCloud();
  LocalDatabase& Database() { return game->app.services.database; }
  Vexo::Preferences& Preferences() { return game->app.device.preferences; }
  int CountLines(std::string_view text);
  int Restarts() { return CountLines("ReloadApplicationCommand.Execute"); }
  int MergeQuestions() { return CountLines("Player input required"); }
  std::vector<std::string> Reports();
  // Appends to the player's list. `members` is what the command has besides its time of creation.
  void SendCommand(const std::string& members);

  // Copies the disks of all devices and of the server into a new folder.
  std::filesystem::path CopyDisks(const std::filesystem::path& from);
  // Runs `scenario` once. Then, for each commit that it made on the device or on the server, the disks are
  // put back as they were just before it, and once as they were at the end, and `check` is called.
  void EndProcessAroundEachCommit(const std::function<void()>& scenario, const std::function<void()>& check);
  // A scenario may count its finished steps here. During a check it is the count of that moment.
  int stepsDone = 0;

  Element mergeChoice = keepDevice;
  TemporaryFolder folder;
  std::filesystem::path disks = folder / "disks";
  std::optional<Game> game;

 private:
  DateTime now = HeadlessSetup().start;
  int copies = 0;
};

}  // namespace Vexo::Pimlo
