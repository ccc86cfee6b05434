#pragma once

#include "engine/frame/ports.h"

namespace Vexo::Dedoduva {

// The screen of an attempt that nobody watches: what would be shown is over at once. Recordings must be
// replayed with some interface, for without one tokens need no time to fly to their goal.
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
