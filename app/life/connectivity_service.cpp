#include "app/life/connectivity_service.h"

#include "platform/base/log.h"
#include "platform/base/per_process.h"
#include "platform/device/phone.h"
#include "platform/device/preferences.h"
#include "platform/services/database.h"

namespace Vexo::Pimlo {

static PerProcess<bool> isDatabaseInitialized;

// This service is the first to use the database. A device that has a saved game needs no cache of it on disk.
void FirebaseConnectivityService::InitializeFirebaseDatabase() {
  if (!std::exchange(*isDatabaseInitialized, true)) database->SetPersistence(!preferences->Has("GameState"));
}

void FirebaseConnectivityService::Init() {
  InitializeFirebaseDatabase();
  listener = database->AddConnectionListener([this](bool isConnected) { HandleConnection(isConnected); });
}

void FirebaseConnectivityService::Dispose() {
  if (listener) database->RemoveConnectionListener(listener);
  listener = 0;
}

bool FirebaseConnectivityService::IsOnline() const {
  return initialConnectionSucceeded ? isOnline.load() : phone->IsNetworkReachable();
}

// Before its first connection the database reports "not connected", which only means "not yet".
void FirebaseConnectivityService::HandleConnection(bool isConnected) {
  if (!isConnected && !initialConnectionSucceeded) return;
  isOnline = isConnected;
  initialConnectionSucceeded = true;
  LogInfo(std::string("IsOnline: ") + (isConnected ? "True" : "False"));
}

}  // namespace Vexo::Pimlo
