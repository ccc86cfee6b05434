/*
 * Signs players in anonymously against the embedded account service, and checks that the id
 * reaches the preferences, analytics and crash reports. The fixture binds the services first and
 * then creates the authentication service from the same container. A failed sign-in must throw and
 * leave no id behind.
 */
#include <gtest/gtest.h>

#include "app/account/authentication_service.h"
#include "app/config/app_info.h"
#include "app/error/crash_reporting.h"
#include "app/support/customer_support_service.h"
#include "app/tracking/tracking_service.h"
#include "platform/headless/headless.h"
#include "tests/support/await.h"

namespace Vexo::Pimlo {

class AuthenticationTest : public testing::Test {
 protected:
  AuthenticationTest() {
    container.Bind<ICrashlyticsService>().To<FirebaseCrashlyticsService>();
    container.Bind<ICustomerSupportService>().To<HelpshiftCustomerSupportService>();
    container.Bind<AppInfo>();
    container.Bind<TrackingService>().To<FirebaseAnalyticsService>();
    service = container.Create<FirebaseAuthenticationService>();
  }
  // Runs the application until the sign-in has ended. An exception from it comes out here.
  void Authenticate() { Await(app, service->Authenticate()); }

  // Has to stay ahead of the container: members are initialized in this order, and the container
  // is taken from the current run.
  Headless app;
  Container& container = Run::Current().Get<Container>();
  std::shared_ptr<FirebaseAuthenticationService> service;
};

TEST_F(AuthenticationTest, EverybodyGetsAnAccountAndKeepsIt) {
  Authenticate();
  const std::string id = service->GetUserId();
  EXPECT_FALSE(id.empty());
  EXPECT_EQ(app.device.preferences.Get("userId"), id);
  EXPECT_EQ(app.services.analytics.User(), id);
  CrashlyticsHelper::LogToCrashlytics("anything");
  EXPECT_EQ(app.services.crashReports.Reports().at(0).user, id);

  // A second service on the same device stands for the next start. It must find the account again
  // instead of making another.
  service = container.Create<FirebaseAuthenticationService>();
  Authenticate();
  EXPECT_EQ(service->GetUserId(), id);
}

TEST_F(AuthenticationTest, TellsWhyThereIsNoAccount) {
  app.services.accounts.anonymousSignIn.Script(
      {.result = AccountResult{AccountOutcome::Failed,
                               {{.code = {}, .text = "No network", .updatedCredential = {}}}}});
  try {
    Authenticate();
    ADD_FAILURE() << "somebody was signed in";
  } catch (const Error& error) {
    // The backend's own text is in the inner error, which the thrown one wraps.
    EXPECT_EQ(DescribeError(error.Inner()).message, "No network");
  }
  EXPECT_EQ(service->GetUserId(), "");
  EXPECT_FALSE(app.device.preferences.Has("userId"));
}

}  // namespace Vexo::Pimlo
