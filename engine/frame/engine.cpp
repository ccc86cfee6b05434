#include "engine/frame/engine.h"

#include <cmath>
#include <utility>

#include "engine/frame/color_mapping.h"
#include "engine/frame/constants.h"
#include "engine/frame/level/level_check.h"
#include "engine/frame/systems.h"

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
  Fill(logic, logicSystems);
  for (const MakeSystem& make : parts.additionalSystems) logic.Add(make(parts));
  Fill(reactiveRendering, reactiveRenderSystems);
  Fill(rendering, renderSystems);
  Fill(sound, soundSystems);

  const auto all = {&logic, &reactiveRendering, &rendering, &sound};
  for (DedoduvaFeature* feature : all) feature->Initialize();
  for (DedoduvaFeature* feature : all) feature->Execute();
}

Engine::~Engine() {
  for (DedoduvaFeature* feature : {&logic, &reactiveRendering, &rendering, &sound}) feature->TearDown();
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
    logic.Execute();
    if (!wasSkipped) reactiveRendering.Execute();
    if (afterTick) afterTick();
  }
  if (!wasSkipped) {
    sound.Execute();
    rendering.Execute();
  }
  StartWhenFree();
  TellOutcome(wasSkipped);
}

void Engine::Fill(DedoduvaFeature& list, const std::vector<SystemRow>& rows) {
  for (const SystemRow& row : rows)
    if (parts.board || !row.onlyShown) list.Add(AllSystems().Get(row.name)(parts));
}

void Engine::StartWhenFree() {
  if (started || !playing || contexts.input.HasOverrideInput()) return;
  started = true;
  logic.Start();
}

// Whoever is told may destroy this engine, so nothing may come after it.
void Engine::TellOutcome(bool wasSkipped) {
  if (const std::optional<OutcomeType> how = std::exchange(outcome, std::nullopt)) {
    if (const auto tell = callbacks.endDedoduva) tell(*how);
  } else if (skipped && !wasSkipped) {
    if (const auto tell = callbacks.skipPostPuzzlePhase) tell();
  }
}

}  // namespace Vexo::Dedoduva
