#include "state/commands/cheats.h"

#include <limits>

#include "app/config/album_config_service.h"
#include "engine/frame/level/level_config.h"
#include "state/commands/unlock_key_sight_command.h"
#include "state/commands/win_level_rewards_command.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/rewards/reward_bundle_service.h"
#include "state/saving/game_state_service.h"

namespace Vexo::Pimlo {

void ProgressCheats::DebugSetCurrentLevel(int localLevelNumber) {
  gameStateService->ExecuteTransaction([&] {
    for (MapLevel* level : mapStateService->CurrentMapLevels()) {
      if (level->localLevelNumber >= localLevelNumber || level->IsWon()) continue;
      container->Create<CheatWinDedoduvaCommand>()->Init(*level).Execute();
      container->Unbind<DedoduvaSession>();  // The map would greet the player as if back from that level.
    }
  });
}

void ProgressCheats::DebugCompleteLocation() {
  MapStateController& map = mapStateService->CurrentMapStateController();
  // The last key sight brings the location's rewards. A location without key sights must be paid here.
  const bool paysItself = map.KeySights().empty() && !map.IsLastLevelWon();
  gameStateService->ExecuteTransaction([&] {
    DebugSetCurrentLevel(static_cast<int>(map.MapLevels().size()));
    for (ChallengeLevel* challenge : map.ChallengeLevels()) challenge->SetMedals(challenge->MaxMedals());
    for (const KeySightConfig& keySight : map.KeySights())
      container->Create<UnlockKeySightCommand>()->Init(keySight).Execute();
    if (paysItself) rewardBundleService->CreateAndClaimRewards(map.Config().rewards);
  });
}

void ProgressCheats::DebugSwitchMaps(std::string_view mapId) {
  if (mapStateService->IsMapUnlocked(mapId)) return mapStateService->SwitchMaps(mapId);

  const MapConfig* target = albumConfigService->GetNextMapConfig(mapStateService->CurrentMapConfig());
  while (target && target->id != mapId) target = albumConfigService->GetNextMapConfig(*target);
  if (!target) throw NotFound("There is no location \"" + std::string(mapId) + "\" ahead");

  gameStateService->ExecuteTransaction([&] {
    while (mapStateService->CurrentMapId() != target->id) {
      DebugCompleteLocation();
      mapStateService->SwitchMaps(*mapStateService->GetNextMapId());
    }
  });
}

CheatWinDedoduvaCommand& CheatWinDedoduvaCommand::Init(BaseLevel& level, std::optional<int> badges) {
  container->Create<CreateAndBindDedoduvaSessionCommand>()->Init(level).Execute();
  badgesWon = badges;
  return *this;
}

// Returns a level definition in which an attempt without a single move wins that many stars.
static std::shared_ptr<const Dedoduva::LevelConfig> DefinitionThatGives(int stars) {
  constexpr int outOfReach = std::numeric_limits<int>::max();
  auto definition = std::make_shared<Dedoduva::LevelConfig>();
  definition->starsConfig = {.blasterAmount = stars < 2 ? outOfReach : 0,
                             .turns = stars < 3 ? outOfReach : 0};
  return definition;
}

void CheatWinDedoduvaCommand::ExecuteInternal() {
  const auto session = GetCurrentDedoduvaSession(*container);
  if (!session) throw Error("There is no attempt to win");
  const int badges = badgesWon.value_or(session->level->MaxBadges());
  session->levelConfig = DefinitionThatGives(badges);
  session->dedoduvaMessages.Clear();
  session->outcome = DedoduvaOutcome{.type = Dedoduva::OutcomeType::Win};

  // One win brings all stars, but only one medal.
  const int wins = session->level->AsMapLevel() ? std::min(badges, 1) : badges;
  gameStateService->ExecuteTransaction([&] {
    for (int i = 0; i < wins; i++) WinLevelAndClaimRewards(*session);
  });
}

void CheatWinDedoduvaCommand::WinLevelAndClaimRewards(DedoduvaSession& session) {
  BaseLevel& level = *session.level;
  const MetaProgression& progression = session.outcome->metaProgression = mapStateService->WinLevel(session);
  const WinRewards rewards = container->Create<WinLevelRewardsCommand>()->Init(progression, level).Execute();
  ClaimWinRewards(rewards, progression, level);
  level.Unlock();
}

}  // namespace Vexo::Pimlo
