#include "app/life/reload_application_command.h"

#include "app/error/crash_reporting.h"
#include "platform/async/run.h"
#include "platform/base/log.h"
#include "platform/device/phone.h"
#include "platform/device/preferences.h"
#include "platform/motion/tween.h"

namespace Vexo::Pimlo {

void ReloadApplicationCommand::ExecuteInternal() {
  container->Get<Preferences>()->Flush();
  LogInfo("ReloadApplicationCommand.Execute");
  try {
    Run::Current().Get<Tweens>().Drop();
    container->Get<RestartDisposals>()->Run();
    Run::Current().Restart();
  } catch (const std::exception& error) {
    LogWarning(error.what());
    CrashlyticsHelper::LogToCrashlytics("Restart app command failed!");
    container->Get<Phone>()->Quit();
  }
}

}  // namespace Vexo::Pimlo
