#pragma once

#include "platform/base/vector.h"

// The fixed numbers of the puzzle. Times are in seconds and lengths in cells unless the name says otherwise.
namespace Vexo::Dedoduva::DedoduvaConstants {

inline constexpr int boardWidth = 8;
inline constexpr float ticksPerSecond = 60;
// Every countdown subtracts this in each tick, and ends when it reaches 0 or less.
inline constexpr float secondsPerTick = 1 / ticksPerSecond;

// Gravity and motion, in cells per second
inline constexpr float gravity = 33;
inline constexpr float tokenInitialFallingSpeed = 0.5f;
inline constexpr float maxVelocitySquared = 700;

// Swaps, matches and landing
inline constexpr float tokenSwapDurationInSeconds = 0.2f;
inline constexpr float tokenSwapMaxScale = 1.1f;
inline constexpr float tokenSwapMinScale = 0.8f;
inline constexpr float blasterMergeSwapScale = 0.5f;
inline constexpr float blasterMergeSwapDuration = 0.2f;
inline constexpr float matchBuffer = 0.175f;
inline constexpr float arrivalMatchDelay = 0.025f;
inline constexpr float layerResolvedMatchBuffer = 0.5f;
inline constexpr float revealDamageTimer = 0.7f;
inline constexpr float tokenLandAnimationDuration = 0.2f;
inline constexpr float tokenLandAnimationIntensity = 0.1f;
inline constexpr float tokenSpawnAnimationDuration = 0.25f;
inline constexpr float blasterSpawnAnimationDuration = 0.25f;
inline constexpr float placementAnimationDuration = 1;

// Dissolving
inline constexpr float dissolveDurationInSeconds = 0.4f;
inline constexpr float dissolveAnimationDuration = 0.5f;
inline constexpr float donutSuctionDuration = 0.36f;
inline constexpr float smartBlasterDissolveAnimationDuration = 0.4f;
inline constexpr float colorBombTargetDissolveAnimationDuration = 0.8f;
inline constexpr float lineBlasterTargetDissolveAnimationDuration = 0.6f;

// Shock waves; the time-out factors are per cell of distance
inline constexpr float shockWaveTimeOutFactor = 0.05f;
inline constexpr float shockWaveDuration = 0.5f;
inline constexpr float neutronShockWaveTimeOutFactor = 0.1f;
inline constexpr float neutronShockWaveDuration = 1.5f;
inline constexpr float doubleNeutronTimeOut = 1.5f;

// Blasters
inline constexpr float blasterDoubleTapTimeLimit = 2;
inline constexpr float blasterChargeTime = 0.35f;

inline constexpr float smartBlasterChargeTime = 0.33f;
inline constexpr float smartBlasterCircleTime = 0.33f;
inline constexpr float smartBlasterMinAirTime = 0.6f;
inline constexpr float smartBlasterMinHomingTime = 0.135f;
inline constexpr float smartBlasterTimePerDistanceUnit = 0.135f;
inline constexpr float smartBlasterReTargetingTimeout = 1;
// Symbols of the obstacle layers on which kites fall back when nothing better is left.
inline constexpr char smartBlasterFallBackTypes[] = {'B'};

inline constexpr int colorBlasterTicksRequiredToDestroyTarget = 12;
inline constexpr float colorBlasterWarmUpDuration = 0.5f;
inline constexpr float colorBlasterProjectileSpeedInSeconds = 24;
inline constexpr float colorBlasterProjectileMinimumDuration = 0.1f;
inline constexpr float colorBlasterFreezeFlagEndDuration = 0.7f;

inline constexpr float bombBlasterChargeTime = 0.6f;
inline constexpr float doubleBombBlasterChargeTime = 1;
inline constexpr float bombBlasterExplosionDuration = 0.5f;
inline constexpr float bombRadius = 2;
inline constexpr float doubleBombRadius = 2.5f;

inline constexpr float lineBlasterChargeTime = 0.35f;
inline constexpr float doubleLineBlasterChargeTime = 0.45f;
inline constexpr float lineBombChargeTime = 0.8f;
inline constexpr float lineBlasterBaseSpeed = 0.45f;
inline constexpr float lineBlasterAcceleration = 0.05f;
inline constexpr float lineBlasterDiagonalBlocker = 0.7f;
inline constexpr float lineBlasterProtection = 0.05f;

// Power-ups and boosters
inline constexpr float powerUpHammerDuration = 1.1f;
inline constexpr float powerUpGloveWarmUpDuration = 1.6f;
inline constexpr float placementBoosterIntroDuration = 1.15f;
inline constexpr float placementBoosterSpawnBlasterTime = 0.95f;
inline constexpr float placementBoosterReduceTotalDuration = 0.4f;
inline constexpr float smartBoosterDuration = 2;
inline constexpr float turnBoosterDuration = 2;

// Shuffles, hints, goals and the end
inline constexpr float shuffleAnimationDuration = 0.6f;
inline constexpr float shuffleAnimationAdditionalRandomDuration = 0.4f;
inline constexpr float shuffleToastDelay = 1;
inline constexpr float hintTimeout = 3;
inline constexpr float moveToGoalDelay = 0.1f;
inline constexpr float reachGoalMaxDuration = 1;
inline constexpr float reachGoalSpeed = 0.56f;
inline constexpr float parameterGoalDelay = 0.3f;
inline constexpr float delayTillResetGoalSoundSequence = 0.5f;
inline constexpr int turnsWarning = 5;
inline constexpr float postPuzzlePhaseMinTime = 3;

// Drawing
inline constexpr const char* sortingLayerStage = "Default";
inline constexpr const char* sortingLayerDedoduvaFX = "Dedoduva_FX";
inline constexpr const char* sortingLayerDedoduvaTokens = "Dedoduva_Tokens";
inline constexpr Cell layerFactors{100, 1000};
inline constexpr Rect referenceBoardRect{0, 0, 7, 7};

}  // namespace Vexo::Dedoduva::DedoduvaConstants
