/*
 * Opens the settings and takes pictures of the panel, its languages and the ways a login can end.
 * The exhibits tap what a player would tap, while the app's services give scripted answers. An
 * answer has to be scripted before the tap that asks for it.
 */
#include "app/config/app_info.h"
#include "app/support/customer_support_service.h"
#include "tools/gallery/exhibit.h"

namespace Vexo::Pimlo {
namespace {

void Settings(Visit& visit) {
  visit.player.Tap("SettingsButton");
  if (!visit.moves) return visit.Look(1.5);
  visit.Look(10, 0.065);
  visit.player.PressBack();
  visit.Look(6, 0.065);
}

// With all that the first panel can hold.
void LinkedAndMuted(Visit& visit) {
  visit.Get<AppInfo>()->SetDebugMode(true);
  // The desk only holds the number; the request below is what brings it into the game, before the
  // panel opens.
  visit.app.services.supportDesk.SetUnreadCount(2);
  visit.Get<ICustomerSupportService>()->RequestUnreadMessageCount();
  visit.app.services.socialLogin.logIn.Script({.result = "goose"});
  visit.player.Tap("SettingsButton");
  visit.player.Tap("Facebook/Toggle");
  visit.player.Tap("MusicSlider/Slider");
  visit.player.Tap("SfxSlider/Mute");
  visit.Look(1);
}

// Passed as the exhibit's preparation, so it works on the app itself and has no visit to use.
void OnTheOtherPhone(Headless& app) { app.services.platformSignIn.SetSupported(true); }

void Languages(Visit& visit) {
  visit.player.Tap("SettingsButton");
  visit.player.Tap("LanguageButton");
  visit.moves ? visit.Look(8, 0.065) : visit.Look(1);
}

void LoginError(Visit& visit) {
  // The login itself succeeds and only the linking of the account fails, so the error shown is
  // that of the second step.
  visit.app.services.socialLogin.logIn.Script({.result = "goose"});
  visit.app.services.accounts.link.Script({.result = AccountResult{AccountOutcome::Failed}});
  visit.player.Tap("SettingsButton");
  visit.player.Tap("Facebook/Toggle");
  visit.Look(1.5);
}

const Exhibits exhibits{{.name = "settings", .open = &Settings, .moves = true},
                        {.name = "settings_linked", .open = &LinkedAndMuted, .prepare = &OnTheOtherPhone},
                        {.name = "settings_languages", .open = &Languages, .moves = true},
                        {.name = "settings_login_error", .open = &LoginError}};

}  // namespace
}  // namespace Vexo::Pimlo
