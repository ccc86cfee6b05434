#include "puzzle/screen/board_animations_controller.h"

#include <algorithm>

#include "engine/frame/booster_config.h"
#include "engine/frame/constants.h"
#include "puzzle/scene/board_animations_view.h"
#include "puzzle/screen/dedoduva_ui_scene_controller.h"

namespace Vexo::Pimlo {

using Dedoduva::BoosterConfig;

BoardAnimationsController::BoardAnimationsController(BoardAnimationsView& animations,
                                                     DedoduvaUISceneController& ui,
                                                     IDedoduvaSoundService& sounds)
    : view(&animations), ui(ui) {
  view->Init(sounds);
}

BoardAnimationsController::~BoardAnimationsController() {
  if (view) view->Clear();
}

void BoardAnimationsController::PrepareAnimationFor(
    const std::vector<std::shared_ptr<BoosterConfig>>& boosters) {
  hasPlacementBooster =
      std::ranges::count(boosters, Dedoduva::BoosterType::Placement, &BoosterConfig::Type) > 0;
}

void BoardAnimationsController::PlayTurnBoosterAnimation(int newAmount, int oldAmount,
                                                         const Dedoduva::TurnBoosterConfig& config) {
  lifetime.Run(FlyTurns(ui.ShowTurnBoosterAnimation(newAmount, oldAmount, config)));
}

// The placement booster plays after the boosters for turns, and the board stays dark in between.
Task<> BoardAnimationsController::FlyTurns(Task<> flight) {
  Darken(true);
  co_await flight;
  if (!hasPlacementBooster) Darken(false);
}

void BoardAnimationsController::PlayPlacementBoosterSfx(Cell bombPosition, Cell linePosition) {
  Darken(true);
  ui.PlayPlacementBoosterAnimation(bombPosition, linePosition)
      .InsertCall(1.05, [this] { Darken(false); })
      .On(lifetime);
}

void BoardAnimationsController::PlaySmartBoosterAnimation() { view->PlaySmartBoosterAnimation(); }

void BoardAnimationsController::ShakeCamera() { view->ShakeCamera(); }

void BoardAnimationsController::Darken(bool isDark) {
  view->FadeDarkenedBackground(isDark, Dedoduva::DedoduvaConstants::sortingLayerDedoduvaFX);
}

}  // namespace Vexo::Pimlo
