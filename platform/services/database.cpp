#include "platform/services/database.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/base/random.h"
#include "platform/base/text.h"

namespace Vexo {

DatabasePath::DatabasePath(std::string_view name) : text(name) {
  const auto isSpecial = [](unsigned char letter) { return letter < ' ' || letter == '/' || letter == '.'; };
  if (name.empty() || std::ranges::any_of(name, isSpecial))
    throw Error(fmt::format("\"{}\" can't be a name in the database", name));
}

DatabasePath DatabasePath::operator/(std::string_view name) const {
  DatabasePath child = *this;
  child.text += "/" + DatabasePath(name).text;
  return child;
}

// How the tree lies in the entries. A value is kept as the text that was written, under its path, and no
// entry lies below another. After "a/b" = {"c":1} and "a/d" = 2 there are two entries. "a" is then put
// together from both, "a/b/c" is looked up inside the first, and writing "a/b/e" changes the first.

namespace {

// An entry that holds a path somewhere inside its value.
struct Holder {
  std::string key;
  Json value;
  std::vector<std::string_view> steps;  // from the entry down to the path
};

}  // namespace

static std::optional<Holder> HolderOf(const KeyValueStore& entries, std::string_view path) {
  for (std::size_t slash = path.find('/'); slash != path.npos; slash = path.find('/', slash + 1)) {
    const std::string key(path.substr(0, slash));
    if (const std::optional<std::string> text = entries.Get(key))
      return Holder{key, Json::Parse(*text, key), Split(path.substr(slash + 1), '/')};
  }
  return std::nullopt;
}

// An empty text removes the value.
static void SetInside(Json& root, const std::vector<std::string_view>& steps, const std::string& json) {
  Json* parent = &root;
  for (std::size_t i = 0; i < steps.size(); i++) {
    if (!parent->AsObject()) *parent = Json::Object();
    if (i + 1 < steps.size()) parent = &(*parent)[steps[i]];
  }
  if (json.empty())
    std::erase_if(*parent->AsObject(), [&](const auto& member) { return member.first == steps.back(); });
  else
    (*parent)[steps.back()] = Json::Parse(json);
}

static std::string ValueAt(const KeyValueStore& entries, const std::string& path) {
  if (const std::optional<std::string> text = entries.Get(path)) return *text;
  if (const std::optional<Holder> holder = HolderOf(entries, path)) {
    const Json* value = &holder->value;
    for (std::string_view step : holder->steps) value = value ? value->Find(step) : nullptr;
    return value ? value->Text() : "";
  }
  Json children;
  for (const auto& [key, text] : entries.StartingWith(path + "/"))
    SetInside(children, Split(std::string_view(key).substr(path.size() + 1), '/'), text);
  return children.IsNull() ? "" : children.Text();
}

// Nobody clears up on the embedded server, so it keeps only the latest of what was pushed to a path.
static void DropOldSiblings(KeyValueStore& entries, const std::string& path) {
  constexpr std::size_t pushesKept = 50;
  KeyValueStore::Entries siblings = entries.StartingWith(path.substr(0, path.rfind('/') + 1));
  for (; siblings.size() > pushesKept; siblings.erase(siblings.begin()))
    entries.Erase(siblings.begin()->first);
}

LocalDatabase::LocalDatabase(LocalServices& services)
    : read(services, "Database.Read"),
      write(services, "Database.Write"),
      push(services, "Database.Push"),
      remove(services, "Database.Remove"),
      services(services),
      server(services.ServerFile("database.sqlite")) {}

std::string LocalDatabase::GetOnServer(const std::string& path) const {
  const std::string value = ValueAt(server, path);
  const std::vector<std::string_view> steps = Split(path, '/');
  if (!value.empty() || steps.size() != 2) return value;
  return ReadFile(services.AuthoredFile(fmt::format("database/{}.json", steps[1]))).value_or("");
}

void LocalDatabase::SetOnServer(const std::string& path, const std::string& json) {
  server.Transaction([&] {
    if (std::optional<Holder> holder = HolderOf(server, path)) {
      SetInside(holder->value, holder->steps, json);
      return server.Put(holder->key, holder->value.Text());
    }
    for (const auto& [key, text] : server.StartingWith(path + "/")) server.Erase(key);
    if (json.empty()) return server.Erase(path);
    server.Put(path, json);
  });
}

std::uint64_t LocalDatabase::AddConnectionListener(ConnectionListener listener) {
  services.Note("Database.AddConnectionListener");
  const std::uint64_t id = ++lastId;
  listeners.emplace(id, std::move(listener));
  services.After(0, [this, id] {
    if (const auto found = listeners.find(id); found != listeners.end()) found->second(isConnected);
  });
  return id;
}

void LocalDatabase::Connect(bool isNowConnected) {
  RefreshCache();
  isConnected = isNowConnected;
  SendChanges();
  services.After(0, [this, isNowConnected] {
    const auto present = listeners;
    for (const auto& [id, listener] : present) listener(isNowConnected);
  });
}

void LocalDatabase::SetPersistence(bool isOn) {
  services.Note(fmt::format("Database.SetPersistence {}", isOn));
  const std::filesystem::path folder = services.DeviceFile("database_cache");
  cacheOnDisk.reset();
  try {
    if (isOn)
      cache = cacheOnDisk.emplace(folder / "cache.sqlite").StartingWith("");
    else
      std::filesystem::remove_all(folder);  // or it would be out of date when it is next switched on
  } catch (const std::exception& error) {
    LogWarning(error.what());
  }
}

void LocalDatabase::KeepSynced(const DatabasePath& path) {
  if (keptPaths.insert(path.Text()).second) RefreshCache();
}

// Nobody looks into the cache while the connection stands, so it need not follow every change of the server.
void LocalDatabase::RefreshCache() {
  if (!isConnected) return;
  try {
    for (const std::string& path : keptPaths) Cache(path, GetOnServer(path));
  } catch (const Error& error) {
    LogWarning(error.what());
  }
}

void LocalDatabase::Cache(const std::string& path, const std::string& json) {
  if (!keptPaths.contains(path)) return;
  const auto [cached, isNew] = cache.try_emplace(path, json);
  if (!isNew && std::exchange(cached->second, json) == json) return;
  try {
    if (cacheOnDisk) cacheOnDisk->Put(path, json);
  } catch (const Error& error) {
    LogWarning(error.what());
  }
}

Task<std::string> LocalDatabase::Read(DatabasePath path) {
  return read.Call(path.Text(), [&] {
    if (isConnected) return GetOnServer(path.Text());
    const auto cached = cache.find(path.Text());
    // A cached "no value" is not trusted: somebody may have written one since.
    if (cached == cache.end() || cached->second.empty()) throw NetworkError("The database can't be reached");
    return cached->second;
  });
}

Task<> LocalDatabase::Write(DatabasePath path, std::string json) {
  if (!IsJsonValid(json)) throw Error("The value for " + path.Text() + " is no JSON");
  co_await Enqueue(write, path, json);
}

Task<> LocalDatabase::Push(DatabasePath path, std::string json) {
  if (!IsJsonValid(json)) throw Error("The value for " + path.Text() + " is no JSON");
  const std::string key = fmt::format("{}-{:06}-{}", services.Time().UtcNow().UnixSeconds(), ++pushes,
                                      NewId().Text().substr(0, 8));
  const DatabasePath child = path / key;
  co_await Enqueue(push, child, json);
}

Task<> LocalDatabase::Remove(DatabasePath path) { return Enqueue(remove, path, ""); }

Task<> LocalDatabase::Enqueue(Operation<Done>& operation, const DatabasePath& path, std::string json) {
  Cache(path.Text(), json);
  const Completion<> arrived;
  unsent.push_back({&operation, path.Text(), std::move(json), arrived});
  SendChanges();
  return arrived.Wait();
}

static Task<> PassOn(Task<Done> answer, Completion<> arrived) {
  try {
    co_await answer;
    arrived.TrySet();
  } catch (const std::exception&) {
    arrived.Wait().State()->OnlyWarn();  // whoever made the change may be gone
    arrived.TryFail(std::current_exception());
  }
}

void LocalDatabase::SendChanges() {
  if (!isConnected) return;
  for (const Change& change : std::exchange(unsent, {})) {
    const auto store = [&] {
      server.Transaction([&] {
        SetOnServer(change.path, change.json);
        if (change.operation == &push) DropOldSiblings(server, change.path);
      });
      return Done();
    };
    PassOn(change.operation->Call(change.path, store), change.arrived).Detach();
  }
}

}  // namespace Vexo
