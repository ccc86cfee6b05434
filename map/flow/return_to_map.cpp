/*
 * Brings the saved game up to date while the player is on the map. An endless loop waits until
 * synchronisation is due and the map is at rest, runs one command to its end and then waits again,
 * so two synchronisations of this loop cannot overlap.
 */
#include "map/flow/return_to_map.h"

#include "app/life/game_context_service.h"
#include "app/life/reload_application_command.h"
#include "map/screen/map_ui_scene_controller.h"
#include "state/saving/game_state_service.h"
#include "state/seams/tutorial_service.h"
#include "ui/popups/blocking_overlay_scene_controller.h"

namespace Vexo::Pimlo {

Task<> SynchronizeOnMapCommandAsync::ExecuteInternal() {
  bool needsRestart = false;
  const auto synchronize = [&]() -> Task<> {
    needsRestart = co_await gameStateService->SynchronizeGameStates();
  };
  co_await RunBehindBlockingOverlay(container, synchronize);
  // The flag is read after the overlay call has ended, because the lambda sets it only once the
  // synchronisation has returned.
  if (needsRestart) container->Create<ReloadApplicationCommand>()->Execute();
}

Task<> SynchronizeAfterAbsences(Container* container) {
  const auto* gameStateService = container->Get<IGameStateService>();
  const auto* contexts = container->Get<GameContextService>();
  const auto* mapUi = container->Get<MapUiSceneController>();
  const auto* tutorialService = container->Get<ITutorialService>();
  const auto isTime = [=] {
    return gameStateService->NeedsSynchronization() && contexts->Current() == GameContext::Map &&
           mapUi->IsAtRest() && !tutorialService->HasCurrentTutorial();
  };
  while (true) {
    co_await Until(isTime);
    co_await container->Create<SynchronizeOnMapCommandAsync>()->Execute();
  }
}

}  // namespace Vexo::Pimlo
