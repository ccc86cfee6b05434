#pragma once

#include "app/core/command.h"

namespace Vexo::Pimlo {

class AlbumConfigService;
class IGameStateService;
struct GameState;

// Brings a saved game of an older version up to the present rules, before the services get it. Each migration
// runs once: the document has a flag for it.
class MigrationCommand final : public Command {
 public:
  void Inject(Injector& i) override { i(gameStateService, albumConfigService); }
  MigrationCommand& Init(GameState& document) {
    gameState = &document;
    return *this;
  }

 private:
  void ExecuteInternal() override;

  IGameStateService* gameStateService = nullptr;
  AlbumConfigService* albumConfigService = nullptr;
  GameState* gameState = nullptr;
};

}  // namespace Vexo::Pimlo
