#pragma once

#include "engine/frame/view/view.h"
#include "platform/motion/animator.h"
#include "platform/world/particles.h"
#include "puzzle/views/obstacle_views.h"
#include "puzzle/views/shared_position_manager.h"

namespace Vexo::Pimlo {

// The base of all views of tokens. It plays the animations that the engine asks for, such as swapping,
// falling, landing and hints, and shows the obstacles over the token. Its own object has the token's position
// on the board; the sprites are in a child container, which shakes, jumps and scales.
//
// A view is reused for one token after another. Everything between Init and Dispose belongs to one token.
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
  void Fields(FieldVisitor& f) override;
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* newBoard,
            IDedoduvaSoundService* newSoundService) override;

  Object* GetNode() override { return &Owner(); }
  void UpdatePosition(Vec2 position) override;
  void TriggerSwapAnimation(float duration, float maxScale, float minScale, Vec2 from, Vec2 to,
                            bool isPlayerInputToken, bool isUnswap, Ease ease, float endScale) override;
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
  // A token is frozen while obstacles lie on it.
  virtual void SetFreeze(bool isFrozen) { frozen = isFrozen; }

  void RefreshSorting();
  void ResetContainer();
  // Sets the animator's speed so that its first clip takes this many seconds.
  static void PlayFor(const Handle<Animator>& animator, float seconds);

  std::vector<Handle<SpriteRenderer>> spriteRenderers;  // from back to front
  Handle<SpriteRenderer> mainSprite;
  Handle<SpriteRenderer> swap;  // behind the token while the player moves it
  Handle<ParticleEffect> unswapParticleSystem;
  Handle<Animator> glowAnimator;
  Handle<SqobParameterView> parameters;
  Handle<Object> spriteContainer;

  SharedPositionManager internalOffset;
  bool frozen = false;
  Tween swapAnimation;

 private:
  static constexpr int swapLayerOffset = 2000;

  // The push of a passing shock wave, out and back. A whole board may be hit by many at once.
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
