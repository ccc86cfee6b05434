/*
 * Works the settings popup by touch and checks what lasts: volumes and language in the device's
 * preferences, the way back through the panels, and what support is told. StartInSettings replaces
 * the saved game but leaves the preferences alone, so a second call shows what a new process reads
 * from them. A change of language restarts the game, and AwaitRestart has to come before the new
 * texts are checked.
 */
#include "tests/account/settings_test.h"

#include "app/config/app_info.h"
#include "app/core/game_settings.h"
#include "app/support/customer_support_service.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

class Settings : public SettingsTest {
 protected:
  // Reads what is written on the device rather than the values in memory, so a setting that was
  // changed but not stored fails the test.
  GameSettingsObject Stored() {
    return ReadJson<GameSettingsObject>(game->app.device.preferences.Get(GameSettings::gameSettingsKey));
  }
  std::vector<std::string> ListedLanguages() {
    std::vector<std::string> labels;
    // Inactive entries are skipped. The list is thus what the player sees, in the order of the
    // panel.
    for (Object* child : game->app.Find("PopupSettings/LanguagePanel/ButtonGroup")->Children())
      if (const Object* button = child->Find("SelectButton"); button && child->IsActive())
        labels.push_back(button->Get<ClickButton>()->Text()->GetText());
    return labels;
  }
  void Close() {
    game->player.PressBack();
    // Waits for the map's button, so that the settings can be opened again right away.
    game->RunUntil([&] { return game->player.CanTap("SettingsButton"); });
  }
};

TEST_F(Settings, KeepTheVolumesForTheNextStart) {
  StartInSettings();
  Tap("MusicSlider/Mute");
  // A touch in the middle of the slider sets about half the volume, hence the tolerance of 0.02.
  Tap("SfxSlider/Slider");
  game->Run(0.1);

  StartInSettings();
  EXPECT_EQ(Stored().soundSettings.musicNormalizedVolume, 0);
  EXPECT_NEAR(Stored().soundSettings.sfxNormalizedVolume, 0.5, 0.02);
  // The volume was stored as 0, and the second touch on the button brings it back to full.
  Tap("MusicSlider/Mute");
  EXPECT_EQ(Stored().soundSettings.musicNormalizedVolume, 1);
}

TEST_F(Settings, SwitchTheLanguageOnlyAfterAYes) {
  StartInSettings();
  Tap("LanguageButton");
  Tap(Words("Deutsch"));
  game->player.WaitToSee(Words("Ja"));
  EXPECT_EQ(Stored().locale, "en");
  // Going back from the question counts as a no: neither the stored language nor the shown texts
  // may change.
  game->player.PressBack();
  game->Run(1);
  EXPECT_EQ(Stored().locale, "en");
  EXPECT_EQ(game->Get<LocalizationService>()->GetText("PopupSettings_Title"), "Settings");

  Tap(Words("Deutsch"));
  Tap(Words("Ja"));
  AwaitRestart();
  EXPECT_EQ(Stored().locale, "de");
  EXPECT_EQ(Events("session_end").back()["hard_reload"], 1);
  // One start for the process and one for the restart, as the list of events lives on through a
  // restart.
  EXPECT_EQ(Events("session_start").size(), 2u);
  OpenSettings();
  EXPECT_TRUE(Sees(Words("Einstellungen")));
}

TEST_F(Settings, GoBackPanelByPanelAndOpenAgainAsTheyWere) {
  StartInSettings();
  EXPECT_FALSE(Sees("DebugButton"));
  Tap("LanguageButton");
  game->player.PressBack();  // This one comes during the slide.
  game->Run(1);
  // The press during the slide had no effect, so the language panel is still open here. The press
  // after it is the one that leads back.
  const std::vector<std::string> languages = ListedLanguages();
  EXPECT_THAT(languages, ElementsAre("Deutsch", "English", "Español (España)", "Español (México)", "Français",
                                     "Italiano", "Nederlands", "Português (Brasil)", "Português (Portugal)"));
  // The language in use is listed but takes no touch.
  EXPECT_FALSE(game->player.CanTap(Words("English")));
  game->player.PressBack();
  game->Run(1);
  EXPECT_TRUE(game->player.CanTap("SupportButton"));
  Close();

  // Debug mode adds the debug button and, at the end of the languages, one more entry. It is set
  // while the settings are closed, and shows when they open.
  game->Get<AppInfo>()->SetDebugMode(true);
  OpenSettings();
  EXPECT_TRUE(game->player.CanTap("DebugButton"));
  Tap("DataPolicyButton");
  EXPECT_THAT(game->app.openedUrls, ElementsAre(HasSubstr("/privacy")));
  Tap("PlayerIdCopyButton");
  EXPECT_EQ(game->app.clipboard, UserId());
  Tap("LanguageButton");
  game->Run(1);
  std::vector<std::string> withDebug = languages;
  withDebug.push_back("Textkeys");
  EXPECT_EQ(ListedLanguages(), withDebug);
  Tap("PopupSettings/Back");
  Tap("PopupSettings/Close");
}

TEST_F(Settings, TellSupportWhoAsksAndShowItsUnreadMessages) {
  // The count is set before the start, so the badge has to be there when the settings first open.
  StartInSettings([](Headless& app) { app.services.supportDesk.SetUnreadCount(3); });
  const Element badge = "SupportButton/NotificationDisplay";
  EXPECT_TRUE(Sees(Words("3").Near("PopupSettings_SupportButton")));

  Tap("SupportButton");
  Json sent = SentToSupport();
  EXPECT_EQ(sent["User"], UserId());
  EXPECT_EQ(sent["Metadata"]["level"], 1);
  EXPECT_EQ(sent["Metadata"]["map"], "001_vnq_zandrel");
  EXPECT_EQ(sent["Metadata"]["coins"], 700);
  EXPECT_TRUE(sent["Metadata"].Find("stars") && sent["Metadata"].Find("ConfigVersion"));
  EXPECT_THAT(sent.Text(), Not(HasSubstr("crashed")));

  // The count drops while the page is open, and the badge must be gone after the page is closed.
  Services().supportDesk.SetUnreadCount(0);
  game->app.pages.back().close();
  game->Run(1);
  EXPECT_FALSE(Sees(badge));
}

}  // namespace
}  // namespace Vexo::Pimlo
