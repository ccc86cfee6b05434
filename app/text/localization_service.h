#pragma once

#include <map>
#include <string>
#include <string_view>

#include "app/core/language.h"
#include "app/core/text_parameters.h"
#include "platform/async/task.h"
#include "platform/base/time.h"
#include "platform/content/forward.h"
#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

class AppInfo;
class GameSettings;
class ICustomerSupportService;

// Gives every text that the player reads, by its key, in the chosen language. English is used where a
// translation is missing. Texts that are already on screen keep their language until they are set again.
class LocalizationService {
 public:
  void Inject(Injector& i) { i(content, appInfo, gameSettings, customerSupportService); }

  // Loads English and the saved language. No text is known until it has ended.
  Task<> Init();
  bool IsInitialized() const { return initialized; }

  // The change takes effect when the texts are loaded, unless another language was selected meanwhile.
  Task<> SelectLanguage(Language language, bool save);
  const Language& CurrentLanguage() const { return currentLanguage; }
  // Returns English for an unsupported locale. In debug builds there is also the locale "debug", which shows
  // the keys.
  const Language& GetLanguage(std::string_view locale) const;
  bool IsDebug(std::string_view locale) const;

  // Returns "::key::" when not even English has the text.
  std::string GetText(std::string_view key, const TextParameters& parameters = {}) const;
  // Returns the English text.
  std::string GetUnlocalizedText(std::string_view key, const TextParameters& parameters = {}) const;
  bool HasText(std::string_view key) const;

  std::string GroupDigits(std::int64_t amount) const;
  // Returns a text such as "2d 5h" or "5h 30m". With `showSeconds`, a duration below an hour gives "30m 10s".
  std::string ToLocalizedText(Span duration, bool showSeconds) const;
  // Returns only the largest unit, such as "5h".
  std::string ToLocalizedTextShort(Span duration) const;

 private:
  using Table = std::map<std::string, std::string, std::less<>>;

  Task<Table> LoadTable(Language language);

  Content* content = nullptr;
  AppInfo* appInfo = nullptr;
  GameSettings* gameSettings = nullptr;
  ICustomerSupportService* customerSupportService = nullptr;

  Table fallbackLocalization, currentLocalization;
  Language currentLanguage = LanguageConstants::supportedLanguages[0];
  int selections = 0;
  bool initialized = false;
};

bool IsSupported(std::string_view locale);
// Returns the key of the language's name, such as "Language_pt_br".
std::string ToTextKey(const Language& language);

}  // namespace Vexo::Pimlo
