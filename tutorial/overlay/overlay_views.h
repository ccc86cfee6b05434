#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/canvas/image.h"
#include "platform/motion/animator.h"
#include "ui/helpers/asset_library.h"

namespace Vexo::Platform {
class Shade;
class Text;
}  // namespace Vexo::Platform

// The parts of the tutorials' overlay. They stand in content/scenes/Tutorial.json.
namespace Vexo::Pimlo {

// Gives a place in pixels of the screen. It is asked in every frame, so a part stays on what it marks when
// that moves or the screen changes its size.
using ScreenSpot = std::function<Platform::Vec2()>;

// A part that comes and goes with an animation. Its changes take turns: each waits for the one before, and
// what is shown is hidden before the next thing is shown.
class OverlayPart : public Platform::Component {
 public:
  Platform::Task<> Hide() { return Show(nullptr); }
  // Hides it at once. A task that waits for one of its changes gets `Cancelled`.
  void Reset();

 protected:
  // `fill` is called when the part is out of sight and its turn has come.
  Platform::Task<> Show(std::function<void()> fill);

  Platform::Lifetime changes;

 private:
  virtual Platform::Task<> Appear() = 0;
  virtual Platform::Task<> Disappear() = 0;
  // Forgets what `fill` has put in.
  virtual void Clear() {}

  Platform::Task<> Change(Platform::Task<> previous, std::function<void()> fill);
  void SwitchOff();

  Platform::Task<> lastChange;
};

// The hedgehog with his card of text.
class TutorialPanelView final : public OverlayPart {
 public:
  struct Speech {
    std::string text, header;         // Without a header there is no ribbon.
    std::vector<std::string> images;  // up to three ids of the image library
    float percentage = 0;             // where the card's middle is, as a share of the height from the top
  };

  void Fields(Platform::FieldVisitor& f) override;
  Platform::Task<> Show(Speech speech);

 private:
  Platform::Task<> Appear() override;
  Platform::Task<> Disappear() override;
  void SetImages(const std::vector<std::string>& ids);
  void Place(float percentage);

  Platform::Handle<Platform::Object> explanatoryCharacter, explanatoryCharacterTextParent, ribbon, imageBar;
  Platform::Handle<Platform::Animator> explanatoryCharacterAnimator;
  Platform::Handle<Platform::Text> tutorialText, headerText;
  std::vector<Platform::Handle<Platform::Image>> images;
  Platform::Asset<SpriteLibrary> imageLibrary;
  float headroom = 0;  // The card stays this far below the top, to leave room for the hedgehog.
};

// Darkens the screen but for a hole.
class TutorialMaskView final : public OverlayPart {
 public:
  static constexpr float maskFadeDuration = 0.2f;
  using HoleSize = std::function<Platform::Vec2()>;  // in units of the canvas; it is asked in every frame

  void Fields(Platform::FieldVisitor& f) override;

  // The sprite's pivot lies on the spot. Only the hole lets touches through. It is mirrored first, and then
  // turned anticlockwise by `rotation` degrees.
  Platform::Task<> ShowMask(ScreenSpot spot, Platform::Asset<Platform::Sprite> shape, HoleSize size,
                            float rotation = 0, bool mirrorHorizontal = false, bool mirrorVertical = false);
  // Shows the mask without a hole. It then takes no touches.
  Platform::Task<> ShowMaskBackground();
  void SetBlocksTouches(bool on) { canvasGroup->SetBlocksTouches(on); }

 private:
  Platform::Task<> Appear() override;
  Platform::Task<> Disappear() override;
  void Clear() override;
  void LateUpdate() override;

  Platform::Handle<Platform::Group> canvasGroup;
  Platform::Handle<Platform::Shade> maskImage;
  ScreenSpot holeSpot;  // null without a hole
  HoleSize holeSize;
};

// The side of its target on which an arrow stands.
enum class ArrowAnchor {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight
};

class TutorialArrowView final : public OverlayPart {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  // An arrow that would not fit on the screen comes from the opposite side. Its tip stays outside an oval of
  // `targetSize`, in units of the canvas, so that it hides no label.
  Platform::Task<> Show(ScreenSpot spot, ArrowAnchor anchor, Platform::Vec2 targetSize);

 private:
  Platform::Task<> Appear() override;
  Platform::Task<> Disappear() override;
  void Clear() override { target = nullptr; }
  void LateUpdate() override;
  void Rotate(ArrowAnchor anchor, Platform::Vec2 targetSize);
  bool FitsOnScreen() const;

  Platform::Handle<Platform::Animator> animator;
  Platform::Handle<Platform::Object> container;  // lies on the target, and turns about it
  Platform::Handle<Platform::Object> tip;
  Platform::Handle<Platform::Image> image;
  Platform::Asset<Platform::Sprite> fromLeft, fromRight;
  ScreenSpot target;
};

// A gloved hand that makes a gesture again and again.
class TutorialHandView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  void ShowSwipe(ScreenSpot start, ScreenSpot end);
  void ShowDoubleTap(ScreenSpot spot);
  void Remove();

 private:
  void Loop(const Platform::Tween& gesture, ScreenSpot start, ScreenSpot end);
  void LateUpdate() override;

  Platform::Asset<Platform::Clip> tapDown, tapUp, doubleTap;
  float swipeDuration = 0.5f, loopDelay = 1;
  ScreenSpot from, to;
  float way = 0;  // between the two, from 0 to 1
};

// Takes all touches, except those on its target or near its spot.
class TutorialClickAreaView final : public Platform::Component, public Platform::TouchArea {
 public:
  void Fields(Platform::FieldVisitor& f) override { f("radius", radius); }
  bool Accepts(Platform::Vec2 point) const override;

  Platform::Handle<Platform::Object> target;
  ScreenSpot spot;  // While it is set, the target does not count.

 private:
  float radius = 0;  // of the opening around the spot
};

}  // namespace Vexo::Pimlo
