#pragma once

#include <string>
#include <string_view>

#include "platform/async/task.h"
#include "platform/inject/injector.h"

namespace Vexo::Platform {
class CrashReports;
struct ErrorText;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

// Reports what went wrong on players' devices. All but `Init` may be called on any thread.
class ICrashlyticsService {
 public:
  virtual ~ICrashlyticsService() = default;
  // Fails when reports can't be made here. Nothing is collected before.
  virtual Platform::Task<> Init() = 0;
  virtual void SetUserId(const std::string& id) = 0;
  virtual void LogException(const Platform::ErrorText& error) = 0;
  // Goes along with the next report.
  virtual void LogMessage(const std::string& text) = 0;
};

class FirebaseCrashlyticsService final : public ICrashlyticsService {
 public:
  void Inject(Platform::Injector& i) { i(crashReports); }
  Platform::Task<> Init() override;
  void SetUserId(const std::string& id) override;
  void LogException(const Platform::ErrorText& error) override;
  void LogMessage(const std::string& text) override;

 private:
  Platform::CrashReports* crashReports = nullptr;
};

namespace CrashlyticsHelper {
// For problems that the game gets over without the player's help: a warning in the log, and a report.
void LogToCrashlytics(std::string_view text);
// The same from any thread.
void LogToCrashlytics(Platform::CrashReports& crashReports, std::string_view text);
}  // namespace CrashlyticsHelper

}  // namespace Vexo::Pimlo
