#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"

namespace Vexo::Pimlo {

// All analytics events are sent through TrackingService.

class AppInfo;

struct TrackingParameter {
  std::string name;
  std::variant<std::string, int, double> value;  // a flag is 1 or 0
};
using TrackingParameters = std::vector<TrackingParameter>;

// In debug mode the service also writes each event to the log.
//
//   trackingService->Send<TrackingRecipeCommand>(recipe.id);
class TrackingService {
 public:
  virtual ~TrackingService() = default;
  void Inject(Injector& i) { i(container, appInfo, phone); }

  // Makes the event, a `TrackingCommand`, hands the arguments to its `Init` and executes it.
  template <class Event, class... Arguments>
  void Send(Arguments&&... arguments) {
    const std::shared_ptr<Event> event = container->Create<Event>();
    event->Init(std::forward<Arguments>(arguments)...);
    event->Execute();
  }

  void LogEvent(const std::string& name, const TrackingParameters& parameters);
  virtual void SetUserId(const std::string& id) = 0;

  // Shared parameters are sent with every event, before its own.
  void AddSharedParameters(const TrackingParameters& parameters);
  void ClearSharedParameters() { sharedParameters.clear(); }

 private:
  virtual void InternalLogEvent(const std::string& name, const TrackingParameters& parameters) = 0;
  void DebugLogEvent(const std::string& name, const TrackingParameters& parameters) const;

  Container* container = nullptr;
  AppInfo* appInfo = nullptr;
  Phone* phone = nullptr;
  TrackingParameters sharedParameters;
};

class FirebaseAnalyticsService final : public TrackingService {
 public:
  void Inject(Injector& i) {
    TrackingService::Inject(i);
    i(analytics);
  }
  void SetUserId(const std::string& id) override;

 private:
  void InternalLogEvent(const std::string& name, const TrackingParameters& parameters) override;

  Analytics* analytics = nullptr;
};

// Returns "4.99", or "4,99" in a region such as "DE". Numbers in events follow the device's region, not the
// game's language.
std::string RegionalNumberText(double number, std::string_view region);

}  // namespace Vexo::Pimlo
