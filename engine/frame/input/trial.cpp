#include "engine/frame/input/trial.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>

#include "engine/frame/engine.h"
#include "engine/frame/input/hint_player.h"
#include "engine/frame/stand_in_ui.h"
#include "platform/base/error.h"

namespace Vexo::Dedoduva {

static constexpr int mostTicks = 216000;  // an hour

bool Trial::IsWon() const { return IntersectsWith(outcome, OutcomeType::Win); }
bool Trial::IsOutOfSpace() const { return !IsWon() && IntersectsWith(outcome, OutcomeType::OutOfSpace); }

static int CountBlasters(const DedoduvaContext& context) {
  int count = 0;
  for (const auto& [kind, amount] : context.MessagesCollector().values)
    if (kind.Is<BlasterType>()) count += amount;
  return count;
}

Trial PlayTrial(const std::shared_ptr<const LevelConfig>& level, const std::string& levelId, int seed) {
  HintPlayer player;
  StandInUI ui;
  std::optional<OutcomeType> outcome;
  Engine engine({.level = level,
                 .levelId = levelId,
                 .seed = seed,
                 .turns = level->turns,
                 .inputProvider = &player,
                 .ui = &ui,
                 .callbacks = {.endDedoduva = [&](OutcomeType ended) { outcome = ended; }}});
  DedoduvaContext& context = engine.contexts.dedoduva;
  player.context = &context;
  engine.BeginPlay();
  while (!outcome) {
    engine.RunFrame(1);
    if (context.Tick().current == mostTicks)
      throw Error(fmt::format("{} with seed {} doesn't come to an end", levelId, seed));
  }
  return {*outcome, context.ProcessedTurns().amount, CountBlasters(context), player.moves,
          context.Tick().current};
}

int FindHalfwayThreshold(std::span<const int> values) {
  const auto distanceFromHalf = [&](int threshold) {
    const auto reached = std::ranges::count_if(values, [=](int value) { return value >= threshold; });
    return std::abs(2 * reached - std::ssize(values));
  };
  int best = 1;
  for (int value : values)
    if (value > 0 && std::pair(distanceFromHalf(value), value) < std::pair(distanceFromHalf(best), best))
      best = value;
  return best;
}

}  // namespace Vexo::Dedoduva
