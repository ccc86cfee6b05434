/*
 * Puts the shared parameters before those of an event and passes the joined list to the analytics
 * backend through the virtual `InternalLogEvent`. In debug mode the same list is then written to
 * the log as text. The backend receives numbers as numbers; only the log's text formats them for
 * the device's region.
 */
#include "app/tracking/tracking_service.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/config/app_info.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/device/phone.h"
#include "platform/services/analytics.h"

namespace Vexo::Pimlo {

void TrackingService::LogEvent(const std::string& name, const TrackingParameters& parameters) {
  // Works on a copy, so that the parameters of one event don't stay in the shared list and reach
  // the next.
  TrackingParameters all = sharedParameters;
  all.insert(all.end(), parameters.begin(), parameters.end());
  InternalLogEvent(name, all);
  if (appInfo->IsDebugMode()) DebugLogEvent(name, all);
}

void TrackingService::AddSharedParameters(const TrackingParameters& parameters) {
  // Names are not compared: a parameter added twice is sent twice, until the shared list is
  // cleared.
  sharedParameters.insert(sharedParameters.end(), parameters.begin(), parameters.end());
}

static std::string ValueText(const TrackingParameter& parameter, std::string_view region) {
  if (const auto* whole = std::get_if<int>(&parameter.value)) return std::to_string(*whole);
  if (const auto* real = std::get_if<double>(&parameter.value)) return RegionalNumberText(*real, region);
  // Text is the only alternative left here, so `std::get` can't throw.
  return std::get<std::string>(parameter.value);
}

void TrackingService::DebugLogEvent(const std::string& name, const TrackingParameters& parameters) const {
  std::string text = fmt::format("[Tracking] Event: {} -> (see below)", name);
  for (const TrackingParameter& parameter : parameters)
    text += fmt::format("\n\t{}: {}", parameter.name, ValueText(parameter, phone->facts.region));
  LogInfo(text);
}

void FirebaseAnalyticsService::SetUserId(const std::string& id) { analytics->SetUser(id); }

void FirebaseAnalyticsService::InternalLogEvent(const std::string& name,
                                                const TrackingParameters& parameters) {
  // The visitor keeps each value's own type, so the int 3 is stored as a number and not as "3".
  // The values keep the order of the parameters.
  Json::Object values;
  for (const TrackingParameter& parameter : parameters)
    std::visit([&](const auto& value) { values.emplace_back(parameter.name, value); }, parameter.value);
  analytics->LogEvent(name, std::move(values));
}

std::string RegionalNumberText(double number, std::string_view region) {
  static constexpr std::string_view regionsWithComma[] = {
      "AR", "AT", "BE", "BG", "BR", "CL", "CO", "CZ", "DE", "DK", "EE", "ES", "FI", "FR", "GR", "HR", "HU",
      "ID", "IT", "LT", "LU", "LV", "NL", "NO", "PL", "PT", "RO", "RU", "SE", "SI", "SK", "TR", "UA", "VN"};
  const std::string text = fmt::format("{}", number);
  // The region must match an entry exactly, in capitals: with "DE" 4.99 becomes "4,99", while
  // "de", "US" or an empty region leaves "4.99".
  return std::ranges::count(regionsWithComma, region) > 0 ? ReplaceAll(text, ".", ",") : text;
}

}  // namespace Vexo::Pimlo
