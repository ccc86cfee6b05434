#pragma once

#include <optional>

#include "engine/frame/engine.h"
#include "puzzle/scene/dedoduva_scene_root.h"

namespace Vexo::Pimlo {

// One attempt at a level on the board of the scene "Dedoduva". Its destructor empties the board.
//
//   ShownAttempt attempt(root, {.level = level, .turns = level->turns}, boardViewPort);
//   attempt.engine->BeginPlay();
//   attempt.engine->Frame(seconds);  // for each frame
class ShownAttempt {
 public:
  // The scene adds the board and its views to the setup, and the touches unless the setup has an input of its
  // own. `boardViewPort` returns the board's part of the screen, in fractions of its size.
  ShownAttempt(DedoduvaSceneRoot& scene, Dedoduva::EngineSetup setup, std::function<Rect()> boardViewPort);
  ~ShownAttempt();
  ShownAttempt(const ShownAttempt&) = delete;

  std::optional<Dedoduva::Engine> engine;

 private:
  Handle<DedoduvaSceneRoot> scene;
};

}  // namespace Vexo::Pimlo
