/*
 * Writes each event as a line of JSON and keeps the latest ones in memory for lookup by name. Both
 * services build an AnalyticsEvent and pass it to Add, but attribution does so only once it is
 * started.
 */
#include "platform/services/analytics.h"

#include <fmt/format.h>

namespace Vexo {

const Json& AnalyticsEvent::operator[](std::string_view parameter) const {
  if (const Json* value = parameters.Find(parameter)) return *value;
  throw NotFound(fmt::format("The event \"{}\" has no \"{}\": {}", name, parameter, parameters.Text()));
}

std::vector<AnalyticsEvent> EventJournal::Events(std::string_view name) const {
  std::vector<AnalyticsEvent> named;
  for (const AnalyticsEvent& event : events)
    if (event.name == name) named.push_back(event);
  return named;
}

void EventJournal::Add(AnalyticsEvent event, const std::string& user) {
  Json line = Json::Object{{"Time", services.Time().UtcNow().Text()}, {"Event", event.name}};
  // Attribution passes no user, so its lines lack this member, as do analytics lines before
  // SetUser.
  if (!user.empty()) line["User"] = user;
  line["Parameters"] = event.parameters;
  AppendLine(file, line.Text());
  // The event is moved last, because the line above is built from it.
  AppendBounded(events, std::move(event));
}

void LocalAnalytics::LogEvent(std::string name, Json::Object parameters) {
  Add({std::move(name), std::move(parameters)}, user);
}

// The key is a secret, so it is noted nowhere.
void LocalAttribution::Start(std::string, std::string, bool isDebug) {
  services.Note(isDebug ? "Attribution.Start debug" : "Attribution.Start");
  isStarted = true;
}

void LocalAttribution::SendEvent(std::string name, Json::Object values) {
  if (isStarted) Add({std::move(name), std::move(values)});
}

}  // namespace Vexo
