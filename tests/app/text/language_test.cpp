/*
 * Compares the table of supported languages with the content files and platform code that need an
 * entry for each of them. The content is read by relative path, so the test has to run from the
 * directory that holds it.
 */
#include "app/core/language.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

#include "platform/base/text.h"
#include "platform/device/files.h"
#include "platform/record/json.h"

namespace Vexo::Pimlo {

// A language that is forgotten in one of these places would still start, and only a player would notice.
TEST(Languages, AreKnownWhereverTheyAreAskedFor) {
  const Json catalogs = Json::Parse(*ReadFile("content/catalogs.json"));
  const Json help = Json::Parse(*ReadFile("content/server/support/page.json"));
  const Json letter = Json::Parse(*ReadFile("content/server/support/letter.json"));
  for (const Language& language : LanguageConstants::supportedLanguages) {
    SCOPED_TRACE(language.locale);
    EXPECT_TRUE(
        std::ranges::count(*catalogs.Find("Localization")->AsList(), Json(std::string(language.locale))))
        << "content/catalogs.json: its texts can't be corrected from the server";
    EXPECT_TRUE(help.Find(language.customerSupportLocale) && letter.Find(language.customerSupportLocale))
        << "content/server/support/: its players get help in English";
    EXPECT_NE(GroupDigits(1000, language.cultureCode), "1000")
        << "platform/base/text.cpp: nothing separates its thousands";
    // Without a system language there is nothing for the phone to recognise, so only this last
    // check is skipped.
    if (language.systemLanguage == SystemLanguage::Unknown) continue;
    // Locale names in the environment use an underscore where culture codes have a hyphen, as in
    // de_DE for de-DE.
    setenv("LC_ALL", ReplaceAll(std::string(language.cultureCode), "-", "_").c_str(), 1);
    EXPECT_EQ(ReadPhoneFacts(0, nullptr).language, language.systemLanguage)
        << "platform/device/phone.cpp: the first start is in another language";
  }
  // The variable belongs to the whole process and would otherwise reach later tests.
  unsetenv("LC_ALL");
}

}  // namespace Vexo::Pimlo
