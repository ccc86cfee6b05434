#pragma once

#include <array>
#include <string_view>

#include "platform/device/phone.h"

namespace Vexo::Pimlo {

// A language that the game speaks.
struct Language {
  SystemLanguage systemLanguage;  // the device's language that selects it at the first start
  std::string_view locale;        // also the address of its texts
  std::string_view cultureCode;   // for formatting numbers
  std::string_view customerSupportLocale;

  bool operator==(const Language& other) const { return locale == other.locale; }
};

namespace LanguageConstants {
// The first language is the fallback for texts that another one lacks.
inline constexpr std::array<Language, 9> supportedLanguages{{
    {SystemLanguage::English, "en", "en-US", "en"},
    {SystemLanguage::German, "de", "de-DE", "de"},
    {SystemLanguage::French, "fr", "fr-FR", "fr"},
    {SystemLanguage::Dutch, "nl", "nl-NL", "nl"},
    {SystemLanguage::Italian, "it", "it-IT", "it"},
    {SystemLanguage::Spanish, "es", "es-ES", "es"},
    {SystemLanguage::Unknown, "mx", "es-MX", "es"},
    {SystemLanguage::Portuguese, "pt", "pt-PT", "pt"},
    {SystemLanguage::Portuguese, "pt-br", "pt-BR", "pt"},
}};
inline constexpr Language debug{SystemLanguage::Unknown, "debug", "en-US", "en"};
}  // namespace LanguageConstants

// Returns English when the game does not support the device's language.
constexpr const Language& ToLanguage(SystemLanguage language) {
  for (const Language& supported : LanguageConstants::supportedLanguages)
    if (language != SystemLanguage::Unknown && supported.systemLanguage == language) return supported;
  return LanguageConstants::supportedLanguages[0];
}

}  // namespace Vexo::Pimlo
