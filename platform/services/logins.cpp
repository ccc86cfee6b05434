/*
 * Runs both logins through ChooseAccount, which asks the player on a sheet and hands the choice to
 * the login's operation; an empty account then means a cancelled login. The social login must be
 * initialized first, and one file on the device holds its state: LogIn writes it, AccessToken
 * reads it and LogOut removes it. Both LogIn methods catch exceptions: one returns the text, the
 * other logs it and returns no identity.
 */
#include "platform/services/logins.h"

#include <fmt/ranges.h>

#include "platform/base/random.h"
#include "platform/services/system_sheets.h"

namespace Vexo {

static constexpr std::string_view socialAccountFile = "social_account.txt";

// Gives the chosen account, or an empty text when the player cancelled.
static Task<std::string> ChooseAccount(Operation<std::string>* logIn, std::string arguments) {
  std::optional<std::string> chosen;
  if (!logIn->IsScripted()) chosen = co_await SystemSheets::Current().ChooseAccount();
  // The lambda may refer to `chosen` because this coroutine keeps its locals until the call has
  // finished.
  co_return co_await logIn->Call(arguments, [&] { return chosen.value_or(""); });
}

LocalSocialLogin::LocalSocialLogin(LocalServices& services)
    : init(services, "SocialLogin.Init"), logIn(services, "SocialLogin.LogIn"), services(services) {}

Task<> LocalSocialLogin::Init() {
  isInitialized = co_await init.Call("", [] { return true; });
}

std::optional<std::string> LocalSocialLogin::AccessToken() const {
  // A file left by an earlier process gives no token until Init has worked.
  return isInitialized ? ReadFile(services.DeviceFile(socialAccountFile)) : std::nullopt;
}

Task<SocialLoginResult> LocalSocialLogin::LogIn(std::vector<std::string> permissions) {
  SocialLoginResult result;
  try {
    if (!isInitialized) throw Error("The social login is not initialized");
    const std::string arguments = fmt::format("{}", fmt::join(permissions, " "));
    const std::string account = co_await ChooseAccount(&logIn, arguments);
    // An exception skips this line, so isCancelled stays false for a failed login.
    result.isCancelled = account.empty();
    if (!account.empty()) WriteFile(services.DeviceFile(socialAccountFile), account);
  } catch (const std::exception& error) {
    result.error = error.what();
  }
  co_return result;
}

void LocalSocialLogin::LogOut() {
  services.Note("SocialLogin.LogOut");
  // Removing a missing file is not an error, so a second logout does no harm.
  std::filesystem::remove(services.DeviceFile(socialAccountFile));
}

Task<std::optional<PlatformIdentity>> LocalPlatformSignIn::LogIn(std::string hashedNonce, bool) {
  std::optional<PlatformIdentity> identity;
  try {
    if (!isSupported) throw Error("This phone has no such sign-in");
    const std::string account = co_await ChooseAccount(&logIn, hashedNonce);
    if (!account.empty()) identity = PlatformIdentity{account, NewId().Text()};
  } catch (const std::exception& error) {
    LogWarning(error.what());
  }
  co_return identity;
}

}  // namespace Vexo
