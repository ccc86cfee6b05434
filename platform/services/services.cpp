#include "platform/services/services.h"

#include "platform/async/run.h"
#include "platform/inject/injector.h"

namespace Vexo::Platform {

EmbeddedServices::EmbeddedServices(const std::filesystem::path& deviceFolder,
                                   const std::filesystem::path& serverFolder, const Clock& clock, Host& host)
    : common(deviceFolder, serverFolder, clock),
      accounts(common),
      crashReports(common),
      database(common),
      installation(common),
      remoteConfig(common),
      shareSheet(common),
      supportDesk(common, host) {}

void EmbeddedServices::Join(Run& run) {
  common.Join(run);
  run.OnClose(Closing::Subscriptions, [this] {
    database.ForgetListeners();
    supportDesk.ForgetListeners();
  });

  Container& container = run.Get<Container>();
  container.BindValue<Accounts>(accounts);
  container.BindValue<CrashReports>(crashReports);
  container.BindValue<Database>(database);
  container.BindValue<Installation>(installation);
  container.BindValue<RemoteConfig>(remoteConfig);
  container.BindValue<ShareSheet>(shareSheet);
  container.BindValue<SupportDesk>(supportDesk);
}

}  // namespace Vexo::Platform
