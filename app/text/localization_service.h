#pragma once

#include <map>
#include <string>
#include <string_view>

#include "app/core/language.h"
#include "app/core/text_parameters.h"
#include "platform/async/task.h"
#include "platform/base/time.h"
#include "platform/inject/injector.h"

namespace Vexo::Platform {
class Content;
}

namespace Vexo::Pimlo {

class AppInfo;
class GameSettings;
class ICustomerSupportService;

// Every text that the player reads, by key, in the language of his choice; where that lacks one, in English.
// Texts that are on screen keep their language until they are set again.
class LocalizationService {
 public:
  void Inject(Platform::Injector& i) { i(content, appInfo, gameSettings, customerSupportService); }

  // Loads English and the saved language. Before it ends no text is known.
  Platform::Task<> Init();
  bool IsInitialized() const { return initialized; }

  // Takes effect when the language's texts are loaded, unless another one was selected meanwhile.
  Platform::Task<> SelectLanguage(Language language, bool save);
  const Language& CurrentLanguage() const { return currentLanguage; }
  // English for a locale that the game doesn't speak. "debug", which shows the keys themselves, is a language
  // only in debug builds.
  const Language& GetLanguage(std::string_view locale) const;
  bool IsDebug(std::string_view locale) const;

  // "::key::" where even English has none.
  std::string GetText(std::string_view key, const TextParameters& parameters = {}) const;
  // In English.
  std::string GetUnlocalizedText(std::string_view key, const TextParameters& parameters = {}) const;
  bool HasText(std::string_view key) const;

  std::string GroupDigits(std::int64_t amount) const;
  // "2d 5h", "5h 30m"; with seconds "30m 10s" below an hour.
  std::string ToLocalizedText(Platform::Span duration, bool showSeconds) const;
  // The largest unit only: "5h".
  std::string ToLocalizedTextShort(Platform::Span duration) const;

 private:
  using Table = std::map<std::string, std::string, std::less<>>;

  Platform::Task<Table> LoadTable(Language language);

  Platform::Content* content = nullptr;
  AppInfo* appInfo = nullptr;
  GameSettings* gameSettings = nullptr;
  ICustomerSupportService* customerSupportService = nullptr;

  Table fallbackLocalization, currentLocalization;
  Language currentLanguage = LanguageConstants::supportedLanguages[0];
  int selections = 0;
  bool initialized = false;
};

bool IsSupported(std::string_view locale);
// The key of the language's name: "Language_pt_br".
std::string ToTextKey(const Language& language);

}  // namespace Vexo::Pimlo
