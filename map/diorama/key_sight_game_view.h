#pragma once

#include <string>
#include <vector>

#include "platform/motion/clip_player.h"
#include "platform/motion/tween_set.h"
#include "platform/world/forward.h"
#include "platform/world/renderer.h"

namespace Vexo::Pimlo {

class KeySightCameraFocus;
class KeySightCharacterView;

// KeySightGameView is a landmark in a diorama. It is bare cardboard while it is locked, and painted once it
// is unlocked. Its object also has a KeySightCameraFocus, and a PickArea with its outline.
class KeySightGameView final : public Component {
 public:
  enum class Look {
    Plain,
    Ready,  // bare cardboard in a pulsing glow; the player has enough stars
    Painted,
    Highlighted,  // painted, and a sheen passes over it: there are medals to win
  };

  void Fields(FieldVisitor& f) override;

  const std::string& Id() const { return id; }
  // Returns the point of the world over which the floating button belongs.
  Vec3 ButtonPosition() const;
  const KeySightCameraFocus& CameraFocus() const;

  Look GetLook() const { return look; }
  // A painted landmark moves, and a plain one is at rest.
  void SetLook(Look newLook);
  // These objects are shown only while the challenge has medals left to win.
  void ShowUnlockedObjects(bool isShown);
  // While this is on, the sheen passes over the landmark's figures, whatever the look of the landmark is.
  void HighlightCharacters(bool highlight) { areCharactersHighlighted = highlight; }
  // Waits a second for the camera, paints the landmark and celebrates it. The look is `Painted` afterwards.
  Tween PlayUnlock(Camera& camera);

 private:
  void Disabled() override;
  void Update() override;
  Tween Paint();
  void Celebrate(Camera& camera);

  std::string id;
  Handle<Object> buttonAnchor;
  Handle<SpriteRenderer> glow, plain, painted, sheen;
  std::vector<Handle<TweenSet>> otherTweensToStart;
  std::vector<Handle<Object>> unlockedObjects;
  std::vector<Handle<KeySightCharacterView>> characterViews;
  Handle<ClipPlayer> animation;  // has a ScreenShaker, and the child "Brush"
  // Shifts the sheen by a share of its period, so that the landmarks do not all shine at once.
  float highlightOffset = 0;

  Look look = Look::Painted;
  float time = 0;  // seconds since the look was set
  bool areCharactersHighlighted = false;
};

// A figure that belongs to a landmark. It is painted from the start, and shares only the sheen.
class KeySightCharacterView final : public Component {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(sheen)); }

  Handle<SpriteRenderer> sheen;  // the figure's shape in white
};

}  // namespace Vexo::Pimlo
