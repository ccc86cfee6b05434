/*
 * Makes the services and scene components of the settings and linked accounts known to the
 * container and the component registry. Both functions only declare types: no service is
 * initialized here, so the Init methods of the Apple, Facebook and local notification services
 * still have to be called.
 */
#include "account/account_setup.h"

#include "account/logins/apple_connect_service.h"
#include "account/logins/facebook_service.h"
#include "account/notifications/local_notification_service.h"
#include "account/notifications/push_notification_service.h"
#include "account/settings/language_panel.h"
#include "account/settings/main_panel.h"
#include "account/settings/popup_settings_scene_controller.h"
#include "account/settings/social_panel.h"
#include "platform/inject/injector.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

void BindAccountServices(Container& container) {
  // Callers ask for the interface and get the Firebase implementation, while the services below
  // are bound under their own class.
  container.Bind<IPushNotificationService>().To<FirebaseMessagingService>();
  container.Bind<LocalNotificationService>();
  container.Bind<FacebookService>();
  container.Bind<AppleConnectService>();
}

void RegisterAccountComponents() {
  RegisterComponent<LanguageButton>();
  RegisterComponent<LanguagePanelView>();
  RegisterComponent<MainPanelView>();
  RegisterComponent<PopupSettingsSceneRoot>();
  RegisterComponent<SocialPanelView>();
}

}  // namespace Vexo::Pimlo
