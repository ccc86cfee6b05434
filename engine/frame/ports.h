#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/entities/input_event.h"
#include "engine/entities/vocabulary.h"
#include "platform/base/random.h"

// How the engine reaches what lies around it. All calls come from inside a tick, a rendering pass or the
// engine's own building, so nobody may tear the engine down in them. A port that is absent is skipped.

namespace Vexo::Platform {
class Object;
}

namespace Vexo::Dedoduva {

class DedoduvaEntity;
struct BoosterConfig;
struct TurnBoosterConfig;

class IDedoduvaInputProvider {
 public:
  virtual ~IDedoduvaInputProvider() = default;
  // Before an attempt begins; drops what was waiting.
  virtual void Init() = 0;
  // Asked once in every tick. `None` when nothing happened.
  virtual DedoduvaInputEvent ReadCurrentEvent(int tick) = 0;
};

// The screen around the board.
class IDedoduvaUI {
 public:
  virtual ~IDedoduvaUI() = default;

  virtual void SetTurns(int turns) = 0;
  // Extra turns fly to the display: it stops following the counter, and follows it again after `delay`
  // seconds.
  virtual void DeregisterTurnsListener() = 0;
  virtual void RegisterTurnsListener(float delay) = 0;
  // Called by the views when a flight ends.
  virtual void IncrementTurns() = 0;
  virtual void DecrementGoal(DedoduvaEntity* goal) = 0;

  // Once for each goal, in order. The entity has its definition and its progress.
  virtual void SetUpGoal(DedoduvaEntity* goal) = 0;
  virtual void IncrementBlasterStar() = 0;
  // Where tokens fly to; asked by the flying views.
  virtual Vec2 GetGoalWorldSpacePosition(bool moveToTurns) = 0;

  virtual void ActivatePowerUp(PowerUpType powerUpType) = 0;
  virtual void OnPowerUpUsed(PowerUpType powerUpType) = 0;
  virtual void OnPowerUpCancelled() = 0;
  virtual void PlayPowerUpAnimation(PowerUpType activePowerUp, Vec2 position, Vec2 destination) = 0;

  virtual void ShowToast(LocaWorkaround first, LocaWorkaround second) = 0;
  virtual void UpdateBusyState(bool isBusy) = 0;
  // The level is won. The blasters that are left fire once `onComplete` was called, now or later.
  virtual void ShowPostPuzzlePhase(std::function<void()> onComplete) = 0;
  virtual void ShowPostPuzzlePhaseSkipable() = 0;
};

// What boosters and bombs show beyond the board.
class IDedoduvaWorldAnimations {
 public:
  virtual ~IDedoduvaWorldAnimations() = default;
  // While the engine is built.
  virtual void PrepareAnimationFor(const std::vector<std::shared_ptr<BoosterConfig>>& activeBoosters) = 0;
  virtual void PlayTurnBoosterAnimation(int newAmount, int oldAmount, const TurnBoosterConfig& config) = 0;
  virtual void PlaySmartBoosterAnimation() = 0;
  // (-1, -1) stands for none.
  virtual void PlayPlacementBoosterSfx(Cell bombBlasterPosition, Cell lineBlasterPosition) = 0;
  virtual void ShakeCamera() = 0;
};

// The particles of obstacle layers. The engine copies the provider's object under the board and hands the
// copy to the views, which alone know what else it has.
class IParticleSystemProvider {
 public:
  virtual ~IParticleSystemProvider() = default;
  virtual void Init(Platform::Object* board) = 0;
  virtual Platform::Object* GetObject() = 0;
};

// Templates of which views are copies.
class IAssetViewProvider {
 public:
  virtual ~IAssetViewProvider() = default;
  // An error when there is none of that name.
  virtual const Platform::Object* GetAssetTemplate(std::string_view name) = 0;
  virtual IParticleSystemProvider* ParametersParticlesProvider() = 0;
};

class IDedoduvaSoundService {
 public:
  virtual ~IDedoduvaSoundService() = default;
  virtual void Play(std::string_view key) = 0;
  virtual void PlayCascaded(std::string_view key, int offset) = 0;
  // A sound that goes on until its view completes or cancels it. Unknown and finished ones are ignored.
  virtual Platform::Id PlaySpecial(std::string_view key) = 0;
  virtual void CompleteSpecial(const Platform::Id& sound) = 0;
  virtual void TryCancelSpecial(const Platform::Id& sound) = 0;
};

// What the engine tells the game. Each may be empty.
struct DedoduvaCallbacks {
  std::function<void()> boosterAnimationsFinished;
  // The attempt has ended. May come again with the same outcome.
  std::function<void(OutcomeType)> endDedoduva;
  std::function<void()> skipPostPuzzlePhase;
  std::function<void(const std::string&)> silentLog;
};

}  // namespace Vexo::Dedoduva
