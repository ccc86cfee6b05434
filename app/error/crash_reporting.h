#pragma once

#include <string>
#include <string_view>

#include "platform/async/task.h"
#include "platform/base/forward.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"

namespace Vexo::Pimlo {

// Reports errors from players' devices to the developers. All functions except `Init` may be called on any
// thread.
class ICrashlyticsService {
 public:
  virtual ~ICrashlyticsService() = default;
  // Fails when reports cannot be made on this device. Nothing is collected until it is called.
  virtual Task<> Init() = 0;
  virtual void SetUserId(const std::string& id) = 0;
  virtual void LogException(const ErrorText& error) = 0;
  // Adds a line that is sent with the next report.
  virtual void LogMessage(const std::string& text) = 0;
};

class FirebaseCrashlyticsService final : public ICrashlyticsService {
 public:
  void Inject(Injector& i) { i(crashReports); }
  Task<> Init() override;
  void SetUserId(const std::string& id) override;
  void LogException(const ErrorText& error) override;
  void LogMessage(const std::string& text) override;

 private:
  CrashReports* crashReports = nullptr;
};

namespace CrashlyticsHelper {
// Logs a warning and sends a report. Use it for problems from which the game recovers by itself.
void LogToCrashlytics(std::string_view text);
// This overload may be called on any thread.
void LogToCrashlytics(CrashReports& crashReports, std::string_view text);
}  // namespace CrashlyticsHelper

}  // namespace Vexo::Pimlo
