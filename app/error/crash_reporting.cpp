#include "app/error/crash_reporting.h"

#include "platform/async/run.h"
#include "platform/base/log.h"
#include "platform/services/crash_reports.h"

namespace Vexo::Pimlo {

Task<> FirebaseCrashlyticsService::Init() {
  const std::string status = co_await crashReports->Check();
  if (status != "Available") throw Error("Could not resolve all Firebase dependencies: " + status);
  crashReports->Enable();
}

void FirebaseCrashlyticsService::SetUserId(const std::string& id) { crashReports->SetUser(id); }

void FirebaseCrashlyticsService::LogException(const ErrorText& error) {
  crashReports->Record(error.type, error.message, error.stack);
}

void FirebaseCrashlyticsService::LogMessage(const std::string& text) { crashReports->LeaveBreadcrumb(text); }

void CrashlyticsHelper::LogToCrashlytics(std::string_view text) {
  LogToCrashlytics(*Run::Current().Get<Container>().Get<CrashReports>(), text);
}

void CrashlyticsHelper::LogToCrashlytics(CrashReports& crashReports, std::string_view text) {
  LogWarning(text);
  crashReports.Record("Exception", "(silent)" + std::string(text), {});
}

}  // namespace Vexo::Pimlo
