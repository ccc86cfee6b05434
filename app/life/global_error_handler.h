#pragma once

#include <functional>
#include <memory>
#include <string>

#include "app/life/life_cycle_service.h"
#include "platform/base/log.h"

namespace Vexo::Platform {
class Clock;
class CrashReports;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

class IBackButtonService;
class ICrashlyticsService;
class IEventSystemService;

// The error that was shown last, also by the process's former runs.
struct LastError {
  std::string message;   // empty until then
  std::string dateTime;  // "2026-12-26"
};
const LastError& GetLastError();

// Hears every line of the log, on whatever thread. Ordinary ones go along with the next crash report; those
// of the outside services are only reported. The first other error ends play: it is reported, and the error
// screen takes the place of whatever the player sees.
class GlobalErrorHandler final : public IApplicationQuitHandler {
 public:
  using ErrorListener = std::function<void(const std::string& condition)>;
  using ShowScreen = std::function<void(const Platform::LogLine& error)>;

  GlobalErrorHandler();
  ~GlobalErrorHandler() override;
  void Inject(Platform::Injector& i) {
    i(clock, crashReports, lifeCycleService, backButtonService, eventSystemService, crashlyticsService);
  }

  // Arms it, also again after an error.
  void Init(ShowScreen showScreen);
  void Init();
  void Dispose();
  void OnApplicationQuit() override { Dispose(); }

  // Told of the error that ends play, on the thread that logged it, before the screen is shown.
  int AddErrorReceived(ErrorListener listener);
  void RemoveErrorReceived(int id);

 private:
  struct Ear;
  void Show(Platform::LogLine error);

  Platform::Clock* clock = nullptr;
  Platform::CrashReports* crashReports = nullptr;
  LifeCycleService* lifeCycleService = nullptr;
  IBackButtonService* backButtonService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  ICrashlyticsService* crashlyticsService = nullptr;

  std::shared_ptr<Ear> ear;  // what other threads may touch
  ShowScreen showScreen;
  std::uint64_t subscription = 0;
};

}  // namespace Vexo::Pimlo
