#include "platform/services/crash_reports.h"

#include "platform/base/log.h"

namespace Vexo::Platform {

static constexpr std::size_t breadcrumbsKept = 64;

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
  reports.push_back({user,
                     std::move(type),
                     std::move(message),
                     std::move(stack),
                     {breadcrumbs.begin(), breadcrumbs.end()}});
  if (isEnabled) WriteNewReports();
}

void LocalCrashReports::LeaveBreadcrumb(std::string text) {
  std::lock_guard lock(mutex);
  breadcrumbs.push_back(std::move(text));
  if (breadcrumbs.size() > breadcrumbsKept) breadcrumbs.pop_front();
}

std::vector<CrashReport> LocalCrashReports::Reports() const {
  std::lock_guard lock(mutex);
  return reports;
}

void LocalCrashReports::WriteNewReports() {
  for (; written < reports.size(); written++)
    AppendLine(services.DeviceFile("crash_reports.jsonl"), WriteJson(reports[written]));
}

}  // namespace Vexo::Platform
