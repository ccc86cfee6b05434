#include "puzzle/scene/board_animations_view.h"

#include <algorithm>

#include "engine/frame/constants.h"
#include "engine/frame/ports.h"
#include "engine/frame/sound_keys.h"

namespace Vexo::Pimlo {

void BoardAnimationsView::Fields(FieldVisitor& f) {
  f.Each(NAMED(camera, board, powerUpBackground, planeRoot, planes, glove, hammer, hammerAnimator,
               shuffleAnimator));
}

void BoardAnimationsView::Init(IDedoduvaSoundService& sounds) {
  Clear();
  soundService = &sounds;
}

void BoardAnimationsView::Clear() {
  shake.Complete();  // It brings the camera back.
  for (const Tween& tween : {backgroundFade, planesFlight, gloveMove, hammerBlow, shuffleTurn}) tween.Kill();
  for (Object* shown : {planeRoot.Get(), glove.Get(), hammer.Get(), &shuffleAnimator->Owner()})
    shown->SetActive(false);
  powerUpBackground->SetAlpha(0);
  powerUpBackground->SetEnabled(false);
}

// A fade begins where the last one has come to, so that the dark doesn't flicker between two boosters.
void BoardAnimationsView::FadeDarkenedBackground(bool isDark, std::string_view layer) {
  backgroundFade.Kill();
  powerUpBackground->SetLayer(layer);
  if (isDark) powerUpBackground->SetEnabled(true);
  backgroundFade = FadeTo(powerUpBackground, isDark ? 0.7f : 0, backgroundFadeDuration)
                       .Ease(Ease::InOutSine)
                       .OnComplete([this, isDark] { powerUpBackground->SetEnabled(isDark); });
}

// Shakes don't add up: the stage reaches only a little beyond the screen.
void BoardAnimationsView::ShakeCamera() {
  shake.Complete();
  shake = ShakePosition(camera, {0.2f, 0.2f, 0}, 0.6f, {.vibrato = 15, .randomness = 45});
}

void BoardAnimationsView::PlaySmartBoosterAnimation() {
  soundService->Play(Dedoduva::DedoduvaSoundKeys::boosterSmart);
  float longest = 0;
  for (const Handle<ClipPlayer>& plane : planes) longest = std::max(longest, plane->Length());
  Show(*planeRoot, planesFlight).InsertCall(longest, [this] { planeRoot->SetActive(false); });
}

void BoardAnimationsView::PlayGlovePowerUpAnimation(Vec2 position, Vec2 destination) {
  soundService->Play(Dedoduva::DedoduvaSoundKeys::powerUpGloveStart);
  glove->SetLocalPosition(PlaceOf(position));
  glove->SetLocalScale(board->LocalScale());
  Show(*glove, gloveMove)
      .AppendPause(Dedoduva::DedoduvaConstants::powerUpGloveWarmUpDuration)
      .Append(MoveLocalTo(glove, PlaceOf(destination), 0.4f))
      .AppendPause(0.4f)
      .AppendCall([this] { glove->SetActive(false); });
}

void BoardAnimationsView::PlayHammerPowerUpAnimation(Vec2 position) {
  constexpr float blow = 1.05f;  // just before the engine breaks the token
  hammer->SetLocalPosition(PlaceOf(position));
  hammer->SetLocalScale(0);
  // The handle points to the middle of the screen, so that the hammer stays in sight at the board's edges. In
  // the upper rows, where the goals would hide the raised hammer, the handle points down and the hammer is
  // raised to the side.
  constexpr float firstUpperRow = 5;
  const float side = PlaceOf(position).x < 0 ? -1.f : 1.f;
  hammerAnimator->Owner().SetLocalScale({side, 1, 1});
  hammerAnimator->Owner().SetLocalAngles({0, 0, position.y >= firstUpperRow ? 90 * side : 0});
  hammerAnimator->SetSpeed(hammerAnimator->FirstClipLength() / powerUpHammerAnimationDuration);
  Show(*hammer, hammerBlow)
      .Append(ScaleTo(hammer, board->LocalScale(), 0.2f).Ease(Ease::OutBack))
      .InsertCall(0.3, [this] { soundService->Play(Dedoduva::DedoduvaSoundKeys::powerUpHammerStart); })
      .InsertCall(blow, [this] { ShakeCamera(); })
      .Insert(blow + powerUpHammerShakeOffset, ScaleTo(hammer, 0, 0.1f))
      .AppendCall([this] { hammer->SetActive(false); });
}

void BoardAnimationsView::PlayShufflePowerUpAnimation() {
  Show(shuffleAnimator->Owner(), shuffleTurn).InsertCall(shuffleAnimator->FirstClipLength(), [this] {
    shuffleAnimator->Owner().SetActive(false);
  });
}

Vec3 BoardAnimationsView::PlaceOf(Vec2 square) const {
  return board->LocalPosition() + Vec3(square * board->LocalScale().x, 0);
}

// Restarts the object's clips, and replaces `running` with an empty sequence, which it returns. A
// power-up can be used again before its last animation has ended.
Tween BoardAnimationsView::Show(Object& object, Tween& running) {
  running.Kill();
  object.SetActive(false);
  object.SetActive(true);
  return running = Sequence().On(this);
}

}  // namespace Vexo::Pimlo
