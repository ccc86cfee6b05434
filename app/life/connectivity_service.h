#pragma once

#include <atomic>
#include <cstdint>

#include "platform/inject/injector.h"

namespace Vexo::Platform {
class Database;
class Phone;
class Preferences;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

// Tells whether the game is online.
class IConnectivityService {
 public:
  virtual ~IConnectivityService() = default;
  virtual void Init() = 0;
  virtual void Dispose() = 0;
  virtual bool IsOnline() const = 0;
};

// The game counts as online while it reaches the backend's database. Until it has reached that once, any
// network counts.
class FirebaseConnectivityService final : public IConnectivityService {
 public:
  void Inject(Platform::Injector& i) { i(database, phone, preferences); }

  void Init() override;
  void Dispose() override;
  bool IsOnline() const override;

 private:
  void InitializeFirebaseDatabase();
  void HandleConnection(bool isConnected);

  Platform::Database* database = nullptr;
  Platform::Phone* phone = nullptr;
  Platform::Preferences* preferences = nullptr;
  std::uint64_t listener = 0;
  // These are set on the thread on which the database calls its listener.
  std::atomic<bool> isOnline = false;
  std::atomic<bool> initialConnectionSucceeded = false;
};

}  // namespace Vexo::Pimlo
