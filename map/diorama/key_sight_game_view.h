#pragma once

#include <string>
#include <vector>

#include "platform/motion/clip_player.h"
#include "platform/motion/tween_set.h"
#include "platform/world/renderer.h"

namespace Vexo::Platform {
class Camera;
}

namespace Vexo::Pimlo {

class KeySightCameraFocus;
class KeySightCharacterView;

// A landmark in a diorama: bare card while it is locked, and painted once it is unlocked. Its object also has
// a KeySightCameraFocus, and a PickArea with its outline.
class KeySightGameView final : public Platform::Component {
 public:
  enum class Look {
    Plain,
    Ready,  // bare card in a pulsing glow: the stars suffice
    Painted,
    Highlighted,  // painted, and a sheen passes over it: there are medals to win
  };

  void Fields(Platform::FieldVisitor& f) override;

  const std::string& Id() const { return id; }
  // Where the floating button belongs, in the world.
  Platform::Vec3 ButtonPosition() const;
  const KeySightCameraFocus& CameraFocus() const;

  Look GetLook() const { return look; }
  // A painted landmark moves, and a plain one is at rest.
  void SetLook(Look newLook);
  // These objects are shown only while the challenge has medals left to win.
  void ShowUnlockedObjects(bool isShown);
  // The sheen passes over the figures at the landmark whatever its look is, while this is on.
  void HighlightCharacters(bool highlight) { areCharactersHighlighted = highlight; }
  // Waits a second for the camera, paints the landmark and celebrates it. The look is `Painted` afterwards.
  Platform::Tween PlayUnlock(Platform::Camera& camera);

 private:
  void Disabled() override;
  void Update() override;
  Platform::Tween Paint();
  void Celebrate(Platform::Camera& camera);

  std::string id;
  Platform::Handle<Platform::Object> buttonAnchor;
  Platform::Handle<Platform::SpriteRenderer> glow, plain, painted, sheen;
  std::vector<Platform::Handle<Platform::TweenSet>> otherTweensToStart;
  std::vector<Platform::Handle<Platform::Object>> unlockedObjects;
  std::vector<Platform::Handle<KeySightCharacterView>> characterViews;
  Platform::Handle<Platform::ClipPlayer> animation;  // has a ScreenShaker, and the child "Brush"
  float highlightOffset = 0;  // a share of the sheen's round, so that landmarks take turns

  Look look = Look::Painted;
  float time = 0;  // since the look was set
  bool areCharactersHighlighted = false;
};

// A figure that belongs to a landmark. It is painted from the start, and shares only the sheen.
class KeySightCharacterView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override { f("sheen", sheen); }

  Platform::Handle<Platform::SpriteRenderer> sheen;  // the figure's shape in white
};

}  // namespace Vexo::Pimlo
