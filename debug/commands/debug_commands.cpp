#include "debug/commands/debug_commands.h"

#include "app/config/config_service.h"
#include "app/core/time_service.h"
#include "app/life/reload_application_command.h"
#include "platform/base/random.h"
#include "state/collectibles/collectible_state_service.h"
#include "state/commands/cheats.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/saving/game_state_service.h"

namespace Vexo::Pimlo {

void GoToMapDebugCommand::ExecuteInternal() {
  gameStateService->ExecuteTransaction([this] {
    container->Create<ProgressCheats>()->DebugSwitchMaps(mapId);
    mapStateService->DebugResetToMap(mapId);
  });
  container->Create<ReloadApplicationCommand>()->Execute();
}

void ChangeTimeDebugCommand::ExecuteInternal() { timeService->AddTimeOffset(minutes); }

void EmptyStaminaDebugCommand::ExecuteInternal() {
  for (int left = restedBonusStateService->GetAmount(); left > keep; left--)
    restedBonusStateService->TryDecrementStamina();
}

// The player's seeded generator is left alone, so that later rewards are the same with and without this gift.
void RandomCollectibleDebugCommand::ExecuteInternal() {
  constexpr int picks = 10;
  const std::vector<CollectibleConfig>& collectibles = configService->GetConfig().collectibles;
  if (collectibles.empty()) return;
  gameStateService->ExecuteTransaction([&] {
    for (int i = 0; i < picks; i++) {
      const int index = CosmeticRandom().Next(static_cast<int>(collectibles.size()));
      collectibleStateService->Add(collectibles[index].id, 1);
    }
  });
}

void DebugAddRestedBonusBoosterCommand::ExecuteInternal() {
  const auto& boosters = configService->GetConfig().boostersConfig;
  if (session->replay || !boosters) return;
  session->activeBoosters.insert(session->activeBoosters.begin(),
                                 std::make_shared<Dedoduva::TurnBoosterConfig>(boosters->restedBonusConfig));
}

}  // namespace Vexo::Pimlo
