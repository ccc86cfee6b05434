#pragma once

#include <deque>
#include <string>
#include <vector>

#include "platform/services/local.h"

namespace Vexo {

// Analytics and Attribution are the ports that receive the game's events. Their embedded implementations
// write the events into a file.

// Tells the developers what players do. The parameters of an event are texts, whole numbers and fractions.
class Analytics {
 public:
  virtual ~Analytics() = default;
  virtual void SetUser(std::string id) = 0;
  virtual void LogEvent(std::string name, Json::Object parameters) = 0;
};

// Tells advertisers what has become of the players whom they brought. All values of an event are texts.
class Attribution {
 public:
  virtual ~Attribution() = default;
  // Events are dropped until this is called.
  virtual void Start(std::string developerKey, std::string appId, bool isDebug) = 0;
  virtual void SendEvent(std::string name, Json::Object values) = 0;
};

struct AnalyticsEvent {
  std::string name;
  Json parameters;  // a JSON object, with its members in the order given

  // Throws when there is no such parameter.
  const Json& operator[](std::string_view parameter) const;
};

// Records the events of an embedded service. Each becomes a line in a file, and the latest stay in memory.
class EventJournal {
 public:
  EventJournal(LocalServices& services, std::string_view fileName)
      : services(services), file(services.DeviceFile(fileName)) {}

  // Tests read the latest events of this process here: all of them, or those with one name.
  const std::deque<AnalyticsEvent>& Events() const { return events; }
  std::vector<AnalyticsEvent> Events(std::string_view name) const;

 protected:
  void Add(AnalyticsEvent event, const std::string& user = "");

  LocalServices& services;

 private:
  std::filesystem::path file;
  std::deque<AnalyticsEvent> events;
};

class LocalAnalytics final : public Analytics, public EventJournal {
 public:
  explicit LocalAnalytics(LocalServices& services) : EventJournal(services, "analytics.jsonl") {}

  void SetUser(std::string id) override { user = std::move(id); }
  void LogEvent(std::string name, Json::Object parameters) override;

  // Tests read the user's id here.
  const std::string& User() const { return user; }

 private:
  std::string user;
};

class LocalAttribution final : public Attribution, public EventJournal {
 public:
  explicit LocalAttribution(LocalServices& services) : EventJournal(services, "attribution.jsonl") {}

  void Start(std::string developerKey, std::string appId, bool isDebug) override;
  void SendEvent(std::string name, Json::Object values) override;

 private:
  bool isStarted = false;
};

}  // namespace Vexo
