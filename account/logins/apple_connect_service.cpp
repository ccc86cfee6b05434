/*
 * Runs the sign-in with Apple in two steps: the phone's login yields an identity, then
 * AuthenticateWithCredentialCommand uses it to link or sign in at the backend. One raw nonce ties
 * the steps together, since its hash goes to the phone and its plain text into the credential. The
 * outcome is kept in isLoggedIn, which Init first derives from the backend's account.
 */
#include "account/logins/apple_connect_service.h"

#include <random>

#include "account/logins/credential_sign_in.h"
#include "app/config/app_info.h"
#include "platform/base/digest.h"
#include "platform/services/in_time.h"
#include "platform/services/logins.h"

namespace Vexo::Pimlo {

static constexpr int nonceLength = 32;

static std::string_view TextOf(bool flag) { return flag ? "True" : "False"; }

void AppleConnectService::Init() {
  if (!platformSignIn->IsSupported() || appInfo->Instance().buildEnvironment != BuildEnvironment::Release)
    return;
  // The subscription is tied to the member `lifetime`, because the callback captures `this`.
  platformSignIn->credentialsRevoked.Add(lifetime, [this] { LogOut(); });
  isInitialized = true;
  isLoggedIn = IsAccountLinked();
  LogInfo(fmt::format("Apple authentication. Logged in? {}", TextOf(isLoggedIn)));
}

std::string AppleConnectService::ProviderId() const { return platformSignIn->ProviderId(); }

Task<> AppleConnectService::PerformLoginWithAppleIdAndFirebase() {
  LogInfo("Attempt log in with apple and firebase");
  const std::string rawNonce = GenerateRandomString(nonceLength);
  std::optional<PlatformIdentity> identity;
  // A NetworkError leaves `identity` empty and so ends like a login without an identity. Other
  // exceptions pass on to the caller.
  try {
    const auto login = platformSignIn->LogIn(GenerateSHA256NonceFromRawNonce(rawNonce), true);
    identity = co_await InTimeAfterReturn(phone, login, loginPatience);
  } catch (const NetworkError& error) {
    LogWarning(error.what());
  }
  if (identity) {
    LogInfo("Apple Auth: Got credential from login with apple id");
    co_await PerformFirebaseAuthentication(*identity, rawNonce);
  } else {
    LogInfo("Apple Auth: Couldn't get credential from login with apple id");
  }
  LogInfo(fmt::format("Is logged in?: {}", TextOf(isLoggedIn)));
}

// The arguments are taken by value because the coroutine still needs them after it has been
// suspended.
Task<> AppleConnectService::PerformFirebaseAuthentication(PlatformIdentity identity, std::string rawNonce) {
  const Credential credential =
      accounts->MakeCredential(ProviderId(), {identity.identityToken, rawNonce, identity.authorizationCode});
  // The command's result replaces isLoggedIn, whereas a login without an identity leaves the flag
  // as it was.
  isLoggedIn = co_await container->Create<AuthenticateWithCredentialCommand>()
                   ->Init(credential, AuthProviderType::Apple)
                   .Execute();
  LogInfo(isLoggedIn ? "Apple Authentication: Firebase auth completed"
                     : "Apple Authentication: Firebase auth failed");
}

std::string AppleConnectService::GenerateRandomString(int length) {
  if (length <= 0) throw Error("Expected nonce to have positive length");
  constexpr std::string_view alphabet = "0123456789ABCDEFGHIJKLMNOPQRSTUVXYZabcdefghijklmnopqrstuvwxyz-._";
  static_assert(alphabet.size() == 64, "Only then is every character equally likely");
  // The range of the device's unsigned values is a multiple of 64, so the remainder favours no
  // character. For example, 130 % 64 is 2 and picks '2', while 74 % 64 is 10 and picks 'A'.
  std::random_device source("/dev/urandom");
  std::string text;
  while (std::ssize(text) < length) text += alphabet[source() % alphabet.size()];
  return text;
}

std::string AppleConnectService::GenerateSHA256NonceFromRawNonce(std::string_view rawNonce) {
  return Sha256(rawNonce);
}

}  // namespace Vexo::Pimlo
