#pragma once

#include <optional>

#include "platform/base/event.h"
#include "platform/base/time.h"
#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

class IConfigService;
class IGameStateService;
class ISegmentationService;
class MapStateService;
class ResourcesStateService;
class TimeService;
struct RestedBonusConfig;
struct RestedBonusState;

// Keeps the stamina meter. A level's start spends a unit and its win gives it back; a player with stamina is
// rested and gets extra turns. The meter fills up at once when its period has passed. In the A/B test
// "LivesSystem" the units are lives instead, which come back one at a time.
//
// No timer runs. What is due is added when the meter is read, so reading may change the saved game.
class RestedBonusStateService {
 public:
  void Inject(Injector& i) {
    i(timeService, gameStateService, mapStateService, resourcesStateService, configService,
      segmentationService);
  }
  void Init(RestedBonusState& state);

  // All values are 0 when the configuration has no such section.
  const RestedBonusConfig& Config() const;
  // Tells whether the player is in the A/B test "LivesSystem".
  bool IsEnergyTest() const;
  // Nothing is spent before the second location is unlocked.
  bool IsUnlimited() const;
  int MaxStamina() const;
  // Returns the time until the next refill. It is negative when the refill is due.
  Span StillEmptyTime() const;

  int GetAmount();
  bool IsRested() { return GetAmount() > 0; }

  // Each of these is a transaction of its own.
  void TryRefreshStamina();
  void TryDecrementStamina();
  void IncrementStamina();
  // Begins a new period now.
  void RefreshTimer();

  Event<> staminaRefilled;

 private:
  int StoredAmount() const;

  TimeService* timeService = nullptr;
  IGameStateService* gameStateService = nullptr;
  MapStateService* mapStateService = nullptr;
  ResourcesStateService* resourcesStateService = nullptr;
  IConfigService* configService = nullptr;
  ISegmentationService* segmentationService = nullptr;
  RestedBonusState* restedBonusState = nullptr;
};

// The rule by which stamina comes back.
struct StaminaRule {
  int maxStamina = 0;
  Span period;
  bool isUnitByUnit = false;  // If it is false, one period fills the whole meter.

  struct Refill {
    int amount = 0;
    DateTime timerEnd;  // of the next period
  };

  static StaminaRule Of(const RestedBonusConfig& config, bool isEnergyTest);
  // Returns nothing while no refill is due.
  std::optional<Refill> DueRefill(int stamina, DateTime timerEnd, DateTime now) const;
};

}  // namespace Vexo::Pimlo
