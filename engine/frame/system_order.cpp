#include "engine/frame/system_order.h"

namespace Vexo::Dedoduva {

// The order decides how a level plays, and recordings rely on it. What a system changes is seen by those
// after it in the same tick, by itself and by those before it in the next. A row with the name of a timer
// stands for the system that counts it down and does what follows its end.

const std::vector<SystemRow> logicSystems{
    // Setup
    "InitTurnSystem",
    "InitRandomSystem",
    "InitGenericTokenFaces",
    "InitWeightPoolSystem",
    "InitGoalSystem",
    "SimpleGridSetup",
    "InitSpawnerRefillAmountSystem",
    "StageEventSystem",
    "ResetMessagesSystem",
    "InitMessagesCollectorSystem",
    "InitLevelFeaturesSystem",

    // Tick
    "TickSystem",
    "CheckSelectionSystem",

    // Input
    "ColorBlasterFreezeFlagSystem",
    "InputSystem",
    "ProcessSelectionInputSystem",

    // Shared
    "BusyFlagSystem",
    "MainTimer",

    // Spawning + View Loading
    "SpawnBlasterSystem",
    "RemovePreferredSmartBlasterTargetSystem",

    // Gravity
    "ColorBlasterTargetVisualizerSystem",
    "MoveTokenSystem",
    "DetectNewMotionSystem",
    "ResolveTokenArrivalSystem",
    "ResolveMotionIntentSystem",
    "RemoveArrivalMatchDelaySystem",
    "ResolveTokenFinalArrivalSystem",
    "DiagonalFallingBlockingTimerSystem",

    // Match-3
    "AddHintSystem",
    "StartShuffleSystem",
    "ShuffleProgressSystem",
    "DonutTrackingSystem",
    "MatchBufferTimer",
    "ColorBlasterFreezeFlagTimer",
    "CheckTokenSystem",
    "MatchingSystem",
    "CheckPotentialBoardSpreaderSystem",
    "RocketChargeTimer",
    "LineBlasterChargeTimer",
    "BombBlasterChargeTimer",
    "SmartChargeTimer",
    "NeutronShockWaveImpactTimer",
    "DoubleNeutronDissolveTimer",
    "LineBlasterProgressSystem",
    "SmartBlasterProgressSystem",
    "BombBlasterProgressSystem",
    "ColorBlasterProgressSystem",
    "ColorBlasterProjectileSystem",
    "ColorBlasterSystem",
    "BombBlasterSystem",
    "SmartBlasterSystem",
    "LineBlasterSystem",
    "RemoveSpawnedBlasterProtectionSystem",
    "RemoveGloveBlasterProtectionSystem",
    "CheckDonutSystem",
    "ResolveSwapSystem",
    "ResolveDamageSystem",
    "DealDestructionDamageSystem",
    "RemovePotentialBoardSpreaderSystem",
    "LineProtectionTimer",
    "BlockSectionTimer",
    "RevealDamageTimer",
    "ArrivalMatchDelay",
    "ShockWaveSystem",

    // Power Up
    "InitPowerUpSystem",
    "HammerSystem",
    "GloveSystem",

    // Swapping
    "ProcessSwapInputSystem",
    "StartSwapSystem",
    "CheckSwappedTokensSystem",
    "StartUnswapSystem",
    "ResolveUnswapSystem",

    // Global
    "WinLevelSystem",
    "OutOfTurnFailSystem",
    "OutOfTurnsTimer",
    "ResolveBoardsSpreaderSystem",
    "GoalSystem",
    "ExtraTurnsSystem",
    "ResolveBoardsSystem",
    "ResolveLayerSystem",
    "StartDissolveSystem",
    "BoosterSystem",
    "PlacementBlasterSystem",
    "SendMessagesSystem",
    "MessagesCollectorSystem",
    "CleanUpAnimationsSystem",
    "PostPuzzlePhaseBlasterStepSystem",
    "ShuffleOutcomeTimer",
    "ResolveTimer",
    "DestroySystem",
};

const std::vector<SystemRow> reactiveRenderSystems{
    Shown("InstantiateViewSystem"),
    Shown("InstantiateBoardsViewSystem"),
    Shown("SpawnerViewSystem"),
    Shown("TriggerDissolveAnimationSystem"),
    Shown("TriggerSwapAnimationSystem"),
    "TriggerSpawnAnimationSystem",
    "TriggerLandAnimationSystem",
    Shown("TriggerShuffleAnimationSystem"),
    Shown("UpdateParameterViewSystem"),
    Shown("BlasterViewSystem"),
    "FireRocketViewSystem",
    Shown("UpdateParameterHPViewSystem"),
    Shown("RenderBoardBackgroundSystem"),
};

const std::vector<SystemRow> renderSystems{
    "HintSystem",
    Shown("RenderPositionSystem"),
    Shown("RenderBlasterMarkSystem"),
    Shown("ActivateTokenSymbolGlowSystem"),
    Shown("DeActivateTokenSymbolGlowSystem"),
    Shown("RenderSelectSystem"),
    Shown("RenderColorBlasterHighlightSystem"),
    Shown("RenderColorBlasterTargetVisualizerSystem"),
    "UpdateTurnsUISystem",
    "StartPostPuzzlePhaseSystem",
    "ShowToastSystem",
    "ShakeCameraSystem",
    "PostPuzzlePhaseTimerSystem",
    "SkipPostPuzzlePhaseSystem",
};

const std::vector<SystemRow> soundSystems{
    "MatchSequenceSoundSystem",
    "SoundSystem",
};

}  // namespace Vexo::Dedoduva
