#pragma once

#include <functional>
#include <memory>
#include <string>

#include "app/life/life_cycle_service.h"
#include "platform/base/log.h"
#include "platform/device/forward.h"
#include "platform/services/forward.h"

namespace Vexo::Pimlo {

// GlobalErrorHandler ends play with the error screen when an error is logged.

class IBackButtonService;
class ICrashlyticsService;
class IEventSystemService;

// The error that was shown last. It outlives a restart.
struct LastError {
  std::string message;   // empty if there was none
  std::string dateTime;  // "2026-12-26"
  std::string stack;
};
const LastError& GetLastError();

// Listens to every line of the log, on any thread. Ordinary lines are added to the next crash report, and
// errors of outside services are only reported. The first other error ends play: it is reported, and the
// error screen covers the game.
class GlobalErrorHandler final : public IApplicationQuitHandler {
 public:
  using ErrorListener = std::function<void(const std::string& condition)>;
  using ShowScreen = std::function<void(const LogLine& error)>;

  GlobalErrorHandler();
  ~GlobalErrorHandler() override;
  void Inject(Injector& i) {
    i(clock, crashReports, lifeCycleService, backButtonService, eventSystemService, crashlyticsService);
  }

  // Starts listening. Call it again to go on after an error.
  void Init(ShowScreen showScreen);
  void Init();
  void Dispose();
  void OnApplicationQuit() override { Dispose(); }

  // The listener is told of the error that ends play, on the thread that logged it, before the screen is
  // shown.
  int AddErrorReceived(ErrorListener listener);
  void RemoveErrorReceived(int id);

 private:
  struct LogWatcher;
  void HandleErrorLog(LogLine error);

  Clock* clock = nullptr;
  CrashReports* crashReports = nullptr;
  LifeCycleService* lifeCycleService = nullptr;
  IBackButtonService* backButtonService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  ICrashlyticsService* crashlyticsService = nullptr;

  std::shared_ptr<LogWatcher> logWatcher;  // the only state that other threads may touch
  ShowScreen showScreen;
  std::uint64_t subscription = 0;
};

}  // namespace Vexo::Pimlo
