#include "app/text/localization_service.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>

#include "app/config/app_info.h"
#include "app/core/game_settings.h"
#include "app/support/customer_support_service.h"
#include "app/text/loca_keys.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/content/content.h"
#include "platform/record/record.h"

namespace Vexo::Pimlo {

static const Language* FindSupported(std::string_view locale) {
  const auto& all = LanguageConstants::supportedLanguages;
  const auto found =
      std::find_if(all.begin(), all.end(), [&](const Language& l) { return l.locale == locale; });
  return found == all.end() ? nullptr : &*found;
}

bool IsSupported(std::string_view locale) { return FindSupported(locale) != nullptr; }

std::string ToTextKey(const Language& language) {
  return "Language_" + ReplaceAll(std::string(language.locale), "-", "_");
}

bool LocalizationService::IsDebug(std::string_view locale) const {
  return locale == LanguageConstants::debug.locale && appInfo->IsDebugMode();
}

const Language& LocalizationService::GetLanguage(std::string_view locale) const {
  if (IsDebug(locale)) return LanguageConstants::debug;
  const Language* found = FindSupported(locale);
  return found ? *found : LanguageConstants::supportedLanguages[0];
}

Task<> LocalizationService::Init() {
  const Language saved = GetLanguage(gameSettings->Instance().locale);
  fallbackLocalization = co_await LoadTable(LanguageConstants::supportedLanguages[0]);
  co_await SelectLanguage(saved, true);
  initialized = true;
}

Task<> LocalizationService::SelectLanguage(Language language, bool save) {
  const int selection = ++selections;
  if (!IsDebug(language.locale)) {
    Table table = co_await LoadTable(language);
    if (selection != selections) co_return;
    currentLocalization = std::move(table);
  }
  currentLanguage = language;
  customerSupportService->SetLanguage(std::string(language.customerSupportLocale));
  if (!save) co_return;
  gameSettings->Instance().locale = language.locale;
  gameSettings->Save();
}

Task<LocalizationService::Table> LocalizationService::LoadTable(Language language) {
  const std::string locale(language.locale);
  const Asset<std::string> text = co_await content->Load<std::string>(locale);
  if (!text) throw Error("There are no texts for the language " + locale);
  co_return ReadJson<Table>(*text, locale);
}

std::string LocalizationService::GetText(std::string_view key, const TextParameters& parameters) const {
  if (IsDebug(currentLanguage.locale)) return std::string(key);
  if (const auto found = currentLocalization.find(key); found != currentLocalization.end())
    return Apply(found->second, parameters);
  if (const auto found = fallbackLocalization.find(key); found != fallbackLocalization.end()) {
    LogWarning(fmt::format("Localization for key: '{}' is missing in {}", key, currentLanguage.locale));
    return Apply(found->second, parameters);
  }
  LogWarning(fmt::format("Localization for key: '{}' is missing.", key));
  return fmt::format("::{}::", key);
}

std::string LocalizationService::GetUnlocalizedText(std::string_view key,
                                                    const TextParameters& parameters) const {
  if (IsDebug(currentLanguage.locale)) return std::string(key);
  if (const auto found = fallbackLocalization.find(key); found != fallbackLocalization.end())
    return Apply(found->second, parameters);
  LogWarning(fmt::format("Fallback localization for key: '{}' is missing.", key));
  return fmt::format("::{}::", key);
}

bool LocalizationService::HasText(std::string_view key) const { return fallbackLocalization.contains(key); }

std::string LocalizationService::GroupDigits(std::int64_t amount) const {
  return Vexo::GroupDigits(amount, currentLanguage.cultureCode);
}

// A duration, split into the units that a countdown shows.
struct DurationParts {
  std::int64_t days, hours, minutes, seconds;

  explicit DurationParts(Span span) {
    using namespace std::chrono_literals;
    const std::chrono::seconds all(span.ticks / Span::perSecond);
    days = all / 24h;
    hours = all % 24h / 1h;
    minutes = all % 1h / 1min;
    seconds = all % 1min / 1s;
  }
};

std::string LocalizationService::ToLocalizedText(Span duration, bool showSeconds) const {
  const DurationParts c(duration);
  const bool underAnHour = c.days == 0 && c.hours == 0;
  std::string text;
  if (c.days > 0) text += fmt::format("{}{} ", c.days, GetText(LocaKeys::General_Day_Short));
  if (!showSeconds || !underAnHour) {
    text += fmt::format("{}{}", c.hours, GetText(LocaKeys::General_Hour_Short));
    if (c.days > 0) return text;
    text += ' ';
  }
  if (!showSeconds || !underAnHour || c.minutes > 0)
    text += fmt::format("{}{}", c.minutes, GetText(LocaKeys::General_Minute_Short));
  if (showSeconds && underAnHour)
    text += fmt::format(" {}{}", c.seconds, GetText(LocaKeys::General_Second_Short));
  return text;
}

std::string LocalizationService::ToLocalizedTextShort(Span duration) const {
  const DurationParts c(duration);
  if (c.days > 0) return fmt::format("{}{}", c.days, GetText(LocaKeys::General_Day_Short));
  if (c.hours > 0) return fmt::format("{}{}", c.hours, GetText(LocaKeys::General_Hour_Short));
  if (c.minutes > 0) return fmt::format("{}{}", c.minutes, GetText(LocaKeys::General_Minute_Short));
  return fmt::format("{}{}", c.seconds, GetText(LocaKeys::General_Second_Short));
}

}  // namespace Vexo::Pimlo
