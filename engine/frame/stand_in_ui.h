#pragma once

#include "engine/frame/ports.h"

namespace Vexo::Dedoduva {

// Stands in for the screen when nobody watches an attempt: everything that would be shown ends at once.
// Replay a recording with this rather than with no UI, because without a UI tokens take no time to fly to
// their goal.
class StandInUI : public IDedoduvaUI {
 public:
  void SetTurns(int) override {}
  void DeregisterTurnsListener() override {}
  void RegisterTurnsListener(float) override {}
  void IncrementTurns() override {}
  void DecrementGoal(DedoduvaEntity*) override {}
  void SetUpGoal(DedoduvaEntity*) override {}
  void IncrementBlasterStar() override {}
  Vec2 GetGoalWorldSpacePosition(bool) override { return {}; }
  void ActivatePowerUp(PowerUpType) override {}
  void OnPowerUpUsed(PowerUpType) override {}
  void OnPowerUpCancelled() override {}
  void PlayPowerUpAnimation(PowerUpType, Vec2, Vec2) override {}
  void ShowToast(LocaWorkaround, LocaWorkaround) override {}
  void UpdateBusyState(bool) override {}
  void ShowPostPuzzlePhase(std::function<void()> onComplete) override { onComplete(); }
  void ShowPostPuzzlePhaseSkipable() override {}
};

}  // namespace Vexo::Dedoduva
