/*
 * Passes errors, user ids and messages on to the crash reporting service, once Init has checked
 * that it is available and enabled it. Init waits for that check only for a limited time. The
 * helpers at the end report problems without an exception object.
 */
#include "app/error/crash_reporting.h"

#include "platform/async/run.h"
#include "platform/base/log.h"
#include "platform/services/crash_reports.h"

namespace Vexo::Pimlo {

// It takes the service pointer itself because it may still be running after Init has returned.
static Task<> Enable(CrashReports* crashReports) {
  const std::string status = co_await crashReports->Check();
  if (status != "Available") throw Error("Could not resolve all Firebase dependencies: " + status);
  crashReports->Enable();
}

// Without an answer the game starts all the same, and reports are made from the moment when it comes.
Task<> FirebaseCrashlyticsService::Init() {
  constexpr float patience = 3;  // in seconds
  const Task<> enabling = Detached(Enable(crashReports));
  const std::size_t first = co_await WhenAny(enabling, Seconds(patience));
  // Index 0 means that the check ended in time. Awaiting it again passes its error on to the
  // caller of Init; after a timeout, Init returns normally whatever the check finds later.
  if (first == 0) co_await enabling;
}

void FirebaseCrashlyticsService::SetUserId(const std::string& id) { crashReports->SetUser(id); }

void FirebaseCrashlyticsService::LogException(const ErrorText& error) {
  crashReports->Record(error.type, error.message, error.stack);
}

void FirebaseCrashlyticsService::LogMessage(const std::string& text) { crashReports->LeaveBreadcrumb(text); }

void CrashlyticsHelper::LogToCrashlytics(std::string_view text) {
  // This lookup needs a current run, whereas the other overload gets the service from its caller.
  LogToCrashlytics(*Run::Current().Get<Container>().Get<CrashReports>(), text);
}

void CrashlyticsHelper::LogToCrashlytics(CrashReports& crashReports, std::string_view text) {
  LogWarning(text);
  crashReports.Record("Exception", "(silent)" + std::string(text), {});
}

}  // namespace Vexo::Pimlo
