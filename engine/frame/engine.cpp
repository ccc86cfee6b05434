#include "engine/frame/engine.h"

#include <cmath>
#include <utility>

#include "engine/frame/color_mapping.h"
#include "engine/frame/constants.h"
#include "engine/frame/level/level_check.h"

namespace Vexo::Dedoduva {

Engine::Engine(EngineSetup setup)
    : parts{std::move(setup), contexts, contexts.dedoduva}, callbacks(parts.callbacks) {
  CheckLevel(*parts.level, parts.levelId);
  parts.colorMapping = MapColors(parts.level->genericColors, parts.seed);
  parts.goals = MapGoals(*parts.level, parts.colorMapping);
  parts.callbacks.endDedoduva = [this](OutcomeType how) { outcome = outcome.value_or(how); };
  parts.callbacks.skipPostPuzzlePhase = [this] { skipped = !outcome; };

  parts.context.SetSilentLogDelegate(callbacks.silentLog);
  parts.context.SetSessionOutcome();
  systems.Build(parts);
  for (DedoduvaFeature* feature : Features()) feature->Initialize();
  for (DedoduvaFeature* feature : Features()) feature->Execute();
}

Engine::~Engine() {
  for (DedoduvaFeature* feature : Features()) feature->TearDown();
}

void Engine::BeginPlay() {
  playing = true;
  StartWhenFree();
}

void Engine::Frame(float seconds) {
  if (!playing) return;
  ticksDue += seconds * DedoduvaConstants::ticksPerSecond * speed;
  const float ticks = std::nearbyint(ticksDue);  // halves to even; a rest below 0 is made up later
  ticksDue -= ticks;
  RunFrame(static_cast<int>(ticks));
}

void Engine::RunFrame(int ticks) {
  const bool wasSkipped = skipped;
  for (int i = 0; i < ticks; ++i) {
    systems.logic.Execute();
    if (!wasSkipped) systems.reactiveRendering.Execute();
    if (afterTick) afterTick();
  }
  if (!wasSkipped) {
    systems.sound.Execute();
    systems.rendering.Execute();
  }
  StartWhenFree();
  TellOutcome(wasSkipped);
}

std::array<DedoduvaFeature*, 4> Engine::Features() {
  return {&systems.logic, &systems.reactiveRendering, &systems.rendering, &systems.sound};
}

void Engine::StartWhenFree() {
  if (started || !playing || contexts.input.HasOverrideInput()) return;
  started = true;
  systems.logic.Start();
}

// The callback may destroy this engine, so no code may follow it.
void Engine::TellOutcome(bool wasSkipped) {
  if (const std::optional<OutcomeType> how = std::exchange(outcome, std::nullopt)) {
    if (const auto tell = callbacks.endDedoduva) tell(*how);
  } else if (skipped && !wasSkipped) {
    if (const auto tell = callbacks.skipPostPuzzlePhase) tell();
  }
}

}  // namespace Vexo::Dedoduva
