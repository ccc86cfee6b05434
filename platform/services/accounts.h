#pragma once

#include <string>
#include <vector>

#include "platform/services/local.h"

namespace Vexo::Platform {

// A player as the backend knows him.
struct Account {
  std::string id;
  std::string name;
  std::vector<std::string> providers;  // whose logins lead to this account

  bool IsLinkedTo(std::string_view provider) const;
};

// What a login with another company proves: made of its tokens.
struct Credential {
  std::string provider;
  std::vector<std::string> tokens;
};

// Only the first two are told apart by the game.
ENUMERATION(AccountError, Plain, CredentialAlreadyInUse = 10, ProviderAlreadyLinked = 15, NoSuchProvider = 16,
            UserNotFound = 17, NetworkRequestFailed = 20);

struct AccountFailure {
  std::optional<AccountError> code;  // none when the backend itself didn't fail
  std::string text;
  std::optional<Credential> updatedCredential;  // to sign in with instead, where the first one is used up
};

ENUMERATION(AccountOutcome, Plain, Ok, Cancelled, Failed);

struct AccountResult {
  AccountOutcome outcome = AccountOutcome::Ok;
  std::vector<AccountFailure> failures;

  // The texts of all failures, with blanks between them.
  std::string FailureText() const;
};

// Sign-in with the backend.
class Accounts {
 public:
  virtual ~Accounts() = default;

  virtual std::optional<Account> User() const = 0;
  virtual Credential MakeCredential(std::string provider, std::vector<std::string> tokens) const = 0;
  // A new account without any login, unless somebody is signed in.
  virtual Task<AccountResult> SignInAnonymously() = 0;
  virtual Task<AccountResult> SignIn(Credential credential) = 0;
  // Lets the login lead to the present account, too.
  virtual Task<AccountResult> Link(Credential credential) = 0;
  virtual Task<AccountResult> Unlink(std::string provider) = 0;
  virtual void SignOut() = 0;
};

// The server keeps the accounts, the device who is signed in. The first token of a credential tells whose it
// is.
class LocalAccounts final : public Accounts {
 public:
  explicit LocalAccounts(LocalServices& services);

  std::optional<Account> User() const override;
  Credential MakeCredential(std::string provider, std::vector<std::string> tokens) const override;
  Task<AccountResult> SignInAnonymously() override;
  Task<AccountResult> SignIn(Credential credential) override;
  Task<AccountResult> Link(Credential credential) override;
  Task<AccountResult> Unlink(std::string provider) override;
  void SignOut() override;

  // For tests. Choosing one account on two devices makes them one player's.
  void Choose(const std::string& id);
  Operation<AccountResult> anonymousSignIn, signIn, link, unlink;

 private:
  LocalServices& services;
};

}  // namespace Vexo::Platform
