#pragma once

#include <array>
#include <optional>

#include "engine/frame/engine_setup.h"
#include "engine/frame/system_builder.h"

namespace Vexo::Dedoduva {

// An Engine plays one attempt at a level. The puzzle scene, the tools and the tests all use it:
//
//   Engine engine(setup);   // the board is set up, and the first tick has run
//   engine.BeginPlay();     // once the level's intro is over
//   engine.Frame(seconds);  // for each displayed frame; nothing moves without it
class Engine {
 public:
  explicit Engine(EngineSetup setup);
  ~Engine();
  Engine(const Engine&) = delete;

  // The level's goals in the colours of this attempt.
  const std::vector<GoalConfig>& Goals() const { return parts.goals; }

  // Lets frames run ticks, and starts the boosters as soon as no tutorial restricts the input.
  void BeginPlay();
  // Runs the ticks that are due, 60 per second, and then renders once.
  void Frame(float seconds);
  // Runs the given number of ticks, and then renders once.
  void RunFrame(int ticks);
  // Multiplies the time that passes in each frame. The game uses it to hurry through the rest of a won level.
  void SetSpeed(float factor) { speed = factor; }

  Contexts contexts;
  std::function<void()> afterTick;

 private:
  std::array<DedoduvaFeature*, 4> Features();
  void StartWhenFree();
  void TellOutcome(bool wasSkipped);

  EngineParts parts;
  DedoduvaSystemBuilder systems;

  bool playing = false;
  bool started = false;
  float ticksDue = 0;
  float speed = 1;

  DedoduvaCallbacks callbacks;         // the game's own callbacks
  std::optional<OutcomeType> outcome;  // reported within this frame
  bool skipped = false;                // nothing is shown any more
};

}  // namespace Vexo::Dedoduva
