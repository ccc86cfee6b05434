/*
 * Collects an event's name and parameters, and hands them to the tracking service when the command
 * is executed.
 */
#include "app/tracking/tracking_command.h"

#include "app/config/config_service.h"

namespace Vexo::Pimlo {

void TrackingCommand::AddTrackingParameter(std::string name, std::string_view text) {
  parameters.push_back({std::move(name), std::string(text)});
}

void TrackingCommand::AddTrackingParameter(std::string name, int number) {
  parameters.push_back({std::move(name), number});
}

void TrackingCommand::AddTrackingParameter(std::string name, double number) {
  parameters.push_back({std::move(name), number});
}

void TrackingCommand::ExecuteInternal() {
  // Added on execution, so that it follows whatever `Init` has added. A second execution would
  // append it again.
  AddTrackingParameter("config_version", configService->ConfigVersion());
  trackingService->LogEvent(eventId, parameters);
}

}  // namespace Vexo::Pimlo
