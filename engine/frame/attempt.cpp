#include "engine/frame/attempt.h"

#include "engine/frame/sound_keys.h"

namespace Vexo::Dedoduva {

bool IsLevelWon(const DedoduvaContext& context) {
  return ContainsFlag(context.SessionOutcome().outcome, OutcomeType::Win);
}

bool IsLevelLost(const DedoduvaContext& context) {
  return ContainsFlag(OutcomeType::AnyFail, context.SessionOutcome().outcome);
}

bool IsLevelOver(const DedoduvaContext& context) { return IsLevelWon(context) || IsLevelLost(context); }

void AddMessage(DedoduvaContext& context, EnumValue value, int amount) {
  context.Messages().queue.push_back({.enumValue = value, .amount = amount});
  context.MessagesEntity()->Touch(DedoduvaMatcher::Messages);
}

void AddStageEvent(DedoduvaContext& context, EnumValue value, int parameter) {
  auto& events = context.StageEvents().events;
  const std::string key = value.Type()->TypeName() + value.Name();
  if (DedoduvaMessage* known = events.Find(key)) {
    known->parameter = parameter;
    return;
  }
  events[key] = {.enumValue = value, .parameter = parameter};
  context.StageEventsEntity()->Touch(DedoduvaMatcher::StageEvents);
}

void AddSound(DedoduvaContext& context, std::string_view key) {
  if (context.HasSounds()) context.Sounds().Add(key);
}

void PlayLineBlasterSound(DedoduvaContext& context) {
  AddSound(context, DedoduvaSoundKeys::blasterLineFlyOff);
}

void LogSilently(const DedoduvaContext& context, const std::string& message) {
  if (const auto& log = context.SilentLogDelegate().logWarning) log(message);
}

}  // namespace Vexo::Dedoduva
