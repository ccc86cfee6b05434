#include "platform/services/accounts.h"

#include <algorithm>
#include <array>
#include <ranges>

#include "platform/async/run.h"
#include "platform/base/random.h"

namespace Vexo {

namespace {

struct Login {
  std::string provider, token;

  bool operator==(const Login&) const = default;
  void Fields(FieldVisitor& f) {
    f("Provider", provider);
    f("Token", token);
  }
};

struct Member {
  std::string id, name;
  std::vector<Login> logins;

  const Login* With(std::string_view provider) const {
    const auto found = std::find_if(logins.begin(), logins.end(),
                                    [&](const Login& login) { return login.provider == provider; });
    return found == logins.end() ? nullptr : &*found;
  }
  void Fields(FieldVisitor& f) {
    f("Id", id);
    f("Name", name);
    f("Logins", logins);
  }
};

}  // namespace

static const std::string memberPrefix = "accounts/";

// Who is signed in stands in both files. The first is written first and removed last, so it holds where they
// differ.
static constexpr std::array userFiles{"account.txt", "account_copy.txt"};

static std::optional<Member> ReadMember(const std::string& key, const std::string& text) {
  try {
    return ReadJson<Member>(text, key);
  } catch (const Error& error) {
    LogWarning(error.what());
    return std::nullopt;
  }
}

static std::optional<Member> FindMember(LocalServices& services, const std::string& id) {
  const std::optional<std::string> text = services.Server().Get(memberPrefix + id);
  if (!text) return std::nullopt;
  // A damaged record costs the logins, but not the way to the saved game.
  return ReadMember(memberPrefix + id, *text).value_or(Member{.id = id});
}

static std::optional<Member> OwnerOf(LocalServices& services, const Login& login) {
  for (const auto& [key, text] : services.Server().StartingWith(memberPrefix)) {
    const std::optional<Member> member = ReadMember(key, text);
    if (member && std::ranges::find(member->logins, login) != member->logins.end()) return member;
  }
  return std::nullopt;
}

static void Keep(LocalServices& services, const Member& member) {
  services.Server().Put(memberPrefix + member.id, WriteJson(member));
}

static void WriteUser(const LocalServices& services, const std::string& id) {
  for (const char* name : userFiles)
    if (ReadFile(services.DeviceFile(name)) != id) WriteFile(services.DeviceFile(name), id);
}

// A file that names no account of the server is damaged, and is restored from the other.
static std::optional<Member> SignedIn(LocalServices& services) {
  for (const char* name : userFiles) {
    const std::optional<Member> member =
        FindMember(services, ReadFile(services.DeviceFile(name)).value_or(""));
    if (!member) continue;
    try {
      WriteUser(services, member->id);
    } catch (const Error& error) {
      LogWarning(error.what());
    }
    return member;
  }
  return std::nullopt;
}

// Two devices that ask at the same moment are served one after the other.
static AccountResult InTransaction(LocalServices& services, const std::function<AccountResult()>& work) {
  AccountResult result;
  services.Server().Transaction([&] { result = work(); });
  return result;
}

static AccountResult Failure(AccountError code, std::string text) {
  return {AccountOutcome::Failed, {{.code = code, .text = std::move(text)}}};
}

bool Account::IsLinkedTo(std::string_view provider) const {
  return std::ranges::find(providers, provider) != providers.end();
}

std::string AccountResult::FailureText() const {
  std::string text;
  for (const AccountFailure& failure : failures) text += (text.empty() ? "" : " ") + failure.text;
  return text;
}

Task<AccountResult> AnswerInTime(Task<AccountResult> call) {
  constexpr float patience = 10;  // in seconds
  const std::size_t first = co_await WhenAny(call, Seconds(patience));
  if (first != 0) co_return Failure(AccountError::NetworkRequestFailed, "The backend did not answer in time");
  co_return co_await call;
}

LocalAccounts::LocalAccounts(LocalServices& services)
    : anonymousSignIn(services, "Accounts.SignInAnonymously"),
      signIn(services, "Accounts.SignIn"),
      link(services, "Accounts.Link"),
      unlink(services, "Accounts.Unlink"),
      services(services) {}

std::optional<Account> LocalAccounts::User() const {
  const std::optional<Member> member = SignedIn(services);
  if (!member) return std::nullopt;
  Account account{.id = member->id, .name = member->name};
  for (const Login& login : member->logins) account.providers.push_back(login.provider);
  return account;
}

Credential LocalAccounts::MakeCredential(std::string provider, std::vector<std::string> tokens) const {
  return {std::move(provider), std::move(tokens)};
}

Task<AccountResult> LocalAccounts::SignInAnonymously() {
  return anonymousSignIn.Call("", [this]() -> AccountResult {
    if (!SignedIn(services)) Choose(NewId().Text());
    return {};
  });
}

static Login LoginOf(const Credential& credential) {
  return {credential.provider, credential.tokens.empty() ? std::string() : credential.tokens.front()};
}

Task<AccountResult> LocalAccounts::SignIn(Credential credential) {
  return signIn.Call(credential.provider, [&]() -> AccountResult {
    const Login login = LoginOf(credential);
    Member member;
    services.Server().Transaction([&] {
      member = OwnerOf(services, login).value_or(Member{.id = NewId().Text(), .logins = {login}});
      Keep(services, member);
    });
    WriteUser(services, member.id);
    return {};
  });
}

static AccountResult AddLogin(LocalServices& services, const Login& login) {
  std::optional<Member> member = SignedIn(services);
  if (!member) return Failure(AccountError::UserNotFound, "Nobody is signed in");
  if (member->With(login.provider))
    return Failure(AccountError::ProviderAlreadyLinked, "The account has a login of " + login.provider);
  if (OwnerOf(services, login))
    return Failure(AccountError::CredentialAlreadyInUse, "The login leads to another account");
  member->logins.push_back(login);
  Keep(services, *member);
  return {};
}

static AccountResult RemoveLogin(LocalServices& services, const std::string& provider) {
  std::optional<Member> member = SignedIn(services);
  if (!member || !member->With(provider))
    return Failure(AccountError::NoSuchProvider, "The account has no login of " + provider);
  std::erase_if(member->logins, [&](const Login& login) { return login.provider == provider; });
  Keep(services, *member);
  return {};
}

Task<AccountResult> LocalAccounts::Link(Credential credential) {
  return link.Call(credential.provider, [&] {
    return InTransaction(services, [&] { return AddLogin(services, LoginOf(credential)); });
  });
}

Task<AccountResult> LocalAccounts::Unlink(std::string provider) {
  return unlink.Call(
      provider, [&] { return InTransaction(services, [&] { return RemoveLogin(services, provider); }); });
}

void LocalAccounts::SignOut() {
  services.Note("Accounts.SignOut");
  for (const char* name : userFiles | std::views::reverse) std::filesystem::remove(services.DeviceFile(name));
}

void LocalAccounts::Choose(const std::string& id) {
  if (!FindMember(services, id)) Keep(services, {.id = id});
  WriteUser(services, id);
}

}  // namespace Vexo
