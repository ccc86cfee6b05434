#pragma once

#include "engine/entities/flags.h"
#include "platform/base/enumeration.h"

// The few enumerations of the engine that the whole game speaks of. Their values are stored in documents and
// must not change. The others are in vocabulary.h, which only the engine and the board's screen need.
namespace Vexo::Dedoduva {

KEYED_ENUMERATION(BoosterType, "Booster", ByName | Tolerant, None = -1, Placement = 0, Smart = 1, Turns = 2);
KEYED_ENUMERATION(PowerUpType, "PowerUp", ByName, None = -1, Glove = 0, Hammer = 1, Shuffle = 2);

// `LineBoards` hides in plank stacks; no match makes one.
ENUMERATION(BlasterType, ByName | Tolerant, None = -1, Smart = 0, LineV = 1, LineH = 2, Bomb = 3, Color = 4,
            LineBoards = 5);

// How an attempt has ended. The value is 0 while it goes on.
ENUMERATION(OutcomeType, Flags, OutOfTurns = 1, OutOfSpace = 2, AnyFail = 3, WinWithoutSkipping = 4,
            WinWithSkipping = 8, Win = 12);

template <>
inline constexpr bool isFlagSet<OutcomeType> = true;

}  // namespace Vexo::Dedoduva
