#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/entities/contexts.h"
#include "engine/frame/ports.h"
#include "platform/base/curve.h"

// A role is an interface through which the engine calls the game's views. A view implements any of them, and
// its entity gets one component for each. Positions are in board units, and times are in seconds.
namespace Vexo::Dedoduva {

class ViewRole {
 public:
  virtual ~ViewRole() = default;
};

class ITokenView : public ViewRole {
 public:
  virtual Object* GetNode() = 0;
};

class IMovableView : public ViewRole {
 public:
  virtual void UpdatePosition(Vec2 position) = 0;
};

class ISwapAnimator : public ViewRole {
 public:
  // The view must end at `to` by itself, because the engine does not move it there afterwards.
  virtual void TriggerSwapAnimation(float duration, float maxScale, float minScale, Vec2 from, Vec2 to,
                                    bool isPlayerInputToken, bool isUnswap, Ease ease, float endScale) = 0;
};

class ISpawnAnimator : public ViewRole {
 public:
  virtual void TriggerSpawnAnimation(float duration) = 0;
};

class ILandAnimator : public ViewRole {
 public:
  // `destination` is the y coordinate of the square.
  virtual void TriggerLandAnimation(float destination, float duration, float intensity) = 0;
};

class IShuffleAnimator : public ViewRole {
 public:
  virtual void AnimateShuffle(Vec2 from, Vec2 to, float duration) = 0;
};

class IDissolveAnimator : public ViewRole {
 public:
  // The token moves to `towards` while it dissolves. With (0, 0) it stays where it is.
  virtual void TriggerDissolveAnimation(float duration, Vec2 towards) = 0;
};

class IHintAnimator : public ViewRole {
 public:
  virtual void PlayHintAnimation(Direction shift) = 0;
  virtual void EndHintAnimation() = 0;
};

class IGlowAnimation : public ViewRole {
 public:
  virtual void PlayGlowAnimation(bool glow) = 0;
};

class IShockWaveView : public ViewRole {
 public:
  virtual void AddImpact(Vec2 push, float timeOut, float duration) = 0;
};

class ILayeredView : public ViewRole {
 public:
  // `goal` is the goal to which the removed layer flies, or null.
  virtual void UpdateLayers(const std::vector<TokenParameterLayer>& layers, DedoduvaEntity* goal) = 0;
  virtual void UpdateHP(int hp) = 0;
  virtual void InjectParticles(IParticleSystemProvider* provider) = 0;
  virtual void InjectSoundService(IDedoduvaSoundService* soundService) = 0;
};

class IBlasterView : public ViewRole {
 public:
  virtual void PlayCharge(CheckResult checkResult) = 0;
};

class IRocketView : public ViewRole {
 public:
  virtual void Fire() = 0;
};

class IColorBlasterTargetVisualizerView : public ViewRole {
 public:
  virtual void UpdateColorBlasterAppearance(std::optional<FaceColor> color) = 0;
};

// Roles of squares.

class ISelectableView : public ViewRole {
 public:
  virtual void Select() = 0;
  virtual void Deselect() = 0;
};

class IColorBlasterHighlightableView : public ViewRole {
 public:
  virtual void Highlight() = 0;
  virtual void Dehighlight() = 0;
};

class ISquareView : public ViewRole {
 public:
  virtual void EnableBackground(Colour color) = 0;
  virtual void UpdateBackgrounds() = 0;
  virtual void ActivateSpecialSpawner(const SpecialWeightPoolEntry& entry) = 0;
  // The spawner of the square has given its last token.
  virtual void CloseSpawner() = 0;
  virtual void BlasterImpact() = 0;
  virtual Vec3 GetWorldPosition() = 0;
};

// The boards that cover a square, above its view.
class IBoardsView : public ViewRole {
 public:
  virtual void Init(Ecs::EntityHandle<DedoduvaEntity> square, Object* squareNode,
                    IDedoduvaSoundService* soundService) = 0;
  virtual void Animate() = 0;
};

// One tile of the board's background, a quarter of a cell in area. `squares` are those around it, starting in
// the south-west. An entry is null where there is no square.
class IBackgroundCellView : public ViewRole {
 public:
  virtual void Init(const std::array<ISquareView*, 4>& squares, Vec3 position, Colour backgroundTint) = 0;
};

}  // namespace Vexo::Dedoduva
