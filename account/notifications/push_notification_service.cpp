#include "account/notifications/push_notification_service.h"

#include "app/config/app_info.h"
#include "platform/services/notifications.h"

namespace Vexo::Pimlo {

void FirebaseMessagingService::TryInit() {
  if (std::exchange(isInitialized, true)) return;
  if (appInfo->Instance().buildEnvironment != BuildEnvironment::Release)
    return LogWarning("Push Notifications are only supported in release builds.");
  LogInfo("Initialize Push Notifications");
  pushMessages->EnableTokenRegistration();
  pushMessages->tokenReceived.Add([](const std::string&) { LogInfo("Received Registration Token"); });
  pushMessages->messageReceived.Add(
      [](const std::string& sender) { LogInfo("Received a new message from: " + sender); });
}

}  // namespace Vexo::Pimlo
