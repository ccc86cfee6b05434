#pragma once

#include "engine/frame/view/view.h"
#include "platform/motion/animator.h"
#include "platform/world/particles.h"
#include "puzzle/views/obstacle_views.h"
#include "puzzle/views/shared_position_manager.h"

namespace Vexo::Pimlo {

// What stands on a square: how it swaps, falls, lands, hints and is pushed about, and the obstacles over it.
// It plays what the engine tells it to. Its own place is that on the board; the sprites hang in a container
// that does everything else: trembles, jumps, gets smaller.
//
// A view is used for one token after another. What it does between Init and Dispose belongs to one of them.
class TokenView : public Dedoduva::View,
                  public Dedoduva::ITokenView,
                  public Dedoduva::IMovableView,
                  public Dedoduva::ISwapAnimator,
                  public Dedoduva::ISpawnAnimator,
                  public Dedoduva::ILandAnimator,
                  public Dedoduva::IShuffleAnimator,
                  public Dedoduva::IDissolveAnimator,
                  public Dedoduva::IHintAnimator,
                  public Dedoduva::IShockWaveView,
                  public Dedoduva::ILayeredView {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* newBoard,
            IDedoduvaSoundService* newSoundService) override;

  Object* GetNode() override { return &Owner(); }
  void UpdatePosition(Vec2 position) override;
  void TriggerSwapAnimation(float duration, float maxScale, float minScale, Vec2 from, Vec2 to,
                            bool isPlayerInputToken, bool isUnswap, Platform::Ease ease,
                            float endScale) override;
  void TriggerSpawnAnimation(float duration) override;
  void TriggerLandAnimation(float destination, float duration, float intensity) override;
  void AnimateShuffle(Vec2 from, Vec2 to, float duration) override;
  void PlayHintAnimation(Direction shift) override;
  void EndHintAnimation() override;
  void AddImpact(Vec2 push, float timeOut, float duration) override;

  void UpdateLayers(const std::vector<Dedoduva::TokenParameterLayer>& layers, DedoduvaEntity* goal) override;
  void UpdateHP(int hp) override;
  void InjectParticles(Dedoduva::IParticleSystemProvider* provider) override;
  void InjectSoundService(IDedoduvaSoundService* service) override;

 protected:
  void LateUpdate() override;
  // Sends the token to the goal that it counts for.
  virtual void ShowGoalEffect(float delay) = 0;
  // Whether obstacles lie on the token.
  virtual void SetFreeze(bool isFrozen) { frozen = isFrozen; }

  void RefreshSorting();
  void ResetContainer();
  // As fast as it must be to play its first clip within the time.
  static void PlayFor(const Platform::Handle<Animator>& animator, float seconds);

  std::vector<Platform::Handle<SpriteRenderer>> spriteRenderers;  // from back to front
  Platform::Handle<SpriteRenderer> mainSprite;
  Platform::Handle<SpriteRenderer> swap;  // behind the token while the player moves it
  Platform::Handle<Platform::ParticleEffect> unswapParticleSystem;
  Platform::Handle<Animator> glowAnimator;
  Platform::Handle<SqobParameterView> parameters;
  Platform::Handle<Object> spriteContainer;

  SharedPositionManager internalOffset;
  bool frozen = false;
  Tween swapAnimation;

 private:
  static constexpr int swapLayerOffset = 2000;

  // A shock wave that passes: out and back. Whole boards are hit by many at once.
  struct Impact {
    Vec2 push;
    float timeOut, duration;
    float time = 0;

    float Share() const;
  };
  void MoveByImpacts();

  std::optional<int> currentLayer;
  int currentLayerOffset = 0;
  Tween hintSequence, landSequence;
  std::vector<Impact> impacts;
};

}  // namespace Vexo::Pimlo
