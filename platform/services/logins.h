#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/base/event.h"
#include "platform/services/local.h"

namespace Vexo::Platform {

// With none of these the player is logged in.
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
  // Once per process. IsInitialized tells whether it has worked; nobody is logged in before.
  virtual Task<> Init() = 0;
  virtual bool IsInitialized() const = 0;

  // None unless the player is logged in. A login outlives the process.
  virtual std::optional<std::string> AccessToken() const = 0;
  virtual void RefreshAccessToken() = 0;
  virtual Task<SocialLoginResult> LogIn(std::vector<std::string> permissions) = 0;
  virtual void LogOut() = 0;
};

struct PlatformIdentity {
  std::string identityToken, authorizationCode;
};

// The sign-in that belongs to the other kind of phone. What it answers makes a credential for Accounts, with
// the identity token first.
class PlatformSignIn {
 public:
  virtual ~PlatformSignIn() = default;

  virtual std::string ProviderId() const = 0;
  virtual bool IsSupported() const = 0;
  // None when it was cancelled or has failed.
  virtual Task<std::optional<PlatformIdentity>> LogIn(std::string hashedNonce, bool includeFullName) = 0;

  // The player has withdrawn the sign-in in the phone's settings.
  Event<> credentialsRevoked;
};

// The player chooses one of two made-up accounts, whose name is its token. Choosing the same on two devices
// that share a server makes them one player's.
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

  // For tests.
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

  // For tests. The operation is like that of the social login.
  void SetSupported(bool supported) { isSupported = supported; }
  Operation<std::string> logIn;

 private:
  bool isSupported;
};

}  // namespace Vexo::Platform
