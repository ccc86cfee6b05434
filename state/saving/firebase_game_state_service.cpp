#include "state/saving/firebase_game_state_service.h"

#include "app/config/app_info.h"
#include "app/error/global_error_handler.h"
#include "platform/async/run.h"
#include "platform/device/preferences.h"
#include "state/saving/local_game_state.h"

namespace Vexo::Pimlo {

using namespace Platform;

void FirebaseGameStateService::Init() {
  // PENDING(storage): set up the database, and stop online saving when the context becomes Dedoduva.
  // Developers of a feature build go on after an error, and keep what they play.
  if (appInfo->Instance().buildEnvironment != BuildEnvironment::Feature)
    errorListener = globalErrorHandler->AddErrorReceived([this](const std::string&) { hasError = true; });
}

void FirebaseGameStateService::Dispose() {
  StopListeningForErrors();
  if (!TakeWaitingSave()) return;
  local->Write();
  preferences->Flush();
}

void FirebaseGameStateService::StopListeningForErrors() {
  if (errorListener) globalErrorHandler->RemoveErrorReceived(*errorListener);
  errorListener.reset();
}

GameState& FirebaseGameStateService::Load() { return local->Load(); }

Task<> FirebaseGameStateService::Reset() {
  StopListeningForErrors();
  isSaveWaiting = false;
  local->Erase();
  // PENDING(storage): delete the cloud's document and wait for that.
  co_return;
}

Task<bool> FirebaseGameStateService::SynchronizeGameStates([[maybe_unused]] bool refreshDB) {
  // PENDING(storage): close the input gate, and let the cloud half decide between the two documents.
  co_await Save();
  co_return false;
}

void FirebaseGameStateService::RunTransaction(const std::function<void()>& transaction) {
  openTransactions++;
  const OnLeave close([this] { openTransactions--; });
  transaction();
}

void FirebaseGameStateService::ExecuteTransaction(const std::function<void()>& transaction) {
  RunTransaction(transaction);
  if (openTransactions == 0) Save().Detach();
}

Task<bool> FirebaseGameStateService::ExecuteTransactionAndAwait(std::function<void()> transaction) {
  RunTransaction(transaction);
  if (openTransactions > 0) co_return false;
  co_return co_await Save();
}

Task<bool> FirebaseGameStateService::ExecuteAsyncTransaction(std::function<Task<>()> transaction) {
  {
    openTransactions++;
    const OnLeave close([this] { openTransactions--; });
    co_await transaction();
  }
  if (openTransactions > 0) co_return false;
  co_return co_await Save();
}

Task<bool> FirebaseGameStateService::Save() {
  if (!std::exchange(isSaveWaiting, true)) {
    latestSave = SaveAtEndOfFrame();
    latestSave.Detach();
  }
  return latestSave;
}

Task<bool> FirebaseGameStateService::SaveAtEndOfFrame() {
  co_await EndOfFrame();
  if (!TakeWaitingSave()) co_return false;
  local->Write();
  const bool isOnDisk = preferences->Flush();
  // PENDING(storage): upload the text where online saving is allowed.
  co_return isOnDisk;
}

bool FirebaseGameStateService::TakeWaitingSave() { return std::exchange(isSaveWaiting, false) && !hasError; }

}  // namespace Vexo::Pimlo
