#pragma once

#include <array>
#include <string_view>

// The keys by which the engine requests sounds. The game's sound configuration has all of them, including a
// few that the engine does not use.
namespace Vexo::Dedoduva::DedoduvaSoundKeys {

inline constexpr std::string_view swap = "Swap";
inline constexpr std::string_view swapBack = "SwapBack";
inline constexpr std::string_view match = "Match";
inline constexpr std::string_view matchCascade = "MatchCascade";
inline constexpr std::string_view winGeneric = "WinningJingle";
inline constexpr std::string_view turnsWarning = "TurnsWarning";
inline constexpr std::string_view goal = "Goal";
inline constexpr std::string_view blasterSmart = "BlasterSmart";
inline constexpr std::string_view blasterColor = "BlasterColor";
inline constexpr std::string_view blasterColorProjectile = "BlasterColorProjectile";
inline constexpr std::string_view blasterColorEnd = "BlasterColorEnd";
inline constexpr std::string_view blasterColorStart = "BlasterColorStart";
inline constexpr std::string_view blasterDoubleColorStart = "BlasterDoubleColorStart";
inline constexpr std::string_view blasterDoubleColorEnd = "BlasterDoubleColorEnd";
inline constexpr std::string_view blasterComboColorColor = "BlasterComboColorColor";
inline constexpr std::string_view powerUpHammerStart = "PowerUpHammerStart";
inline constexpr std::string_view powerUpGloveStart = "PowerUpGloveStart";
inline constexpr std::string_view boosterTurnsStart = "BoosterTurnsStart";
inline constexpr std::string_view boosterSmart = "BoosterSmart";
inline constexpr std::string_view boosterPlacement = "BoosterPlacement";
inline constexpr std::string_view boosterPlacementStart = "BoosterPlacementStart";
inline constexpr std::string_view boosterTurnsNumber = "BoosterTurnsNumber";
inline constexpr std::string_view land = "Land";
inline constexpr std::string_view boosterTurnsEnd = "BoosterTurnsEnd";
inline constexpr std::string_view shuffle = "Shuffle";
inline constexpr std::string_view blasterCreation = "BlasterCreation";
inline constexpr std::string_view blasterLineWindUp = "BlasterLineWindUp";
inline constexpr std::string_view blasterLineFlyOff = "BlasterLineFlyOff";
inline constexpr std::string_view blasterBombPulse = "BlasterBombPulse";
inline constexpr std::string_view blasterBombExplode = "BlasterBombExplode";
inline constexpr std::string_view objectiveCascade1 = "ObjectiveCascade1";
inline constexpr std::string_view objectiveCascade2 = "ObjectiveCascade2";
inline constexpr std::string_view objectiveCascade3 = "ObjectiveCascade3";
inline constexpr std::string_view blasterComboPlaneCannonLoop = "BlasterComboPlaneCannonLoop";
inline constexpr std::string_view blasterComboPlaneMushroomLoop = "BlasterComboPlaneMushroomLoop";
inline constexpr std::string_view blasterComboPlanePlaneLoop = "BlasterComboPlanePlaneLoop";
inline constexpr std::string_view obstacleBoardTile = "ObstacleBoardTile";
inline constexpr std::string_view obstacleBoardStack = "ObstacleBoardStack";
inline constexpr std::string_view obstacleOil = "ObstacleOil";
inline constexpr std::string_view obstacleBox = "ObstacleBox";
inline constexpr std::string_view obstacleIce = "ObstacleIce";
inline constexpr std::string_view obstacleRope = "ObstacleRope";
inline constexpr std::string_view postPuzzleClick = "PostPuzzleClick";
inline constexpr std::string_view postPuzzleConfetti = "PostPuzzleConfetti";
inline constexpr std::string_view postPuzzlePopupIn = "PostPuzzlePopupIn";
inline constexpr std::string_view postPuzzlePopupOut = "PostPuzzlePopupOut";
inline constexpr std::string_view blasterComboRocketRocketStart = "BlasterComboRocketRocketStart";
inline constexpr std::string_view blasterComboRocketRocketEnd = "BlasterComboRocketRocketEnd";
inline constexpr std::string_view blasterComboMushroomMushroomStart = "BlasterComboMushroomMushroomStart";
inline constexpr std::string_view blasterComboMushroomMushroomEnd = "BlasterComboMushroomMushroomEnd";
inline constexpr std::string_view blasterComboMushroomRocketStart = "BlasterComboMushroomRocketStart";
inline constexpr std::string_view blasterComboMushroomRocketEnd = "BlasterComboMushroomRocketEnd";
inline constexpr std::string_view boosterRuffo = "BoosterRuffo";

// These are played one after the other for matches that the player did not make.
inline constexpr std::array<std::string_view, 5> matchCascades{
    "MatchCascade 1", "MatchCascade 2", "MatchCascade 3", "MatchCascade 4", "MatchCascade 5"};

}  // namespace Vexo::Dedoduva::DedoduvaSoundKeys
