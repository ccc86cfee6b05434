#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/async/task.h"
#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "platform/services/database.h"
#include "state/admin/admin_command.h"

namespace Vexo::Pimlo {

class IConnectivityService;
class IGameStateService;
class INavigator;
class PlayerRecord;
class Reward;

// Runs the commands that an operator has left for the player. Trouble with the database never reaches the
// caller: the commands then wait for the next time.
class IAdminCommandsService {
 public:
  virtual ~IAdminCommandsService() = default;
  // Reads the whole list from the cloud. It gives up after two seconds.
  virtual Task<> LoadAdminCommands() = 0;
  // Runs the open commands of the loaded list that belong to this context, and then forgets the list. The
  // commands of the map wait for the player's taps. If the result is true, the caller must restart at once.
  virtual Task<bool> ExecuteAndConsumeAdminCommands(AdminCommandContext context) = 0;
};

// Each command takes effect exactly once on a device, although its effect and its result are kept in two
// places. Take a gift of 50 coins. If the cloud heard "consumed" first and the process ended, the gift would
// be lost. If the coins were saved first and the cloud never heard, it would be given again at every arrival.
// So the result is noted in the preferences, in the same commit as the coins, and the cloud is told after
// that commit. The note overrides the cloud's list until a loaded list has the result. The cloud's answer
// would be too early to drop it: a list that was read before may still wait to be run. Each account that
// plays on the device has notes of its own.
class AdminCommandsService final : public IAdminCommandsService {
 public:
  void Inject(Injector& i);

  Task<> LoadAdminCommands() override;
  Task<bool> ExecuteAndConsumeAdminCommands(AdminCommandContext context) override;

 private:
  Task<> ExecuteAdminCommand(AdminCommand* command, const AdminCommands* list);
  Task<> RunAndNote(AdminCommand* command, const AdminCommands* list, std::vector<Reward>* claimed);
  std::string NotesKey() const;
  // Tells the cloud of the noted results. Nobody waits for that.
  void WriteBack();
  Task<> SendResults(DatabasePath bucket, std::string notesKey);

  Container* container = nullptr;
  Database* database = nullptr;
  Preferences* preferences = nullptr;
  PlayerRecord* playerRecord = nullptr;
  IGameStateService* gameStateService = nullptr;
  IConnectivityService* connectivityService = nullptr;
  INavigator* navigator = nullptr;

  AdminCommands loaded;
  std::optional<DatabasePath> path;  // of the loaded list, in the record of the player who was signed in
};

}  // namespace Vexo::Pimlo
