#include "platform/services/accounts.h"

#include <algorithm>

#include "platform/base/random.h"

namespace Vexo::Platform {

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

struct Book {
  std::vector<Member> members;

  Member* Find(const std::string& id) {
    const auto found =
        std::find_if(members.begin(), members.end(), [&](const Member& member) { return member.id == id; });
    return found == members.end() ? nullptr : &*found;
  }
  Member* OwnerOf(const Login& login) {
    const auto found = std::find_if(members.begin(), members.end(), [&](const Member& member) {
      return std::find(member.logins.begin(), member.logins.end(), login) != member.logins.end();
    });
    return found == members.end() ? nullptr : &*found;
  }
  Member& Add(std::string id = NewId().Text()) { return members.emplace_back(Member{.id = std::move(id)}); }
  void Fields(FieldVisitor& f) { f("Accounts", members); }
};

}  // namespace

static Book ReadBook(const LocalServices& services) {
  return ReadRecord<Book>(services.ServerFile("accounts.json"));
}

static void WriteBook(const LocalServices& services, const Book& book) {
  WriteRecord(services.ServerFile("accounts.json"), book);
}

static std::string UserId(const LocalServices& services) {
  return ReadFile(services.DeviceFile("account.txt")).value_or("");
}

static AccountResult Failure(AccountError code, std::string text) {
  return {AccountOutcome::Failed, {{.code = code, .text = std::move(text)}}};
}

LocalAccounts::LocalAccounts(LocalServices& services)
    : anonymousSignIn(services, "Accounts.SignInAnonymously"),
      signIn(services, "Accounts.SignIn"),
      link(services, "Accounts.Link"),
      unlink(services, "Accounts.Unlink"),
      services(services) {}

std::optional<Account> LocalAccounts::User() const {
  Book book = ReadBook(services);
  const Member* member = book.Find(UserId(services));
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
    Book book = ReadBook(services);
    if (book.Find(UserId(services))) return {};
    const std::string id = book.Add().id;
    WriteBook(services, book);
    Choose(id);
    return {};
  });
}

static std::string TokenOf(const Credential& credential) {
  return credential.tokens.empty() ? std::string() : credential.tokens.front();
}

Task<AccountResult> LocalAccounts::SignIn(Credential credential) {
  return signIn.Call(credential.provider, [&]() -> AccountResult {
    Book book = ReadBook(services);
    const Login login{credential.provider, TokenOf(credential)};
    if (!book.OwnerOf(login)) book.Add().logins = {login};
    WriteBook(services, book);
    Choose(book.OwnerOf(login)->id);
    return {};
  });
}

Task<AccountResult> LocalAccounts::Link(Credential credential) {
  return link.Call(credential.provider, [&]() -> AccountResult {
    Book book = ReadBook(services);
    Member* member = book.Find(UserId(services));
    const Login login{credential.provider, TokenOf(credential)};
    if (!member) return Failure(AccountError::UserNotFound, "Nobody is signed in");
    if (member->With(login.provider))
      return Failure(AccountError::ProviderAlreadyLinked, "The account has a login of " + login.provider);
    if (book.OwnerOf(login))
      return Failure(AccountError::CredentialAlreadyInUse, "The login leads to another account");
    member->logins.push_back(login);
    WriteBook(services, book);
    return {};
  });
}

Task<AccountResult> LocalAccounts::Unlink(std::string provider) {
  return unlink.Call(provider, [&]() -> AccountResult {
    Book book = ReadBook(services);
    Member* member = book.Find(UserId(services));
    if (!member || !member->With(provider))
      return Failure(AccountError::NoSuchProvider, "The account has no login of " + provider);
    std::erase_if(member->logins, [&](const Login& login) { return login.provider == provider; });
    WriteBook(services, book);
    return {};
  });
}

void LocalAccounts::SignOut() {
  services.Note("Accounts.SignOut");
  std::filesystem::remove(services.DeviceFile("account.txt"));
}

void LocalAccounts::Choose(const std::string& id) {
  Book book = ReadBook(services);
  if (!book.Find(id)) {
    book.Add(id);
    WriteBook(services, book);
  }
  WriteFile(services.DeviceFile("account.txt"), id);
}

}  // namespace Vexo::Platform
