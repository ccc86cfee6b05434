#include "puzzle/scene/shown_attempt.h"

#include "platform/scene/scenes.h"
#include "puzzle/views/goal_effect.h"

namespace Vexo::Pimlo {

ShownAttempt::ShownAttempt(DedoduvaSceneRoot& root, Dedoduva::EngineSetup setup,
                           std::function<Rect()> boardViewPort)
    : scene(&root) {
  if (!setup.inputProvider) setup.inputProvider = root.input.Get();
  setup.inputProvider->Init();
  setup.board = root.board.Get();
  setup.assets = root.assets.Get();
  root.engine = &engine.emplace(std::move(setup));
  InitCamera(root, engine->contexts.dedoduva.Grid(), std::move(boardViewPort));
  root.boardScaler->Scale();
}

// The views go first, since they still look at their tokens.
ShownAttempt::~ShownAttempt() {
  if (!scene) return;
  scene->engine = nullptr;
  scene->flights->Clear();
  for (Object* view : scene->board->Children()) Destroy(*view);
}

}  // namespace Vexo::Pimlo
