/*
 * Carries out the login and unlink requests for both providers. The Facebook login gets a token
 * from its service and then runs the credential command itself, while Apple's service does both
 * steps on its own. After either login the other provider's service follows the account, which may
 * have changed. Unlinking goes through Report, which awaits the backend, logs the outcome and
 * reduces it to a bool.
 */
#include "account/logins/login_commands.h"

#include "account/logins/apple_connect_service.h"
#include "account/logins/credential_sign_in.h"
#include "account/logins/facebook_service.h"
#include "app/error/crash_reporting.h"
#include "app/scene/scene_controller_service.h"
#include "ui/popups/blocking_overlay_scene_controller.h"
#include "ui/popups/popup_toast_scene_controller.h"

namespace Vexo::Pimlo {

// Makes one attempt at a service that is not initialized yet. Failure is reported and returned as
// false, so callers must check the result.
static Task<bool> EnsureInitialized(FacebookService* facebookService) {
  if (!facebookService->IsInitialized()) co_await facebookService->Init();
  if (!facebookService->IsInitialized()) CrashlyticsHelper::LogToCrashlytics("Failed to initialize Facebook");
  co_return facebookService->IsInitialized();
}

// Call this only while there is an access token, because `value()` throws without one.
static Credential CredentialOf(const FacebookService& facebookService, const Accounts& accounts) {
  return accounts.MakeCredential(facebookService.ProviderId(), {facebookService.AccessToken().value()});
}

// Awaits a call of the backend, logs how it has ended, and returns whether it has worked.
static Task<bool> Report(Accounts* accounts, Task<AccountResult> call, std::string_view name,
                         std::string_view success) {
  const AccountResult result = co_await AnswerInTime(call);
  if (result.outcome == AccountOutcome::Cancelled) {
    LogInfo(fmt::format("{} was canceled.", name));
  } else if (result.outcome == AccountOutcome::Failed) {
    CrashlyticsHelper::LogToCrashlytics(
        fmt::format("{} encountered an error: {}", name, result.FailureText()));
  } else {
    // Should there be no user, an empty Account stands in, so the log line can still be written.
    const Account user = accounts->User().value_or(Account());
    LogInfo(fmt::format("{}: {} ({})", success, user.name, user.id));
  }
  co_return result.outcome == AccountOutcome::Ok;
}

static Task<bool> Unlink(Accounts* accounts, const ThirdPartyAuthenticationService& provider) {
  // Report is a coroutine that takes its texts as string views, so they must outlive it, as these
  // literals do.
  return Report(accounts, accounts->Unlink(provider.ProviderId()), "UnlinkAsync",
                "Credentials successfully unlinked from user");
}

Task<> FacebookLoginCommand::ExecuteInternal() {
  // The lambda captures `this`, so the command must live until the returned task has ended.
  return RunBehindBlockingOverlay(container, [this] { return LogIn(); });
}

Task<> FacebookLoginCommand::LogIn() {
  const bool isInitialized = co_await EnsureInitialized(facebookService);
  if (!isInitialized) co_return;
  co_await facebookService->Login();
  // Login returns no result, so the flag tells whether there is anything to link.
  if (!facebookService->IsLoggedIn()) co_return;
  const Credential credential = CredentialOf(*facebookService, *accounts);
  bool isLinked = false;
  // The guard acts on every way out from here, including an exception during the link. `isLinked`
  // is declared before it and so still exists when the guard reads it.
  const OnLeave logOutUnlessLinked([&] {
    if (!isLinked) facebookService->LogOut();
  });
  isLinked = co_await container->Create<AuthenticateWithCredentialCommand>()
                 ->Init(credential, AuthProviderType::Facebook)
                 .Execute();
  // This also runs after a failed link. FollowAccount can clear Apple's flag but never sets it.
  container->Get<AppleConnectService>()->FollowAccount();
}

Task<> AppleLoginCommand::ExecuteInternal() {
  return RunBehindBlockingOverlay(container, [this] { return LogIn(); });
}

Task<> AppleLoginCommand::LogIn() {
  co_await appleConnectService->PerformLoginWithAppleIdAndFirebase();
  container->Get<FacebookService>()->FollowAccount();
}

Task<> AppleUnlinkCommandAsync::ExecuteInternal() {
  const bool isUnlinked = co_await Unlink(accounts, *appleConnectService);
  if (isUnlinked) appleConnectService->LogOut();
}

Task<> FacebookUnlinkCommand::ExecuteInternal() {
  return RunBehindBlockingOverlay(container, [this] { return UnlinkAndLogOut(); });
}

Task<> FacebookUnlinkCommand::UnlinkAndLogOut() {
  const bool isInitialized = co_await EnsureInitialized(facebookService);
  if (!isInitialized) co_return;
  // Without a token no credential can be made for the sign-in below.
  if (!facebookService->AccessToken())
    co_return co_await ShowToast(container->Get<SceneControllerService>(), "Not connected");

  const std::optional<Account> user = accounts->User();
  // Unlinking acts on the backend's current user. If there is none, or it is not linked to this
  // login, the login's own account has to be signed in first.
  if (!user || !user->IsLinkedTo(facebookService->ProviderId())) {
    const Task<AccountResult> signIn = accounts->SignIn(CredentialOf(*facebookService, *accounts));
    co_await Report(accounts, signIn, "SignInWithCredentialAsync", "User signed in successfully");
  }
  co_await Unlink(accounts, *facebookService);
  // Unlike the command for Apple, this logs out whether or not the backend has agreed.
  facebookService->LogOut();
}

}  // namespace Vexo::Pimlo
