#include "app/config/app_info.h"

#include <gtest/gtest.h>

#include "app/core/game_settings.h"
#include "platform/headless/headless.h"

namespace Vexo::Pimlo {

TEST(AppInfo, IntroducesTheBuild) {
  Headless app;
  const auto info = Run::Current().Get<Container>().Create<AppInfo>();
  info->Instance();
  EXPECT_EQ(info->UserId(), "[unknown user]");
  app.device.preferences.Set("userId", "u1");
  EXPECT_TRUE(info->GetFullInfoString().starts_with("u1 \nVersion " + info->Instance().version + "."))
      << info->GetFullInfoString();
  info->NativeShare("more");
  EXPECT_EQ(app.services.shareSheet.LastShared()->text, info->GetFullInfoString() + "\n\nmore");
}

TEST(GameSettings, KeepsWhatDiffersFromTheDefaults) {
  Headless app({.phone = {.language = SystemLanguage::Dutch}});
  Container& container = Run::Current().Get<Container>();
  const auto settings = container.Create<GameSettings>();
  EXPECT_EQ(settings->Instance().locale, "nl");
  settings->Instance().soundSettings.musicNormalizedVolume = 0.5f;
  settings->Instance().assetBundleFormatVersion = 3;
  settings->Save();
  EXPECT_EQ(app.device.preferences.Get("GameSettings"),
            R"({"Locale":"nl","SoundSettings":{"MusicNormalizedVolume":0.5},"BundleFormat":3})");
  EXPECT_EQ(container.Create<GameSettings>()->Instance().assetBundleFormatVersion, 3);

  app.device.preferences.Set("GameSettings", "{broken");
  EXPECT_EQ(container.Create<GameSettings>()->Instance().soundSettings.musicNormalizedVolume, 1);
}

}  // namespace Vexo::Pimlo
