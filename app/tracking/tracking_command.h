#pragma once

#include "app/core/command.h"
#include "app/tracking/tracking_service.h"
#include "platform/base/enumeration.h"

namespace Vexo::Pimlo {

class IConfigService;

// The base class of analytics events. Each event is declared in the file of its sender. Its `Init` sets the
// event's name, and adds the parameters in the order in which they are sent.
//
//   class TrackingBuyingOfferFlowCommand final : public TrackingCommand {
//    public:
//     void Init(BuyingOfferFlowOutcome outcome) {
//       SetEventId("buy_offer_flow");
//       AddTrackingParameter("outcome", outcome);
//     }
//   };
//
// `TrackingService::Send` makes and sends it. Every event ends with "config_version". Events that tell of the
// player's progress derive from `PimloSharedTrackingCommand`.
class TrackingCommand : public Command {
 public:
  void Inject(Injector& i) override { i(trackingService, configService); }

 protected:
  void SetEventId(std::string name) { eventId = std::move(name); }

  void AddTrackingParameter(std::string name, std::string_view text);
  // A flag is sent as 1 or 0.
  void AddTrackingParameter(std::string name, int number);
  void AddTrackingParameter(std::string name, double number);
  // The member's name is sent.
  template <Enumeration E>
  void AddTrackingParameter(std::string name, E member) {
    AddTrackingParameter(std::move(name), NameOf(member));
  }

  void ExecuteInternal() override;

  TrackingService* trackingService = nullptr;
  IConfigService* configService = nullptr;

 private:
  std::string eventId;
  TrackingParameters parameters;
};

}  // namespace Vexo::Pimlo
