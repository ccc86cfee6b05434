#include "state/cloud/firebase_game_state_service.h"

#include "app/config/app_info.h"
#include "app/life/game_context_service.h"
#include "app/life/global_error_handler.h"
#include "app/scene/event_system_service.h"
#include "platform/async/run.h"
#include "platform/device/preferences.h"
#include "state/cloud/cloud_game_state.h"
#include "state/saving/local_game_state.h"

namespace Vexo::Pimlo {

void FirebaseGameStateService::Init() {
  // Nothing is uploaded during a level. The next arrival on the map first looks at the cloud again.
  gameContextService->contextSwitch.Add(lifetime, [this](GameContext context) {
    if (context == GameContext::Dedoduva) cloud->StopOnlineSaving();
  });
  lifeCycleService->Register(lifetime, *this);
  // Developers of a feature build go on after an error, and keep what they play.
  if (appInfo->Instance().buildEnvironment != BuildEnvironment::Feature)
    errorListener = globalErrorHandler->AddErrorReceived([this](const std::string&) { hasError = true; });
}

void FirebaseGameStateService::Dispose() {
  lifetime.End();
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

Task<bool> FirebaseGameStateService::Reset() {
  StopListeningForErrors();
  isSaveWaiting = false;
  local->Erase();
  return cloud->Erase();
}

Task<bool> FirebaseGameStateService::SynchronizeGameStates() {
  const bool isCloudTaken = co_await cloud->Synchronize();
  const OnLeave blocked = eventSystemService->BlockInput();
  co_await Save();
  co_return isCloudTaken;
}

bool FirebaseGameStateService::NeedsSynchronization() const { return cloud->NeedsSynchronization(); }

// A purchase is often delivered before the store's sheet has given the focus back.
void FirebaseGameStateService::OnFocusChanged(bool hasFocus) {
  cloud->OnFocusChanged(hasFocus);
  if (isOnlyOnDevice && openTransactions == 0 && cloud->IsOnlineSavingAllowed()) Save().Detach();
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
  const std::string text = local->Write();
  const bool goesOnline = cloud->IsOnlineSavingAllowed();
  isOnlyOnDevice = !goesOnline;
  if (goesOnline) local->NoteUpload();
  const bool isOnDisk = preferences->Flush();
  if (goesOnline) cloud->Upload(text).Detach();
  co_return isOnDisk;
}

bool FirebaseGameStateService::TakeWaitingSave() { return std::exchange(isSaveWaiting, false) && !hasError; }

}  // namespace Vexo::Pimlo
