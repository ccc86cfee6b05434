#include "state/admin/admin_commands_service.h"

#include <fmt/format.h>

#include "app/error/crash_reporting.h"
#include "app/life/connectivity_service.h"
#include "platform/device/preferences.h"
#include "platform/services/database.h"
#include "state/admin/run_admin_command.h"
#include "state/cloud/player_record.h"
#include "state/saving/game_state_service.h"
#include "state/seams/navigator.h"

namespace Vexo::Pimlo {

static constexpr float adminCommandTimeOut = 2;  // in seconds
// The preferences keep a copy of the list under this key and the list's path, until the cloud's list has its
// results. Earlier versions left out the path.
static constexpr std::string_view notedResultsKey = "UnsentAdminCommands";

// An unreadable list is reported, and counts as an empty one.
static AdminCommands ReadOrReport(const std::string& text) {
  try {
    if (!text.empty()) return ReadAdminCommands(text);
  } catch (const Error& error) {
    CrashlyticsHelper::LogToCrashlytics(error.what());
  }
  return {};
}

void AdminCommandsService::Inject(Injector& i) {
  i(container, database, preferences, playerRecord, gameStateService, connectivityService, navigator);
}

Task<> AdminCommandsService::LoadAdminCommands() {
  loaded.clear();
  path = playerRecord->TryGetDatabaseReference(PlayerRecord::commandsBucket);
  if (!path || !connectivityService->IsOnline()) co_return;
  try {
    const std::string text = co_await InTime(playerRecord->Read(*path), adminCommandTimeOut);
    loaded = ReadOrReport(text);
  } catch (const std::exception& error) {
    LogWarning(fmt::format("The admin commands were not read. {}", error.what()));
  }
}

Task<bool> AdminCommandsService::ExecuteAndConsumeAdminCommands(AdminCommandContext context) {
  AdminCommands list = std::exchange(loaded, {});
  if (list.empty()) co_return false;
  if (preferences->Has(notedResultsKey)) {
    preferences->Set(NotesKey(), preferences->Get(notedResultsKey));
    preferences->Erase(notedResultsKey);
  }
  if (CopyResults(ReadOrReport(preferences->Get(NotesKey())), list))
    WriteBack();
  else
    preferences->Erase(NotesKey());

  bool needsRestart = false;
  for (AdminCommand& command : list) {
    if (command.GetContext() != context || command.IsConsumed()) continue;
    co_await ExecuteAdminCommand(&command, &list);
    needsRestart = needsRestart || command.IsReloadRequested();
    // The services still work on the deleted game, so what follows a reset waits for the restart.
    if (command.type == AdminCommandType::ResetGameState && command.result == AdminCommandResult::Success)
      break;
  }
  co_return needsRestart;
}

// The operator also learns of a command that failed.
Task<> AdminCommandsService::ExecuteAdminCommand(AdminCommand* command, const AdminCommands* list) {
  std::vector<Reward> claimed;
  std::exception_ptr failure;
  try {
    co_await gameStateService->ExecuteAsyncTransaction([&] { return RunAndNote(command, list, &claimed); });
  } catch (const std::exception&) {
    failure = std::current_exception();
  }
  WriteBack();
  if (!claimed.empty()) co_await navigator->RevealRewards(claimed);
  if (failure) std::rethrow_exception(failure);
  LogInfo("Updated " + command->ToString());
}

Task<> AdminCommandsService::RunAndNote(AdminCommand* command, const AdminCommands* list,
                                        std::vector<Reward>* claimed) {
  const OnLeave note([this, command, list] {
    if (command->IsConsumed() && gameStateService->CanSave()) preferences->Set(NotesKey(), WriteJson(*list));
  });
  *claimed = co_await container->Create<RunAdminCommandAsync>()->Init(*command).Execute();
}

std::string AdminCommandsService::NotesKey() const {
  return fmt::format("{} {}", notedResultsKey, path->Text());
}

void AdminCommandsService::WriteBack() {
  if (preferences->Has(NotesKey()) && preferences->Flush()) SendResults(*path, NotesKey()).Detach();
}

// The list is read again, because the operator may have added to it while a popup was open. Further results
// may be noted while this waits, and they are sent by a call of their own.
Task<> AdminCommandsService::SendResults(DatabasePath bucket, std::string notesKey) {
  try {
    const std::string text = co_await playerRecord->Read(bucket);
    AdminCommands list = ReadAdminCommands(text);
    const AdminCommands notes = ReadOrReport(preferences->Get(notesKey));
    if (CopyResults(notes, list)) co_await InTime(database->Write(bucket, WriteJson(list)));
  } catch (const std::exception& error) {
    LogWarning(fmt::format("The results of the admin commands will be sent later. {}", error.what()));
  }
}

}  // namespace Vexo::Pimlo
