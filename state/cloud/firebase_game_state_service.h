#pragma once

#include <atomic>
#include <optional>

#include "app/life/life_cycle_service.h"
#include "platform/async/lifetime.h"
#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "state/saving/game_state_service.h"

namespace Vexo::Pimlo {

class AppInfo;
class CloudGameState;
class GameContextService;
class GlobalErrorHandler;
class IEventSystemService;
class LocalGameState;

// Implements the transactions of IGameStateService. When the last open one has ended, it saves the game on
// the device (LocalGameState) and then in the cloud (CloudGameState).
class FirebaseGameStateService final : public IGameStateService, public IApplicationFocusHandler {
 public:
  void Inject(Injector& i) {
    i(local, cloud, preferences, appInfo, globalErrorHandler, gameContextService, eventSystemService,
      lifeCycleService);
  }

  void Init() override;
  void Dispose() override;

  GameState& Load() override;
  Task<bool> Reset() override;
  Task<bool> SynchronizeGameStates() override;
  bool NeedsSynchronization() const override;
  bool CanSave() const override { return !hasError; }

  void ExecuteTransaction(const std::function<void()>& transaction) override;
  Task<bool> ExecuteTransactionAndAwait(std::function<void()> transaction) override;
  Task<bool> ExecuteAsyncTransaction(std::function<Task<>()> transaction) override;

 private:
  void OnFocusChanged(bool hasFocus) override;
  void RunTransaction(const std::function<void()>& transaction);
  // All calls within one frame share one save. It ends when the disk has answered, and the result tells
  // whether the document has reached it. The upload goes on after that.
  Task<bool> Save();
  Task<bool> SaveAtEndOfFrame();
  // Takes the waiting save, so that nobody else writes it. Returns false when there is none, or when saving
  // has stopped after an error.
  bool TakeWaitingSave();
  void StopListeningForErrors();

  LocalGameState* local = nullptr;
  CloudGameState* cloud = nullptr;
  Preferences* preferences = nullptr;
  AppInfo* appInfo = nullptr;
  GlobalErrorHandler* globalErrorHandler = nullptr;
  GameContextService* gameContextService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  LifeCycleService* lifeCycleService = nullptr;

  int openTransactions = 0;
  bool isSaveWaiting = false;
  bool isOnlyOnDevice = false;  // The latest save was not uploaded.
  Task<bool> latestSave;
  // After an error the document may be half changed, so it is never saved again. Any thread may set this.
  std::atomic<bool> hasError = false;
  std::optional<int> errorListener;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
