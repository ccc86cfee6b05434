/*
 * Ties a provider's credential to the player's account at the backend. It tries to link first:
 * success goes on to SignInSuccess, a cancellation ends quietly, and otherwise the failures decide
 * between signing in to the login's own account and an error popup. Both successful paths meet in
 * SignInSuccess, which tracks the login and synchronises the game. The member `credential` is
 * shared between the steps: DoesNeedSignInInstead may replace it, so it must run before
 * SignInInstead uses it.
 */
#include "account/logins/credential_sign_in.h"

#include "app/account/authentication_service.h"
#include "app/core/time_service.h"
#include "app/error/crash_reporting.h"
#include "app/life/reload_application_command.h"
#include "app/scene/scene_controller_service.h"
#include "app/support/customer_support_service.h"
#include "app/text/loca_keys.h"
#include "state/cloud/cloud_game_state.h"
#include "state/saving/game_state_service.h"
#include "state/tracking/shared_tracking_command.h"
#include "ui/popups/blocking_overlay_scene_controller.h"
#include "ui/popups/popup_message_scene_controller.h"

namespace Vexo::Pimlo {

using CrashlyticsHelper::LogToCrashlytics;

// Reports a login that has worked. `is_new_link` is "True" after a link and "False" after the
// sign-in that takes its place.
class TrackingThirdPartyLoginCommand final : public PimloSharedTrackingCommand {
 public:
  void Init(AuthProviderType provider, bool isNewLink) {
    SetEventId("state_selection");
    AddGlobalPlayerProgressionParameters();
    AddTrackingParameter("provider", provider);
    AddTrackingParameter("is_new_link", isNewLink ? "True" : "False");
  }
};

// Reports each failure, and returns the text for customer support.
static std::string ReportLinkFailure(const AccountResult& link) {
  // An Ok outcome that still carries failures ends here, for instance. Only this fixed text is
  // then reported, not the failures' own.
  if (link.outcome != AccountOutcome::Failed) {
    const std::string text = "3rd party linking - failed without being marked faulty.";
    LogToCrashlytics(text);
    return text;
  }
  std::string text;
  for (const AccountFailure& failure : link.failures) {
    LogToCrashlytics("3rd party linking - failed " + failure.text);
    // A space follows each text, so the failures "a" and "b" give "a b ".
    text += failure.text + " ";
  }
  return text;
}

// Call this before Execute. It returns the command itself so that both calls can be chained.
AuthenticateWithCredentialCommand& AuthenticateWithCredentialCommand::Init(Credential newCredential,
                                                                           AuthProviderType newProvider) {
  credential = std::move(newCredential);
  provider = newProvider;
  return *this;
}

Task<bool> AuthenticateWithCredentialCommand::ExecuteInternal() {
  LogInfo("3rd party linking - started");
  LogInfo(provider == AuthProviderType::Apple ? "3rd party linking - Apple special link"
                                              : "3rd party linking - Non apple mundane link");
  const AccountResult link = co_await AnswerInTime(accounts->Link(credential));
  if (link.outcome == AccountOutcome::Cancelled) {
    LogInfo("3rd party linking - cancelled");
    co_return false;
  }
  // Ok alone is not enough: with failures attached, the result goes through the same checks as a
  // failed link.
  if (link.outcome == AccountOutcome::Ok && link.failures.empty()) {
    LogInfo("3rd party linking new - success");
    co_await SignInSuccess(true);
    co_return true;
  }
  if (DoesNeedSignInInstead(link.failures)) co_return co_await SignInInstead();
  co_await ShowErrorPopup(ReportLinkFailure(link));
  co_return false;
}

// Works in two passes. For Apple, the first failure that brings an updated credential settles it,
// whatever its code. Otherwise the first failure with a code decides alone: no code followed by
// ProviderAlreadyLinked gives true, but a different code ahead of ProviderAlreadyLinked gives
// false.
bool AuthenticateWithCredentialCommand::DoesNeedSignInInstead(const std::vector<AccountFailure>& failures) {
  for (const AccountFailure& failure : failures) {
    if (provider != AuthProviderType::Apple || !failure.updatedCredential) continue;
    credential = *failure.updatedCredential;
    LogInfo("3rd party linking - credentials updated from special apple linking attempt");
    return true;
  }
  // Only the first failure of the backend itself counts.
  for (const AccountFailure& failure : failures) {
    if (!failure.code) continue;
    LogInfo("3rd party linking error code" + NameOf(*failure.code));
    return failure.code == AccountError::CredentialAlreadyInUse ||
           failure.code == AccountError::ProviderAlreadyLinked;
  }
  // No failure had a code, so nothing suggests that a sign-in would help, and the caller shows the
  // error popup.
  return false;
}

Task<bool> AuthenticateWithCredentialCommand::SignInInstead() {
  LogInfo("3rd party linking - signin needed");
  container->Get<CloudGameState>()->NoteLogins();
  const AccountResult signIn = co_await AnswerInTime(accounts->SignIn(credential));
  if (signIn.outcome == AccountOutcome::Cancelled) {
    LogWarning("3rd party signin - cancelled");
    co_return false;
  }
  if (signIn.outcome == AccountOutcome::Failed) {
    LogToCrashlytics("3rd party signin - failed." + signIn.FailureText());
    co_await ShowErrorPopup(signIn.FailureText());
    co_return false;
  }
  LogInfo("3rd party signin - success");
  co_await authenticationService->Authenticate();  // It takes over the user who is signed in now.
  // Synchronising comes after the new user has been taken over, so that it works with that
  // account's game.
  co_await SignInSuccess(false);
  co_return true;
}

Task<> AuthenticateWithCredentialCommand::SignInSuccess(bool isNewLink) {
  // The event is sent first because the synchronisation below may end in a restart.
  trackingService->Send<TrackingThirdPartyLoginCommand>(provider, isNewLink);
  const bool needsRestart = co_await container->Get<IGameStateService>()->SynchronizeGameStates();
  if (needsRestart) container->Create<ReloadApplicationCommand>()->Execute();
}

// The text is taken by value because it is still needed after the player has answered.
Task<> AuthenticateWithCredentialCommand::ShowErrorPopup(std::string errorText) {
  auto* scenes = container->Get<SceneControllerService>();
  auto* popup = co_await scenes->OpenAsync<PopupMessageSceneController>();
  // The login commands run behind the blocking overlay, so it is lifted while the player reads the
  // popup. The guard acts when this function ends, which is after support has been opened.
  const OnLeave overlayBack = LiftBlockingOverlay(*scenes);
  const PopupResult answer =
      co_await popup->ShowAndAwait(LocaKeys::PopupMessage_Title_MiscError3rdPartyConnect,
                                   LocaKeys::PopupMessage_Body_MiscError3rdPartyConnect,
                                   LocaKeys::PopupMessage_Button_Contact, LocaKeys::General_Button_Ok);
  if (answer == PopupResult::Confirmed) OpenSupport(errorText);
}

void AuthenticateWithCredentialCommand::OpenSupport(const std::string& errorText) {
  using namespace CustomerSupportConstants;
  auto* support = container->Get<ICustomerSupportService>();
  // The tag and the error details are set before the conversation opens, so that they are in place
  // when it starts.
  support->AddTag(Tags::ThirdPartyConnect);
  support->SetMetaData(
      {{ErrorMessage, errorText}, {ErrorDateTime, container->Get<TimeService>()->UtcNow().Text()}});
  support->ShowConversation();
}

}  // namespace Vexo::Pimlo
