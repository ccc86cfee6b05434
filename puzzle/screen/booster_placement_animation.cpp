#include "puzzle/screen/booster_placement_animation.h"

#include "app/sound/sound_service.h"
#include "engine/frame/constants.h"
#include "engine/frame/sound_keys.h"
#include "ui/motion/animations.h"

namespace Vexo::Pimlo {

using namespace Dedoduva::DedoduvaConstants;

void BoosterPlacementAnimation::Blaster::Fields(FieldVisitor& f) { f.Each(NAMED(icon, buffEffect)); }

void BoosterPlacementAnimation::Fields(FieldVisitor& f) {
  f.Each(NAMED(lineBlaster, bombBlaster, introClip));
}

void BoosterPlacementAnimation::Inject(Injector& i) { i.Optional(soundService); }

Tween BoosterPlacementAnimation::PlayAnimation(std::optional<Vec2> linePosition,
                                               std::optional<Vec2> bombPosition) {
  constexpr float effectsTime = 2;
  ShowClip(this, introClip, 0);
  const Tween sequence =
      Sequence()
          .Append(DoPlayAnimationWithEvents(this, introClip, introClip->length))
          .InsertCall(placementBoosterSpawnBlasterTime,
                      [this] { soundService->Play(Dedoduva::DedoduvaSoundKeys::boosterPlacement); })
          .InsertCall(placementBoosterIntroDuration + effectsTime, [this] { Owner().SetActive(false); })
          .On(this);
  AddFlight(sequence, lineBlaster, linePosition);
  AddFlight(sequence, bombBlaster, bombPosition);
  Owner().SetActive(true);
  return sequence;
}

void BoosterPlacementAnimation::AddFlight(Tween sequence, const Blaster& blaster,
                                          std::optional<Vec2> position) const {
  blaster.icon->SetAlpha(position ? 1 : 0);
  blaster.buffEffect->SetActive(false);
  if (!position) return;
  blaster.buffEffect->SetWorldPosition(*position);
  const float takeOff = introClip->length, landing = placementBoosterIntroDuration;
  sequence.Insert(takeOff, MoveTo(blaster.icon, *position, landing - takeOff).Ease(Ease::InSine))
      .Insert(takeOff, ScaleTo(blaster.icon, 0.2f, landing - takeOff).Ease(Ease::OutSine))
      .Insert(landing, FadeTo(blaster.icon, 0, 0.4f))
      .InsertCall(landing, [effect = blaster.buffEffect] { effect->SetActive(true); });
}

}  // namespace Vexo::Pimlo
