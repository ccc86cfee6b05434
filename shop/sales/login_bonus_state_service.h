#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/inject/injector.h"
#include "state/document/shop_state.h"
#include "state/player/reward.h"

namespace Vexo::Pimlo {

class IGameStateService;
class IRandomGenerator;
class RewardBundleService;
class ShopConfigService;
class TimeService;
struct LoginBonusConfig;

// LoginBonusStateService decides on the daily gift. The catalogue's gifts come in a shuffled order, one a
// day, and then are shuffled again. Once a day is over, the next call that asks for the gift begins a new day
// with the next gift, however many days have passed.
class LoginBonusStateService {
 public:
  void Inject(Injector& i) {
    i(shopConfigService, timeService, gameStateService, rewardBundleService, randomGenerator);
  }
  void Init(LoginBonusState& state) { loginBonusState = &state; }
  // The map calls this every ten seconds.
  void Update();

  // Returns today's gift, taken or not. There is none while the catalogue has no gifts.
  std::optional<Reward> GetLoginBonus();
  // Returns the gift's index in the catalogue's list, or "Forced".
  std::string LoginBonusId();
  bool IsLoginBonusClaimed();
  // Tells whether there is a gift today that the player has not taken.
  bool IsLoginBonusWaiting() { return CurrentConfig() && !IsClaimed(); }
  // Does nothing when today's gift is taken already.
  void ClaimLoginBonus(const Reward& reward);
  // Replaces today's gift with this reward, which can be taken even if that gift was.
  void ForceReward(const RewardConfig& rewardConfig);

  // These three never begin a new day. Times are in UTC.
  bool IsClaimed() const { return loginBonusState->isClaimed; }
  DateTime LastClaimed() const { return loginBonusState->lastClaimed; }
  DateTime GetNextLoginOfferTime() const;

 private:
  const LoginBonusConfig& Config() const;
  void CorrectDayAfterClockWasAhead();
  // Returns nothing for a forced reward, and when there are no gifts.
  std::optional<int> CurrentIndex();
  const RewardConfig* CurrentConfig();

  ShopConfigService* shopConfigService = nullptr;
  TimeService* timeService = nullptr;
  IGameStateService* gameStateService = nullptr;
  RewardBundleService* rewardBundleService = nullptr;
  IRandomGenerator* randomGenerator = nullptr;
  LoginBonusState* loginBonusState = nullptr;
};

}  // namespace Vexo::Pimlo
