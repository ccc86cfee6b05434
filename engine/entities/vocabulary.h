#pragma once

#include "engine/entities/game_terms.h"
#include "platform/base/vector.h"

// The enumerations that the engine shares with the board's screen, the level definitions and the recordings.
// Their values are stored in documents and must not change. What the whole game speaks of is in game_terms.h.
namespace Vexo::Dedoduva {

// The directions, clockwise from north. North is up, where y grows.
ENUMERATION(Direction, ByName | Tolerant, None = 0, N = 1, NE = 2, E = 3, SE = 4, S = 5, SW = 6, W = 7,
            NW = 8);

// The colours of pieces. A piece of `Turns` gives extra turns.
ENUMERATION(FaceColor, Plain, None = -1, Mechanical = 0, Mental = 1, Cunning = 2, Clumsy = 3, Physical = 4,
            Verbal = 5, Turns = 6);
ENUMERATION(JewelFace, Plain, None = -1, Jewel = 0, Can = 1);
ENUMERATION(DonutFace, Plain, None = -1, LifeRing = 0, Anchor = 1);

// The obstacle layers that a token may lie under, in the order in which they are stacked. `End` only counts
// them.
enum class TokenParameterKind { PlankStack, Oil, Ice, Box, Chain, End };
inline constexpr int tokenParameterKinds = static_cast<int>(TokenParameterKind::End);

// A set of flags for the two blasters that were merged.
ENUMERATION(CombinableBlasterType, Flags, None = 0, LineBlaster = 1, BombBlaster = 2, SmartBlaster = 8,
            ColorBombBlaster = 16);

ENUMERATION(SquareObjectType, ByName | Tolerant, None = 0, TokenAny = 1, TokenGeneric = 2, TokenSpecific = 3,
            BlasterSpecific = 4, BlasterAny = 5);

// What a level asks to collect. `AnyPiece` is every colour and `Turn`; `AnyBlaster` is the four blasters.
ENUMERATION(GoalType, ByName | Tolerant | Flags, AnyPiece = 1048702, Mechanical = 2, Mental = 4, Cunning = 8,
            Clumsy = 16, Physical = 32, Verbal = 64, SmartBlaster = 128, LineBlaster = 256,
            BombBlaster = 1024, ColorBombBlaster = 2048, AnyBlaster = 3456, BoxObstacle = 8192,
            IceObstacle = 16384, RopeObstacle = 32768, Jewel = 65536, OilObstacle = 131072,
            BoardSpread = 262144, Can = 524288, Turn = 1048576, LifeRing = 2097152, Anchor = 4194304);

ENUMERATION(DamageType, Flags, None = 0, AdjacentMatch = 1, Blaster = 2, Match = 4, Shock = 8, Reveal = 16,
            DonutSucker = 32);
// How a token is destroyed. This decides its animation and how long that takes.
ENUMERATION(DestructionType, Plain, Match = 0, Default = 1, Hide = 2, BlasterMatch = 3, ColorBlaster = 4,
            LineBlasterH = 5, LineBlasterV = 6, SmallExplosion = 7, DestroyedByBomb = 8, Bomb = 9,
            SmartBlasterTakeOff = 10, Placement = 11, ColorBlasterSpawningBlaster = 12, Invisible = 13,
            Jewel = 14, NeutronShockWave = 15, BlasterMergePartner = 16, DonutSucker = 17);

// What the check of a token found: a group of its colour, or the way in which its blaster fires.
ENUMERATION(CheckResult, Plain, None = 0, ColorGroup = 1, SmartBlasterTriggered = 2,
            SmartBlasterDoubleTriggered = 3, SmartBlasterLineHTriggered = 4, SmartBlasterLineVTriggered = 5,
            SmartBlasterBombTriggered = 6, LineBlasterVTriggered = 7, LineBlasterHTriggered = 8,
            LineBlasterDoubleTriggered = 9, LineBlasterBombTriggered = 10, BombBlasterTriggered = 11,
            BombBlasterDoubleTriggered = 12, ColorBlasterTriggered = 13, ColorBlasterDoubleTriggered = 14,
            ColoredBlasterBombTriggered = 15, ColoredBlasterSmartTriggered = 16,
            ColoredBlasterLineTriggered = 17, LineBlasterBoardsTriggered = 18);

ENUMERATION(InputEventType, ByName | Tolerant, None = 0, Selection = 1, Swap = 2, Pause = 3, SnapShot = 4,
            AddTurns = 5, SelectPowerUp = 6, Skip = 7);

// Texts of the engine's toasts.
ENUMERATION(LocaWorkaround, Plain, None = 0, Shuffling = 1, OutOfMoves = 2);

KEYED_ENUMERATION(GeneralStageEvent, "GeneralStageEvent", Plain, Turn = 0, AllGoal = 1, GoalComplete = 2,
                  TurnsPlayed = 3);

template <>
inline constexpr bool isFlagSet<GoalType> = true;
template <>
inline constexpr bool isFlagSet<DamageType> = true;
template <>
inline constexpr bool isFlagSet<CombinableBlasterType> = true;

}  // namespace Vexo::Dedoduva
