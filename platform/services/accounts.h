#pragma once

#include <string>
#include <vector>

#include "platform/services/local.h"

namespace Vexo {

// Accounts is the port for signing in with the backend, and LocalAccounts is its embedded implementation.

// A player's account on the backend.
struct Account {
  std::string id;
  std::string name;
  std::vector<std::string> providers;  // the login providers that are linked to this account

  bool IsLinkedTo(std::string_view provider) const;
};

// The proof of a login with another company, made of that login's tokens.
struct Credential {
  std::string provider;
  std::vector<std::string> tokens;
};

// The game handles only the first two specially.
ENUMERATION(AccountError, Plain, CredentialAlreadyInUse = 10, ProviderAlreadyLinked = 15, NoSuchProvider = 16,
            UserNotFound = 17, NetworkRequestFailed = 20);

struct AccountFailure {
  std::optional<AccountError> code;  // empty when the failure is not the backend's
  std::string text;
  std::optional<Credential> updatedCredential;  // replaces a credential that was used up
};

ENUMERATION(AccountOutcome, Plain, Ok, Cancelled, Failed);

struct AccountResult {
  AccountOutcome outcome = AccountOutcome::Ok;
  std::vector<AccountFailure> failures;

  // Joins the texts of all failures with spaces.
  std::string FailureText() const;
};

class Accounts {
 public:
  virtual ~Accounts() = default;

  virtual std::optional<Account> User() const = 0;
  virtual Credential MakeCredential(std::string provider, std::vector<std::string> tokens) const = 0;
  // Creates an account without any login, unless somebody is already signed in.
  virtual Task<AccountResult> SignInAnonymously() = 0;
  virtual Task<AccountResult> SignIn(Credential credential) = 0;
  // Links the login to the current account.
  virtual Task<AccountResult> Link(Credential credential) = 0;
  virtual Task<AccountResult> Unlink(std::string provider) = 0;
  virtual void SignOut() = 0;
};

// Gives the answer to a call of Accounts, or a failure when the backend keeps silent.
Task<AccountResult> AnswerInTime(Task<AccountResult> call);

// The server stores the accounts, and the device stores who is signed in. The first token of a credential
// identifies its owner.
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

  // Tests sign in to an account with this. Choosing the same account on two devices gives them the same
  // player.
  void Choose(const std::string& id);
  Operation<AccountResult> anonymousSignIn, signIn, link, unlink;

 private:
  LocalServices& services;
};

}  // namespace Vexo
