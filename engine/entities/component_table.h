#pragma once

// This table lists all components of the engine in the order of their indices, which are fixed. The indices,
// the names and the accessors of entities and contexts are generated from it. The values are in components.h.
//
//   DATA    a component with a value
//   FLAG    its presence is all there is; the last column is the word that begins the question
//   UNIQUE  at most one entity of the context has it; the context answers for that entity
//
// The first column tells where the component's full name comes from: see Scopes.

#define DEDODUVA_COMPONENTS(DATA, FLAG, UNIQUE, UNIQUE_FLAG) \
  UNIQUE(Core, AllGoals)                                     \
  DATA(Core, ArrivalMatchDelay)                              \
  DATA(Core, BaseView)                                       \
  DATA(Core, Blaster)                                        \
  FLAG(Core, BlasterMark, Needs)                             \
  DATA(Core, BlasterSpawner)                                 \
  DATA(Core, BlockSectionTimer)                              \
  UNIQUE_FLAG(Core, BlockTurnViewUpdate, Is)                 \
  UNIQUE_FLAG(Core, BoardDirty, Is)                          \
  FLAG(Core, Boards, Is)                                     \
  DATA(Core, BombBlaster)                                    \
  DATA(Core, BombBlasterChargeTimer)                         \
  DATA(Core, BombBlasterProgress)                            \
  DATA(Core, BoosterIntroAnimation)                          \
  UNIQUE(Core, BusyFlag)                                     \
  UNIQUE_FLAG(Core, CameraShake, Needs)                      \
  FLAG(Core, Check, Needs)                                   \
  DATA(Core, ColorBlaster)                                   \
  UNIQUE_FLAG(Core, ColorBlasterFreezeFlag, Is)              \
  UNIQUE(Core, ColorBlasterFreezeFlagTimer)                  \
  DATA(Core, ColorBlasterHighlightableView)                  \
  FLAG(Core, ColorBlasterHighlighted, Is)                    \
  DATA(Core, ColorBlasterProgress)                           \
  DATA(Core, ColorBlasterProjectile)                         \
  FLAG(Core, ColorBlasterTargetSquare, Is)                   \
  FLAG(Core, ColorBlasterTargetVisualizer, Is)               \
  DATA(Core, ColorBlasterTargetVisualizerView)               \
  DATA(Core, Content)                                        \
  DATA(Core, DiagonalFallingBlockTimer)                      \
  DATA(Core, DissolveAnimation)                              \
  DATA(Core, DissolveAnimator)                               \
  DATA(Core, DonutGoal)                                      \
  DATA(Core, DonutGoalSquare)                                \
  UNIQUE(Core, DonutTracking)                                \
  DATA(Core, FallingMark)                                    \
  UNIQUE_FLAG(Core, ForcedShuffle, Is)                       \
  FLAG(Core, FX, Is)                                         \
  UNIQUE(Core, GenericTokenFaces)                            \
  DATA(Core, GoalDefinition)                                 \
  DATA(Core, GoalProgress)                                   \
  UNIQUE_FLAG(Core, GoalsFulfilled, Are)                     \
  DATA(Core, GravityDepth)                                   \
  DATA(Core, GravityPath)                                    \
  UNIQUE(Core, Grid)                                         \
  DATA(Core, Group)                                          \
  UNIQUE_FLAG(Core, Hint, Has)                               \
  UNIQUE(Core, HintOverride)                                 \
  DATA(Core, HintView)                                       \
  FLAG(Core, IgnoreGoal, Is)                                 \
  DATA(Core, Inlet)                                          \
  UNIQUE_FLAG(Core, IntroAnimationPlaying, Is)               \
  DATA(Core, IsFree)                                         \
  DATA(Core, LandAnimation)                                  \
  DATA(Core, LandAnimator)                                   \
  DATA(Core, LastTakenSide)                                  \
  DATA(Core, LayeredView)                                    \
  DATA(Core, LayerResolved)                                  \
  UNIQUE(Core, LevelFeatures)                                \
  DATA(Core, LineBlaster)                                    \
  DATA(Core, LineBlasterCharge)                              \
  DATA(Core, LineBlasterChargeTimer)                         \
  DATA(Core, LineBlasterProgress)                            \
  DATA(Core, LineProtectionTimer)                            \
  DATA(Core, Location)                                       \
  DATA(Core, MainTimer)                                      \
  DATA(Core, MatchBufferTimer)                               \
  FLAG(Core, MatchTargetedByColorBomb, Is)                   \
  UNIQUE(Core, Messages)                                     \
  UNIQUE(Core, MessagesCollector)                            \
  DATA(Core, Motion)                                         \
  DATA(Core, MotionIntent)                                   \
  DATA(Core, MovableView)                                    \
  FLAG(Core, MoveBlasterWithoutTriggering, Is)               \
  DATA(Core, NeedSpawnerView)                                \
  DATA(Core, Neighbourhood)                                  \
  UNIQUE(Core, NotObfuscatedPieces)                          \
  DATA(Core, Outlet)                                         \
  DATA(Core, OutOfTurnsTimer)                                \
  DATA(Core, PlacementBlaster)                               \
  DATA(Core, Position)                                       \
  UNIQUE_FLAG(Core, PostPuzzlePhaseBlasterStep, Is)          \
  UNIQUE(Core, PostPuzzlePhaseTimer)                         \
  UNIQUE_FLAG(Core, PostPuzzlePhaseTriggered, Is)            \
  DATA(Core, Priority)                                       \
  UNIQUE(Core, ProcessedTurns)                               \
  UNIQUE(Core, Random)                                       \
  DATA(Core, Resolved)                                       \
  DATA(Core, ResolveTimer)                                   \
  DATA(Core, RocketChargeTimer)                              \
  DATA(Core, RocketView)                                     \
  UNIQUE(Core, SafeTurns)                                    \
  DATA(Core, SelectableView)                                 \
  FLAG(Core, Selected, Is)                                   \
  DATA(Core, SelectionTimer)                                 \
  UNIQUE(Core, SessionOutcome)                               \
  DATA(Core, ShockWaveView)                                  \
  DATA(Core, ShuffleAnimation)                               \
  DATA(Core, ShuffleAnimator)                                \
  UNIQUE(Core, ShuffleOutcome)                               \
  UNIQUE(Core, ShuffleOutcomeTimer)                          \
  UNIQUE(Core, ShuffleTimer)                                 \
  UNIQUE(Core, SilentLogDelegate)                            \
  DATA(Core, SmartBlaster)                                   \
  FLAG(Core, SmartBlasterFallbackTarget, Is)                 \
  DATA(Core, SmartBlasterPreferredTarget)                    \
  DATA(Core, SmartBlasterRetarget)                           \
  FLAG(Core, SmartBlasterTargeted, Is)                       \
  DATA(Core, SmartBlasterViewRotation)                       \
  DATA(Core, SmartBlastProgress)                             \
  DATA(Core, SmartChargeTimer)                               \
  UNIQUE(Core, SmartModifier)                                \
  UNIQUE(Core, Sounds)                                       \
  UNIQUE(Core, SoundSequenceCounter)                         \
  DATA(Core, SpawnAnimation)                                 \
  DATA(Core, SpawnAnimator)                                  \
  DATA(Core, Spawner)                                        \
  DATA(Core, SpawnProtectedBlaster)                          \
  FLAG(Core, Square, Is)                                     \
  DATA(Core, SquareNotBusyIndicator)                         \
  DATA(Core, SquareView)                                     \
  UNIQUE(Stage, StageEvents)                                 \
  DATA(Core, SuctionAnimation)                               \
  DATA(Core, SwapAnimation)                                  \
  DATA(Core, SwapAnimator)                                   \
  UNIQUE(Core, Toast)                                        \
  DATA(Token, Arrival)                                       \
  FLAG(Token, ArrivalForResolve, Needs)                      \
  DATA(Token, BaseGoal)                                      \
  DATA(Token, BlasterMergePartner)                           \
  DATA(Token, BlasterPositionTimeStamp)                      \
  DATA(Token, BlasterView)                                   \
  FLAG(Token, BoardsSpreader, Is)                            \
  DATA(Token, ChargeAnimation)                               \
  DATA(Token, Damage)                                        \
  DATA(Token, Damageable)                                    \
  FLAG(Token, DiagonalBlockSection, Is)                      \
  DATA(Token, Donut)                                         \
  DATA(Token, DoubleNeutronDissolveTimer)                    \
  FLAG(Token, EmptyParameterHolder, Is)                      \
  DATA(Token, Face)                                          \
  DATA(Token, FallingPath)                                   \
  FLAG(Token, FinalArrival, Is)                              \
  DATA(Token, GlovePowerUp)                                  \
  FLAG(Token, Glow, Is)                                      \
  DATA(Token, GlowAnimation)                                 \
  FLAG(Token, GoalOverridenByParameter, Is)                  \
  DATA(Token, GoalTarget)                                    \
  FLAG(Token, HammerPowerUp, Is)                             \
  FLAG(Token, HintEffect, Needs)                             \
  DATA(Token, HintTimer)                                     \
  DATA(Token, HitPoints)                                     \
  FLAG(Token, IgnoreGravity, Is)                             \
  DATA(Token, LineBlasterViewRotation)                       \
  DATA(Token, MatchableIndicator)                            \
  FLAG(Token, MatchBlockedByParameter, Is)                   \
  DATA(Token, MoveToGoal)                                    \
  DATA(Token, NeedAsset)                                     \
  DATA(Token, NeutronShockWave)                              \
  DATA(Token, NeutronShockWaveImpactTimer)                   \
  DATA(Token, NoColorFace)                                   \
  FLAG(Token, NoShockDamage, Does)                           \
  FLAG(Token, Obfuscated, Is)                                \
  DATA(Token, Parameters)                                    \
  FLAG(Token, PotentialBoardSpreader, Is)                    \
  DATA(Token, RevealDamageTimer)                             \
  FLAG(Token, RocketFire, Is)                                \
  DATA(Token, ShockWave)                                     \
  DATA(Token, Shuffle)                                       \
  FLAG(Token, Shuffleable, Is)                               \
  DATA(Token, SuctionTarget)                                 \
  DATA(Token, Swap)                                          \
  FLAG(Token, Swappable, Is)                                 \
  FLAG(Token, Token, Is)                                     \
  DATA(Token, TokenAdditionalFallableRequirements)           \
  DATA(Token, TokenNotBusyIndicator)                         \
  FLAG(Token, Unswap, Is)                                    \
  FLAG(Token, UnswapCheck, Needs)                            \
  FLAG(Token, ValidBoosterPlacementPosition, Is)             \
  DATA(Token, WeightPoolIndex)                               \
  DATA(Core, TokenView)                                      \
  UNIQUE(Core, ViewPool)                                     \
  FLAG(Core, Wall, Is)                                       \
  UNIQUE(Core, WeightPool)                                   \
  UNIQUE(Input, Tick)

#define INPUT_COMPONENTS(DATA, FLAG, UNIQUE, UNIQUE_FLAG) \
  UNIQUE(Input, OverrideInput)                            \
  UNIQUE(Input, PowerUp)                                  \
  DATA(Input, SelectionInput)                             \
  UNIQUE_FLAG(Input, SkipPostPuzzlePhase, Is)             \
  DATA(Input, SwapInput)                                  \
  UNIQUE(Input, Tick)
