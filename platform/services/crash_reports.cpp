/*
 * Collects error reports, from Record or from exceptions in the log, and writes them to a file
 * once Enable has been called. Until then their lines wait in `unwritten`. One mutex guards the
 * user, the breadcrumbs and both report lists, since calls may come from any thread.
 */
#include "platform/services/crash_reports.h"

#include "platform/base/log.h"

namespace Vexo {

static constexpr std::size_t breadcrumbsKept = 64, reportsKept = 256;

void CrashReport::Fields(FieldVisitor& f) {
  f("User", user);
  f("Type", type);
  f("Message", message);
  f("Stack", stack);
  f("Breadcrumbs", breadcrumbs);
}

LocalCrashReports::LocalCrashReports(LocalServices& services)
    : check(services, "CrashReports.Check"),
      services(services),
      logListener(AddLogListener([this](const LogLine& line) {
        if (line.kind == LogKind::Exception) Record("Exception", line.condition, line.stack);
      })) {}

// The listener holds `this`, so it must not outlive the object.
LocalCrashReports::~LocalCrashReports() { RemoveLogListener(logListener); }

Task<std::string> LocalCrashReports::Check() {
  return check.Call("", [] { return std::string("Available"); });
}

void LocalCrashReports::Enable() {
  std::lock_guard lock(mutex);
  isEnabled = true;
  WriteNewReports();
}

void LocalCrashReports::SetUser(std::string id) {
  std::lock_guard lock(mutex);
  user = std::move(id);
}

void LocalCrashReports::Record(std::string type, std::string message, std::string stack) {
  std::lock_guard lock(mutex);
  // The breadcrumbs are copied and not cleared, so the next report repeats them.
  CrashReport report{
      user, std::move(type), std::move(message), std::move(stack), {breadcrumbs.begin(), breadcrumbs.end()}};
  // The text is made before the report is moved away. If 257 reports come before Enable, the first
  // is never written.
  AppendBounded(unwritten, WriteJson(report), reportsKept);
  AppendBounded(reports, std::move(report), reportsKept);
  if (isEnabled) WriteNewReports();
}

void LocalCrashReports::LeaveBreadcrumb(std::string text) {
  std::lock_guard lock(mutex);
  AppendBounded(breadcrumbs, std::move(text), breadcrumbsKept);
}

std::vector<CrashReport> LocalCrashReports::Reports() const {
  std::lock_guard lock(mutex);
  return {reports.begin(), reports.end()};
}

void LocalCrashReports::WriteNewReports() {
  // The caller must hold the mutex. Emptying the queue here means that no line is written twice.
  for (const std::string& line : std::exchange(unwritten, {}))
    AppendLine(services.DeviceFile("crash_reports.jsonl"), line);
}

}  // namespace Vexo
