#pragma once

#include <functional>
#include <map>

#include "platform/services/local.h"

namespace Vexo::Platform {

// The backend's database, which tells at once when something changes there.
class Database {
 public:
  using ConnectionListener = std::function<void(bool isConnected)>;

  virtual ~Database() = default;
  // Called on any thread: soon with the present state, perhaps a premature "no", and then with every change.
  virtual std::uint64_t AddConnectionListener(ConnectionListener listener) = 0;
  virtual void RemoveConnectionListener(std::uint64_t id) = 0;
};

class LocalDatabase final : public Database {
 public:
  explicit LocalDatabase(LocalServices& services) : services(services) {}

  std::uint64_t AddConnectionListener(ConnectionListener listener) override;
  void RemoveConnectionListener(std::uint64_t id) override { listeners.erase(id); }

  // For tests: the line to the server breaks, or stands again.
  void Connect(bool isNowConnected);

  void ForgetListeners() { listeners.clear(); }

 private:
  LocalServices& services;
  bool isConnected = true;
  std::map<std::uint64_t, ConnectionListener> listeners;
  std::uint64_t lastId = 0;
};

}  // namespace Vexo::Platform
