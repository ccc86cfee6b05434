#pragma once

#include <atomic>
#include <cstdint>

#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"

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
  void Inject(Injector& i) { i(database, phone, preferences); }

  void Init() override;
  void Dispose() override;
  bool IsOnline() const override;

 private:
  void InitializeFirebaseDatabase();
  void HandleConnection(bool isConnected);

  Database* database = nullptr;
  Phone* phone = nullptr;
  Preferences* preferences = nullptr;
  std::uint64_t listener = 0;
  // These are set on the thread on which the database calls its listener.
  std::atomic<bool> isOnline = false;
  std::atomic<bool> initialConnectionSucceeded = false;
};

}  // namespace Vexo::Pimlo
