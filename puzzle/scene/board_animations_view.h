#pragma once

#include <string_view>
#include <vector>

#include "platform/motion/animator.h"
#include "platform/motion/clip_player.h"
#include "platform/world/camera.h"
#include "platform/world/renderer.h"
#include "puzzle/views/names.h"

namespace Vexo::Pimlo {

// Plays what moves over and around the board: glove, hammer and shuffle, the kites of the smart booster, the
// shaking camera, and the dark sheet that sets the board off. Positions are squares of the board.
class BoardAnimationsView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  void Init(IDedoduvaSoundService& sounds);
  // Ends and hides whatever moves.
  void Clear();

  // On the layer "Default" the sheet lies behind the board; on "Dedoduva_FX" it lies over the pieces.
  void FadeDarkenedBackground(bool isDark, std::string_view layer);
  void ShakeCamera();
  void PlaySmartBoosterAnimation();
  void PlayGlovePowerUpAnimation(Vec2 position, Vec2 destination);
  void PlayHammerPowerUpAnimation(Vec2 position);
  void PlayShufflePowerUpAnimation();

 private:
  static constexpr float backgroundFadeDuration = 0.1f;
  static constexpr float powerUpHammerAnimationDuration = 1.35f, powerUpHammerShakeOffset = 0.6f;

  Vec3 PlaceOf(Vec2 square) const;
  Tween Show(Object& object, Tween& running);

  Handle<Camera> camera;
  Handle<Object> board;  // It has the same parent as glove and hammer.
  Handle<SpriteRenderer> powerUpBackground;
  Handle<Object> planeRoot, glove, hammer;
  std::vector<Handle<ClipPlayer>> planes;
  Handle<Animator> hammerAnimator, shuffleAnimator;

  IDedoduvaSoundService* soundService = nullptr;
  Tween backgroundFade, shake, planesFlight, gloveMove, hammerBlow, shuffleTurn;
};

}  // namespace Vexo::Pimlo
