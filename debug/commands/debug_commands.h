#pragma once

#include <string>

#include "app/core/command.h"

// These commands do the work behind the buttons of the debug menu.
namespace Vexo::Pimlo {

class CollectibleStateService;
class IConfigService;
class IGameStateService;
class MapStateService;
class RestedBonusStateService;
class TimeService;
struct DedoduvaSession;

// Puts the player on the first level of a location, ahead or behind, and restarts. Locations before it count
// as completed, and those after it are locked again.
class GoToMapDebugCommand final : public Command {
 public:
  void Inject(Injector& i) override { i(container, mapStateService, gameStateService); }
  GoToMapDebugCommand& Init(std::string id) {
    mapId = std::move(id);
    return *this;
  }

 private:
  void ExecuteInternal() override;

  Container* container = nullptr;
  MapStateService* mapStateService = nullptr;
  IGameStateService* gameStateService = nullptr;
  std::string mapId;
};

// Moves the game's clock forward, until the next restart.
class ChangeTimeDebugCommand final : public Command {
 public:
  void Inject(Injector& i) override { i(timeService); }
  ChangeTimeDebugCommand& Init(int offset) {
    minutes = offset;
    return *this;
  }

 private:
  void ExecuteInternal() override;

  TimeService* timeService = nullptr;
  int minutes = 0;
};

// Spends all stamina above an amount, as far as the meter's rules allow.
class EmptyStaminaDebugCommand final : public Command {
 public:
  void Inject(Injector& i) override { i(restedBonusStateService); }
  EmptyStaminaDebugCommand& Init(int amount) {
    keep = amount;
    return *this;
  }

 private:
  void ExecuteInternal() override;

  RestedBonusStateService* restedBonusStateService = nullptr;
  int keep = 0;
};

// Hands out ten cards, each drawn from all that there are.
class RandomCollectibleDebugCommand final : public Command {
 public:
  void Inject(Injector& i) override { i(configService, gameStateService, collectibleStateService); }

 private:
  void ExecuteInternal() override;

  IConfigService* configService = nullptr;
  IGameStateService* gameStateService = nullptr;
  CollectibleStateService* collectibleStateService = nullptr;
};

// Gives the bound session the booster of a rested player, before its level is loaded. A replay keeps the
// boosters of its recording.
class DebugAddRestedBonusBoosterCommand final : public Command {
 public:
  void Inject(Injector& i) override { i(configService, session); }

 private:
  void ExecuteInternal() override;

  IConfigService* configService = nullptr;
  std::shared_ptr<DedoduvaSession> session;
};

}  // namespace Vexo::Pimlo
