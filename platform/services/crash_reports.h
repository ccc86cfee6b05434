#pragma once

#include <deque>
#include <string>
#include <vector>

#include "platform/services/local.h"

namespace Vexo::Platform {

// Reports of errors, sent to the developers. The service records by itself what nobody has caught.
class CrashReports {
 public:
  virtual ~CrashReports() = default;

  // Whether the service can work here: "Available", or the name of what is wrong.
  virtual Task<std::string> Check() = 0;
  // Nothing leaves the device before.
  virtual void Enable() = 0;

  // On any thread, before Check as well.
  virtual void SetUser(std::string id) = 0;
  virtual void Record(std::string type, std::string message, std::string stack) = 0;
  // A line that goes along with the next report.
  virtual void LeaveBreadcrumb(std::string text) = 0;
};

struct CrashReport {
  std::string user, type, message, stack;
  std::vector<std::string> breadcrumbs;
  void Fields(FieldVisitor& f);
};

// The device keeps a line for each report.
class LocalCrashReports final : public CrashReports {
 public:
  explicit LocalCrashReports(LocalServices& services);
  ~LocalCrashReports() override;

  Task<std::string> Check() override;
  void Enable() override;
  void SetUser(std::string id) override;
  void Record(std::string type, std::string message, std::string stack) override;
  void LeaveBreadcrumb(std::string text) override;

  // For tests: the latest of this process, whether enabled or not.
  std::vector<CrashReport> Reports() const;
  Operation<std::string> check;

 private:
  void WriteNewReports();

  LocalServices& services;
  mutable std::mutex mutex;
  bool isEnabled = false;
  std::string user;
  std::deque<std::string> breadcrumbs;
  std::deque<CrashReport> reports;
  std::deque<std::string> unwritten;
  std::uint64_t logListener;
};

}  // namespace Vexo::Platform
