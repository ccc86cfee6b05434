#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/base/event.h"
#include "platform/services/local.h"

namespace Vexo {

// SocialLogin and PlatformSignIn are the ports for logging in with another company's account. Each is
// followed by an embedded implementation.

// The login has succeeded if there is no error and it was not cancelled.
struct SocialLoginResult {
  std::string error;
  bool isCancelled = false;
};

// The login with a social network. Its access token makes a credential for Accounts.
class SocialLogin {
 public:
  virtual ~SocialLogin() = default;

  // The name by which Accounts knows this provider.
  virtual std::string ProviderId() const = 0;
  // Call this once per process, before any login. IsInitialized tells whether it has worked.
  virtual Task<> Init() = 0;
  virtual bool IsInitialized() const = 0;

  // The token is empty unless the player is logged in. A login outlives the process.
  virtual std::optional<std::string> AccessToken() const = 0;
  virtual void RefreshAccessToken() = 0;
  virtual Task<SocialLoginResult> LogIn(std::vector<std::string> permissions) = 0;
  virtual void LogOut() = 0;
};

struct PlatformIdentity {
  std::string identityToken, authorizationCode;
};

// The sign-in that the phone's maker offers; Android has none. Its tokens make a credential for Accounts,
// with the identity token first.
class PlatformSignIn {
 public:
  virtual ~PlatformSignIn() = default;

  virtual std::string ProviderId() const = 0;
  virtual bool IsSupported() const = 0;
  // The result is empty when the sign-in was cancelled or has failed.
  virtual Task<std::optional<PlatformIdentity>> LogIn(std::string hashedNonce, bool includeFullName) = 0;

  // The player has withdrawn the sign-in in the phone's settings.
  Event<> credentialsRevoked;
};

// The player chooses one of two made-up accounts, whose name is its token. Choosing the same one on two
// devices that share a server gives them the same player.
class LocalSocialLogin final : public SocialLogin {
 public:
  explicit LocalSocialLogin(LocalServices& services);

  std::string ProviderId() const override { return "social.theatre.example"; }
  Task<> Init() override;
  bool IsInitialized() const override { return isInitialized; }
  std::optional<std::string> AccessToken() const override;
  void RefreshAccessToken() override { services.Note("SocialLogin.RefreshAccessToken"); }
  Task<SocialLoginResult> LogIn(std::vector<std::string> permissions) override;
  void LogOut() override;

  // Tests script these operations.
  Operation<bool> init;          // whether it works
  Operation<std::string> logIn;  // the chosen account, without the sheet; empty for a cancelled login

 private:
  LocalServices& services;
  bool isInitialized = false;
};

// Offers the same two accounts, on every platform but Android.
class LocalPlatformSignIn final : public PlatformSignIn {
 public:
  LocalPlatformSignIn(LocalServices& services, const std::string& platform)
      : logIn(services, "PlatformSignIn.LogIn"), isSupported(platform != "Android") {}

  std::string ProviderId() const override { return "platform.theatre.example"; }
  bool IsSupported() const override { return isSupported; }
  Task<std::optional<PlatformIdentity>> LogIn(std::string hashedNonce, bool includeFullName) override;

  // Tests use these. `logIn` works like that of LocalSocialLogin.
  void SetSupported(bool supported) { isSupported = supported; }
  Operation<std::string> logIn;

 private:
  bool isSupported;
};

}  // namespace Vexo
