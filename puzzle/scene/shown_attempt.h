#pragma once

#include <optional>

#include "engine/frame/engine.h"
#include "puzzle/scene/dedoduva_scene_root.h"

namespace Vexo::Pimlo {

// One attempt at a level on the board of the scene "Dedoduva". When it goes, the board is empty.
//
//   ShownAttempt attempt(root, {.level = level, .turns = level->turns});
//   attempt.engine->BeginPlay();
//   attempt.engine->Frame(seconds);  // for each frame
class ShownAttempt {
 public:
  // The scene gives what the engine needs to be seen and touched, unless the setup has it.
  ShownAttempt(DedoduvaSceneRoot& scene, Dedoduva::EngineSetup setup);
  ~ShownAttempt();
  ShownAttempt(const ShownAttempt&) = delete;

  std::optional<Dedoduva::Engine> engine;

 private:
  Platform::Handle<DedoduvaSceneRoot> scene;
};

}  // namespace Vexo::Pimlo
