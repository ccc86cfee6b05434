#pragma once

#include "state/tracking/shared_tracking_command.h"

// The analytics events of an attempt's beginning and end.
namespace Vexo::Pimlo {

// How an attempt was left. The last two are only told to analytics.
ENUMERATION(DedoduvaLeaveType, Plain, Win = 0, Lose = 1, Quit = 2, AppQuit = 3, CheatWin = 4);

class TrackingLevelStartCommand final : public PimloSharedTrackingCommand {
 public:
  void Init(const DedoduvaSession& session);
};

class TrackingOutOfTurnsCommand final : public PimloSharedTrackingCommand {
 public:
  void Init(const DedoduvaSession& session);
};

class TrackingLevelEndCommand final : public PimloSharedTrackingCommand {
 public:
  void Init(const DedoduvaSession& session, DedoduvaLeaveType leaveType, int remainingTurns);

 private:
  int TurnsBought(int purchases) const;
};

}  // namespace Vexo::Pimlo
