/*
 * Builds the embedded services around one shared LocalServices and connects them to a run through
 * Join. The services stay while runs come and go, so Join binds them in the new run's container
 * and arranges for the run's listeners to be dropped when it closes.
 */
#include "platform/services/services.h"

#include "platform/async/run.h"
#include "platform/inject/injector.h"

namespace Vexo {

EmbeddedServices::EmbeddedServices(ServiceFolders folders, const Clock& clock, Phone& phone, Host& host)
    : common(std::move(folders), clock),
      accounts(common),
      advertisements(common),
      analytics(common),
      attribution(common),
      crashReports(common),
      database(common),
      installation(common),
      notifications(common),
      platformSignIn(common, phone.facts.platform),
      pushMessages(common),
      ratingPage(common, phone),
      remoteConfig(common),
      shareSheet(common),
      socialLogin(common),
      store(common, phone.facts.region),
      supportDesk(common, host),
      testFarm(common, phone.facts) {}

void EmbeddedServices::Join(Run& run) {
  common.Join(run);
  // Without this, listeners from a closed run would stay subscribed and could be called after
  // their objects are gone.
  run.OnClose(Closing::Subscriptions, [this] {
    advertisements.ForgetListeners();
    database.ForgetListeners();
    platformSignIn.credentialsRevoked.Clear();
    pushMessages.ForgetListeners();
    supportDesk.ForgetListeners();
  });

  Container& container = run.Get<Container>();
  // The template argument is the port, so users ask the container for the interface and not for
  // the Local class.
  container.BindValue<Accounts>(accounts);
  container.BindValue<Advertisements>(advertisements);
  container.BindValue<Analytics>(analytics);
  container.BindValue<Attribution>(attribution);
  container.BindValue<CrashReports>(crashReports);
  container.BindValue<Database>(database);
  container.BindValue<Installation>(installation);
  container.BindValue<Notifications>(notifications);
  container.BindValue<PlatformSignIn>(platformSignIn);
  container.BindValue<PushMessages>(pushMessages);
  container.BindValue<RatingPage>(ratingPage);
  container.BindValue<RemoteConfig>(remoteConfig);
  container.BindValue<INativeShare>(shareSheet);
  container.BindValue<SocialLogin>(socialLogin);
  container.BindValue<IPurchaseController>(store);
  container.BindValue<SupportDesk>(supportDesk);
  container.BindValue<TestFarm>(testFarm);
}

}  // namespace Vexo
