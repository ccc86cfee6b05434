#pragma once

#include <deque>
#include <functional>
#include <map>
#include <set>

#include "platform/services/in_time.h"
#include "platform/services/local.h"

namespace Vexo {

// Database is the port to the backend's database, and LocalDatabase is its embedded implementation.

// A place in the database: DatabasePath("release") / "users" / userId.
class DatabasePath {
 public:
  // These throw unless the name is one plain step: not empty, and without slash, dot or control character.
  explicit DatabasePath(std::string_view name);
  DatabasePath operator/(std::string_view name) const;

  // Returns a text such as "release/users/u1".
  const std::string& Text() const { return text; }

 private:
  std::string text;
};

// The database is one JSON tree, whose values are read and written as JSON text. Changes arrive in the order
// in which they were made. Without a connection they wait for one, so wrap an awaited call in InTime.
class Database {
 public:
  using ConnectionListener = std::function<void(bool isConnected)>;

  virtual ~Database() = default;
  // The listener is called on any thread: soon with the current state, and then with every change. The first
  // call may say false only because the connection is not up yet.
  virtual std::uint64_t AddConnectionListener(ConnectionListener listener) = 0;
  virtual void RemoveConnectionListener(std::uint64_t id) = 0;

  // Sets whether the cache outlives the process. Call it before KeepSynced.
  virtual void SetPersistence(bool isOn) = 0;
  // Keeps the value in the cache and up to date.
  virtual void KeepSynced(const DatabasePath& path) = 0;

  // Gives an empty text when there is no value. Without a connection it gives the cached value, or else
  // fails.
  virtual Task<std::string> Read(DatabasePath path) = 0;
  // These end when the server has the change.
  virtual Task<> Write(DatabasePath path, std::string json) = 0;
  // Adds a child under a new key. Later keys sort behind earlier ones.
  virtual Task<> Push(DatabasePath path, std::string json) = 0;
  virtual Task<> Remove(DatabasePath path) = 0;
};

// The server's file database.sqlite has an entry for each path that was written. Where "ENVIRONMENT/NAME" has
// none, the authored file database/NAME.json answers: that is how the shop's catalogue gets here.
class LocalDatabase final : public Database {
 public:
  explicit LocalDatabase(LocalServices& services);

  std::uint64_t AddConnectionListener(ConnectionListener listener) override;
  void RemoveConnectionListener(std::uint64_t id) override { listeners.erase(id); }
  void SetPersistence(bool isOn) override;
  void KeepSynced(const DatabasePath& path) override;
  Task<std::string> Read(DatabasePath path) override;
  Task<> Write(DatabasePath path, std::string json) override;
  Task<> Push(DatabasePath path, std::string json) override;
  Task<> Remove(DatabasePath path) override;

  // Tests break and restore the connection with this.
  void Connect(bool isNowConnected);
  // Tests read and change the server's data with these, at a path such as "release/shop". The text is not
  // checked, and an empty one means no value.
  std::string GetOnServer(const std::string& path) const;
  void SetOnServer(const std::string& path, const std::string& json);
  Operation<std::string> read;
  Operation<Done> write, push, remove;

  void ForgetListeners() { listeners.clear(); }

 private:
  struct Change {
    Operation<Done>* operation;
    std::string path, json;
    Completion<> arrived;
  };

  Task<> Enqueue(Operation<Done>& operation, const DatabasePath& path, std::string json);
  void SendChanges();
  void RefreshCache();
  void Cache(const std::string& path, const std::string& json);

  LocalServices& services;
  KeyValueStore server;
  bool isConnected = true;
  std::map<std::uint64_t, ConnectionListener> listeners;
  std::uint64_t lastId = 0;
  std::uint64_t pushes = 0;
  // Unsent changes are not kept on disk: sent at a later start, they would overwrite what was saved in
  // between.
  std::deque<Change> unsent;
  std::set<std::string> keptPaths;
  KeyValueStore::Entries cache;
  std::optional<KeyValueStore> cacheOnDisk;
};

}  // namespace Vexo
