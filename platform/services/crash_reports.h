#pragma once

#include <deque>
#include <string>
#include <vector>

#include "platform/services/local.h"

namespace Vexo {

// The port that sends reports of errors to the developers. It records uncaught errors by itself.
class CrashReports {
 public:
  virtual ~CrashReports() = default;

  // Checks whether the service can work here. The result is "Available", or the name of the problem.
  virtual Task<std::string> Check() = 0;
  // No report leaves the device until this is called.
  virtual void Enable() = 0;

  // These may be called on any thread, even before Check.
  virtual void SetUser(std::string id) = 0;
  virtual void Record(std::string type, std::string message, std::string stack) = 0;
  // Adds a line that is sent with the next report.
  virtual void LeaveBreadcrumb(std::string text) = 0;
};

struct CrashReport {
  std::string user, type, message, stack;
  std::vector<std::string> breadcrumbs;
  void Fields(FieldVisitor& f);
};

// The embedded implementation writes each report as a line into a file on the device.
class LocalCrashReports final : public CrashReports {
 public:
  explicit LocalCrashReports(LocalServices& services);
  ~LocalCrashReports() override;

  Task<std::string> Check() override;
  void Enable() override;
  void SetUser(std::string id) override;
  void Record(std::string type, std::string message, std::string stack) override;
  void LeaveBreadcrumb(std::string text) override;

  // Tests read the latest reports of this process here, even if the service is not enabled.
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

}  // namespace Vexo
