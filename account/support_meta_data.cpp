#include "account/support_meta_data.h"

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

}  // namespace Vexo::Pimlo
