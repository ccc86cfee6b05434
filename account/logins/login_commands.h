#pragma once

#include "app/core/command.h"
#include "platform/services/forward.h"

namespace Vexo::Pimlo {

class AppleConnectService;
class FacebookService;

// FacebookLoginCommand logs in and links the account, behind the blocking overlay. It needs the input gate
// open, and it may end in a restart with another account's game. If the link fails, the player is logged out
// again.
class FacebookLoginCommand final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(container, accounts, facebookService); }

 private:
  Task<> ExecuteInternal() override;
  Task<> LogIn();

  Container* container = nullptr;
  Accounts* accounts = nullptr;
  FacebookService* facebookService = nullptr;
};

// Does the same for the sign-in with Apple.
class AppleLoginCommand final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(container, appleConnectService); }

 private:
  Task<> ExecuteInternal() override;
  Task<> LogIn();

  Container* container = nullptr;
  AppleConnectService* appleConnectService = nullptr;
};

// Removes the sign-in with Apple from the account. When the backend refuses, the player stays logged in.
class AppleUnlinkCommandAsync final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(accounts, appleConnectService); }

 private:
  Task<> ExecuteInternal() override;

  Accounts* accounts = nullptr;
  AppleConnectService* appleConnectService = nullptr;
};

// Removes the social login from its account, and logs out. No screen offers this: the toggle in the settings
// only logs out.
class FacebookUnlinkCommand final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(container, accounts, facebookService); }

 private:
  Task<> ExecuteInternal() override;
  Task<> UnlinkAndLogOut();

  Container* container = nullptr;
  Accounts* accounts = nullptr;
  FacebookService* facebookService = nullptr;
};

}  // namespace Vexo::Pimlo
