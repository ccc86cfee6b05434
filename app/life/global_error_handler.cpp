#include "app/life/global_error_handler.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <mutex>
#include <thread>

#include "app/error/crash_reporting.h"
#include "app/life/back_button_service.h"
#include "app/scene/event_system_service.h"
#include "platform/async/run.h"
#include "platform/base/per_process.h"
#include "platform/device/clock.h"
#include "platform/services/crash_reports.h"

namespace Vexo::Pimlo {

using namespace Platform;

static PerProcess<LastError> lastError;

const LastError& GetLastError() { return *lastError; }

// The messages of the remote configuration's own kit are no errors of ours, whatever it calls them.
static constexpr std::string_view ignoredMessage = "Remote Config:";

// The exceptions as which errors and failed assertions of the log are reported.
static constexpr std::string_view errorType = "EngineLogError", assertType = "EngineLogAssert";

// Lives as long as anybody may still be in the middle of a line. Of two errors at the same moment the one
// that disarms it is shown.
struct GlobalErrorHandler::Ear {
  std::atomic<bool> armed = false;
  std::thread::id mainThread;
  CrashReports* crashReports = nullptr;
  std::function<void(LogLine)> show;  // on the main thread
  std::optional<Poster> poster;

  std::mutex mutex;
  std::vector<std::pair<int, ErrorListener>> listeners;
  int lastId = 0;

  void Hear(const LogLine& line) {
    if (!armed) return;
    if (line.stack.starts_with(externalLoggerFrame) || line.condition.starts_with(ignoredMessage))
      return CrashlyticsHelper::LogToCrashlytics(
          *crashReports,
          "(log) This is an external log error that we shouldn't treat with a PopupError. Error: " +
              line.condition);
    if (line.kind == LogKind::Warning || line.kind == LogKind::Log)
      return crashReports->LeaveBreadcrumb(line.condition);
    if (!armed.exchange(false)) return;

    std::unique_lock lock(mutex);
    const auto present = listeners;
    lock.unlock();
    for (const auto& [id, listener] : present) listener(line.condition);
    if (std::this_thread::get_id() == mainThread)
      show(line);
    else
      poster->Post([show = show, line] { show(line); });
  }
};

GlobalErrorHandler::GlobalErrorHandler() : ear(std::make_shared<Ear>()) {}

GlobalErrorHandler::~GlobalErrorHandler() { RemoveLogListener(subscription); }

void GlobalErrorHandler::Init(ShowScreen newShowScreen) {
  showScreen = std::move(newShowScreen);
  Init();
}

void GlobalErrorHandler::Init() {
  if (ear->armed) return;
  lifeCycleService->Register(*this);
  ear->mainThread = std::this_thread::get_id();
  ear->crashReports = crashReports;
  ear->show = [this](LogLine line) { Show(std::move(line)); };
  ear->poster.emplace();
  ear->armed = true;
  RemoveLogListener(subscription);
  subscription = AddLogListener([ear = ear](const LogLine& line) { ear->Hear(line); });
}

void GlobalErrorHandler::Dispose() {
  ear->armed = false;
  RemoveLogListener(subscription);
  lifeCycleService->Deregister(*this);
}

int GlobalErrorHandler::AddErrorReceived(ErrorListener listener) {
  std::lock_guard lock(ear->mutex);
  ear->listeners.emplace_back(++ear->lastId, std::move(listener));
  return ear->lastId;
}

void GlobalErrorHandler::RemoveErrorReceived(int id) {
  std::lock_guard lock(ear->mutex);
  std::erase_if(ear->listeners, [&](const auto& entry) { return entry.first == id; });
}

void GlobalErrorHandler::Show(LogLine error) {
  Dispose();
  // The logger's own line tells nothing of the error.
  const std::size_t lineEnd = error.stack.find('\n');
  if (error.stack.starts_with(loggerFrame) && lineEnd != std::string::npos) error.stack.erase(0, lineEnd + 1);
  if (error.kind != LogKind::Exception)
    crashlyticsService->LogException(
        {std::string(error.kind == LogKind::Assert ? assertType : errorType), error.condition, error.stack});
  *lastError = {error.condition, clock->UtcNow().Text().substr(0, 10)};

  // Only the error screen is to react.
  backButtonService->Dispose();
  eventSystemService->Clear();
  showScreen(error);
}

}  // namespace Vexo::Pimlo
