#pragma once

#include "platform/inject/injector.h"
#include "platform/services/forward.h"

namespace Vexo::Pimlo {

class AppInfo;

// IPushNotificationService registers the device for messages of the backend. The phone shows them, and the
// game only logs them.
class IPushNotificationService {
 public:
  virtual ~IPushNotificationService() = default;
  // Only the first call counts, and only in a release build.
  virtual void TryInit() = 0;
};

class FirebaseMessagingService final : public IPushNotificationService {
 public:
  void Inject(Injector& i) { i(pushMessages, appInfo); }
  void TryInit() override;

 private:
  PushMessages* pushMessages = nullptr;
  AppInfo* appInfo = nullptr;
  bool isInitialized = false;
};

}  // namespace Vexo::Pimlo
