#include <gtest/gtest.h>

#include <map>
#include <regex>
#include <set>

#include "app/core/language.h"
#include "platform/base/text.h"
#include "platform/draw/font.h"
#include "platform/headless/headless.h"
#include "platform/record/json.h"

namespace Vexo::Pimlo {

class TextsTest : public testing::Test {
 protected:
  std::map<std::string, std::string> Table(std::string_view locale) {
    const Asset<std::string> file = app.content.Get<std::string>(std::string(locale));
    if (!file) throw Error("There is no content/texts/" + std::string(locale) + ".json");
    const Json table = Json::Parse(*file, locale);
    std::map<std::string, std::string> texts;
    for (const auto& [key, text] : *table.AsObject())
      EXPECT_TRUE(texts.emplace(key, *text.AsText()).second) << locale << " has " << key << " twice";
    return texts;
  }

  // What the game fills in or draws: {amount}, <sprite name=Coins>.
  static std::multiset<std::string> Marks(const std::string& text) {
    static const std::regex mark(R"(\{[^}]*\}?|<[^>]*>?)");
    return {std::sregex_token_iterator(text.begin(), text.end(), mark), std::sregex_token_iterator()};
  }

  Headless app;
};

TEST_F(TextsTest, SayTheSameInEveryLanguage) {
  const std::map<std::string, std::string> english = Table("en");
  for (const Language& language : LanguageConstants::supportedLanguages) {
    std::map<std::string, std::string> texts = Table(language.locale);
    for (const auto& [key, text] : english) {
      EXPECT_FALSE(texts[key].empty()) << language.locale << " lacks " << key;
      EXPECT_EQ(Marks(texts[key]), Marks(text)) << language.locale << ", " << key;
    }
    EXPECT_EQ(texts.size(), english.size()) << language.locale << " has texts that English lacks";
  }
}

// A line may break after an ordinary hyphen, and "Deixa-" at its end is no word.
TEST_F(TextsTest, KeepPronounsWithTheirVerbs) {
  const std::pair<const char*, std::regex> pronouns[] = {
      {"pt", std::regex("[^ ]-([ln]?[ao]s?|me|te|se|lhes?|nos)(?![a-z-])")},
      {"pt-br", std::regex("[^ ]-([ln]?[ao]s?|me|te|se|lhes?|nos)(?![a-z-])")},
      {"fr", std::regex("[^ ]-(l[ae]s?|moi|toi|nous|vous|en|y|t-ils?|t-elles?)(?![a-z-])")}};
  for (const auto& [locale, pronoun] : pronouns)
    for (const auto& [key, text] : Table(locale))
      EXPECT_FALSE(std::regex_search(text, pronoun)) << locale << ", " << key << ": " << text;
}

TEST_F(TextsTest, CanBeWrittenInBothFonts) {
  for (const char* address : {"cherry_bomb", "quicksand_bold"}) {
    const Asset<Font> font = app.content.Get<Font>(address);
    for (const Language& language : LanguageConstants::supportedLanguages)
      for (const auto& [key, text] : Table(language.locale))
        for (const Glyph& glyph : font->Shape(ReplaceAll(text, "\n", " ")))
          EXPECT_NE(glyph.number, 0u) << address << " lacks a letter of " << language.locale << ", " << key;
  }
}

}  // namespace Vexo::Pimlo
