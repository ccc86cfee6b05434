/*
 * Signs the player in without a login and hands the resulting user id around. Authenticate asks
 * for an anonymous account only when the device has no user yet. The id then goes into the field
 * behind GetUserId and on to crash reports, tracking, customer support and the preferences.
 */
#include "app/account/authentication_service.h"

#include <fmt/format.h>

#include "app/error/crash_reporting.h"
#include "app/support/customer_support_service.h"
#include "app/tracking/tracking_service.h"
#include "platform/base/log.h"
#include "platform/device/preferences.h"
#include "platform/services/accounts.h"

namespace Vexo::Pimlo {

static std::string TextOf(const AccountResult& result) {
  return result.outcome == AccountOutcome::Cancelled ? "It was cancelled" : result.FailureText();
}

Task<> FirebaseAuthenticationService::Authenticate() {
  if (!accounts->User()) {
    const AccountResult result = co_await accounts->SignInAnonymously();
    if (result.outcome != AccountOutcome::Ok)
      throw Error("The player has no account yet", std::make_exception_ptr(Error(TextOf(result))));
  }
  AdoptCurrentUser();
}

void FirebaseAuthenticationService::AdoptCurrentUser() {
  const std::optional<Account> user = accounts->User();
  if (!user) throw Error("The backend has signed nobody in");
  userId = user->id;
  LogInfo(fmt::format("User signed in successfully: {} ({})", user->name, user->id));
  crashlyticsService->SetUserId(user->id);
  trackingService->SetUserId(user->id);
  customerSupportService->SetUserId(user->id);
  // AppInfo::UserId reads this same key, so the info texts can show the id without access to this
  // service.
  preferences->Set("userId", user->id);
}

}  // namespace Vexo::Pimlo
