#include "platform/services/database.h"

namespace Vexo::Platform {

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
  isConnected = isNowConnected;
  services.After(0, [this, isNowConnected] {
    const auto present = listeners;
    for (const auto& [id, listener] : present) listener(isNowConnected);
  });
}

}  // namespace Vexo::Platform
