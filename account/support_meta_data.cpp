#include "account/support_meta_data.h"

#include "app/life/global_error_handler.h"
#include "app/support/customer_support_service.h"
#include "state/maps/map_state_service.h"
#include "state/player/resources_state_service.h"

namespace Vexo::Pimlo {

void DescribeProgressToSupport(Container& container) {
  using namespace CustomerSupportConstants;
  const auto* maps = container.Get<MapStateService>();
  container.Get<ICustomerSupportService>()->SetMetaData(
      {{LatestLevelNumber, maps->LatestGlobalLevelNumber()},
       {LatestMapId, maps->LatestMapId()},
       {Coins, container.Get<ResourcesStateService>()->GetAmount(CurrencyType::Coins)},
       {GlobalStars, maps->GlobalStarAmount()}});
}

void DescribeLastErrorToSupport(ICustomerSupportService& support) {
  using namespace CustomerSupportConstants;
  const LastError& error = GetLastError();
  support.AddTag(Tags::Crashed);
  support.SetMetaData(
      {{ErrorMessage, error.message}, {ErrorDateTime, error.dateTime}, {ErrorStack, error.stack}});
}

}  // namespace Vexo::Pimlo
