#pragma once

#include <string>
#include <string_view>

#include "engine/entities/contexts.h"

// What concerns an attempt as a whole: how it stands, and what the game is told of it.
namespace Vexo::Dedoduva {

bool IsLevelWon(const DedoduvaContext& context);
bool IsLevelLost(const DedoduvaContext& context);
bool IsLevelOver(const DedoduvaContext& context);

// Queued until the next tick begins. The value keeps its type: a face and a blaster of the same number
// differ.
void AddMessage(DedoduvaContext& context, EnumValue value, int amount);
// The game keeps the latest event of each kind and hears of a kind when it is new.
void AddStageEvent(DedoduvaContext& context, EnumValue value, int parameter);

// Asks for a sound, if anybody listens. It plays once a frame, however often it is asked for.
void AddSound(DedoduvaContext& context, std::string_view key);
void PlayLineBlasterSound(DedoduvaContext& context);

// A warning to the game that does not disturb play.
void LogSilently(const DedoduvaContext& context, const std::string& message);

}  // namespace Vexo::Dedoduva
