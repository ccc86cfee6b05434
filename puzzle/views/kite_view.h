#pragma once

#include "engine/frame/view/view.h"
#include "puzzle/views/particle_gate.h"

namespace Vexo::Pimlo {

// The kite that a smart blaster lets go. The engine only says what it aims at and when it lands there; the
// way between is its own: it takes off, circles in widening rounds until it heads for its target, and homes
// in.
class SmartBlasterProjectileView final : public Dedoduva::View, public Dedoduva::IDissolveAnimator {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* board,
            IDedoduvaSoundService* newSoundService) override;
  void TriggerDissolveAnimation(float duration, Vec2 towards) override;

 private:
  void LateUpdate() override;

  void PlayLoop(CheckResult carried);
  void Charge(CheckResult carried);
  void TakeOff();

  void Fly(const DedoduvaEntity& kite, float frameTime);
  void UpdateHeading(float frameTime);
  void LeaveContrail(float frameTime);
  void Turn(float secondsLeft);
  void EngageCircling();
  void Circle(const DedoduvaEntity& kite, float frameTime, float secondsLeft);
  bool IsAligned(float secondsLeft);
  bool ReadTarget(const DedoduvaEntity& kite);
  void EngageHoming(float secondsLeft);
  void Home(float frameTime, float secondsLeft);
  void UpdateShadow() const;
  Vec2 Position() const { return kiteContainer->LocalPosition().XY(); }

  Platform::Handle<SpriteRenderer> propellerRenderer, kite;
  Platform::Handle<SpriteRenderer> combinationRenderer;  // glows, and then is what the kite carries
  Platform::Handle<Object> kiteContainer, shadow;        // what flies, and what follows below
  Platform::Handle<ParticleSystemGate> contrail;
  Platform::Asset<Platform::Sprite> shroomSprite, lineSprite, glowSprite;

  // Lengths in squares, times in seconds, angles in radians unless the name says otherwise.
  float spiralSpeedFactor = 1.5f;  // by which the circle widens in a second
  float initialCircleSpeed = 6, maxCircleSpeed = 12, circleAcceleration = 2.5f;
  float circleEndRadius = 0.95f;
  float minCircleTime = 0.2f;
  float maxAngleAlignmentDifference = 0.25f;  // between heading and target, at which it leaves the circle
  float assetRotation = 90;                   // degrees from the x axis to where the drawn kite heads

  enum class Phase { Charging, Circling, Homing, Arrived };
  Phase phase = Phase::Charging;
  bool dissolving = false, landing = false;
  std::optional<Vec2> target;
  Vec2 lastTarget;
  Tween scaleSequence, rotationTween;

  Vec2 lastPosition, direction;
  float targetRotation = 0;  // degrees
  float contrailTimer = 0;

  Vec2 circleCentre;
  float circlePosition = 0, circleSpeed = 0, circleRadius = 0, circleSign = 1;
  double circlingSince = 0;  // on the wall clock, so that nothing shortens it
  float lastAlignmentAngle = 0;
  bool didDecreaseAlignmentAngle = false;

  // It glides from the way on which it was to the one that brings it there in time.
  Vec2 atOldSpeed, atRequiredSpeed;
  float startSpeed = 0, requiredSpeed = 0, requiredTime = 0, homingSeconds = 0;
  float oldTargetDistance = 0;
};

// A shadow below a kite, which lies further down and to the right the higher the kite flies.
class SmartBlasterShadowView final : public Platform::Component {
 public:
  void UpdateDistance(float distance) { Owner().SetLocalPosition(Vec2{distance / 2, -distance}); }
};

}  // namespace Vexo::Pimlo
