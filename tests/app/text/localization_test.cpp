/*
 * Loads small text catalogs in three languages on a headless phone set to German, and asks the
 * localization service for texts, numbers and durations. The catalogs and bindings must be in
 * place before Init is awaited, since that is when the service makes its language ready. The
 * German catalog lacks one key on purpose, so that the fallback to English can be seen.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/config/app_info.h"
#include "app/core/game_settings.h"
#include "app/support/customer_support_service.h"
#include "app/text/localization_service.h"
#include "platform/headless/headless.h"
#include "tests/support/await.h"

namespace Vexo::Pimlo {

using testing::Contains;
using testing::HasSubstr;

class LocalizationTest : public testing::Test {
 protected:
  explicit LocalizationTest(SystemLanguage language = SystemLanguage::German)
      : app({.phone = {.language = language}}) {
    app.content.Put<std::string>("en",
                                 R"({"Hello": "Hello {name}", "Only": "English", "General_Day_Short": "d",
      "General_Hour_Short": "h", "General_Minute_Short": "m", "General_Second_Short": "s"})");
    app.content.Put<std::string>("de", R"({"Hello": "Hallo {name}", "General_Day_Short": "T",
      "General_Hour_Short": "Std", "General_Minute_Short": "Min", "General_Second_Short": "s"})");
    app.content.Put<std::string>("fr", R"({"Hello": "Salut {name}"})");
    container.Bind<AppInfo>();
    container.Bind<GameSettings>();
    container.Bind<ICustomerSupportService>().To<HelpshiftCustomerSupportService>();
    container.Bind<LocalizationService>();
    texts = container.Get<LocalizationService>();
    Await(app, texts->Init());
  }

  Headless app;
  Container& container = Run::Current().Get<Container>();
  LocalizationService* texts = nullptr;
};

TEST_F(LocalizationTest, SpeaksTheDevicesLanguageAndFallsBackToEnglish) {
  // A value that the text doesn't mention, here count, is ignored, while a placeholder without a
  // value stays as it is written.
  EXPECT_EQ(texts->GetText("Hello", {{"name", "Ada"}, {"count", 3}}), "Hallo Ada");
  EXPECT_EQ(texts->GetText("Hello"), "Hallo {name}");
  EXPECT_EQ(texts->GetText("Only"), "English");
  EXPECT_THAT(app.log.Lines(LogKind::Warning), Contains(HasSubstr("'Only' is missing in de")));
  // A key that English lacks as well comes back between colons instead of failing.
  EXPECT_EQ(texts->GetText("Nothing"), "::Nothing::");
  EXPECT_EQ(texts->GroupDigits(1200), "1.200");
}

TEST_F(LocalizationTest, TheLastSelectionWins) {
  // Both selections are started before either is awaited, so they overlap. The later call must
  // decide the texts, the current language and the saved locale, even if the French one ends last.
  const Task<> french = texts->SelectLanguage(texts->GetLanguage("fr"), false);
  const Task<> english = texts->SelectLanguage(texts->GetLanguage("en"), true);
  Await(app, french);
  Await(app, english);
  EXPECT_EQ(texts->GetText("Hello", {{"name", "Ada"}}), "Hello Ada");
  EXPECT_EQ(texts->CurrentLanguage().locale, "en");
  EXPECT_EQ(container.Create<GameSettings>()->Instance().locale, "en");
  EXPECT_EQ(texts->GetLanguage("xx").locale, "en");
}

TEST_F(LocalizationTest, TellsHowLongSomethingTakes) {
  struct Case {
    double seconds;
    bool showSeconds;
    const char* text;
    const char* shortText;
  };
  // The long form joins two units and the short form keeps the largest that isn't zero: 1810 s is
  // 30 minutes and 10 seconds, hence "30Min 10s" and "30Min". From an hour upwards seconds are
  // left out even when asked for.
  for (const Case& c :
       {Case{2 * 86400 + 5 * 3600, false, "2T 5Std", "2T"}, Case{5.5 * 3600, true, "5Std 30Min", "5Std"},
        Case{1800, false, "0Std 30Min", "30Min"}, Case{1810, true, "30Min 10s", "30Min"},
        Case{45, true, " 45s", "45s"}}) {
    EXPECT_EQ(texts->ToLocalizedText(Span::Seconds(c.seconds), c.showSeconds), c.text);
    EXPECT_EQ(texts->ToLocalizedTextShort(Span::Seconds(c.seconds)), c.shortText);
  }
}

}  // namespace Vexo::Pimlo
