#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/canvas/forward.h"
#include "platform/canvas/image.h"
#include "platform/motion/animator.h"
#include "ui/helpers/asset_library.h"

// The parts of the tutorials' overlay. They stand in content/scenes/Tutorial.json.
namespace Vexo::Pimlo {

// Gives a place in pixels of the screen. It is asked in every frame, so a part stays on what it marks when
// that moves or the screen changes its size.
using ScreenSpot = std::function<Vec2()>;

// A part that comes and goes with an animation. Its changes take turns: each waits for the one before, and
// what is shown is hidden before the next thing is shown.
class OverlayPart : public Component {
 public:
  Task<> Hide() { return Show(nullptr); }
  // Hides it at once. A task that waits for one of its changes gets `Cancelled`.
  void Reset();

 protected:
  // `fill` is called when the part is out of sight and its turn has come.
  Task<> Show(std::function<void()> fill);

  Lifetime changes;

 private:
  virtual Task<> Appear() = 0;
  virtual Task<> Disappear() = 0;
  // Forgets what `fill` has put in.
  virtual void Clear() {}

  Task<> Change(Task<> previous, std::function<void()> fill);
  void SwitchOff();

  Task<> lastChange;
};

// The hedgehog with his card of text.
class TutorialPanelView final : public OverlayPart {
 public:
  struct Speech {
    std::string text, header;         // Without a header there is no ribbon.
    std::vector<std::string> images;  // up to three ids of the image library
    std::string tapHint;              // the last line of the card, if a tap anywhere closes it
    float percentage = 0;             // where the card's middle is, as a share of the height from the top
  };

  void Fields(FieldVisitor& f) override;
  Task<> Show(Speech speech);

 private:
  Task<> Appear() override;
  Task<> Disappear() override;
  void SetImages(const std::vector<std::string>& ids);
  void Place(float percentage);

  Handle<Object> explanatoryCharacter, explanatoryCharacterTextParent, ribbon, imageBar;
  Handle<Animator> explanatoryCharacterAnimator;
  Handle<Text> tutorialText, headerText, tapHint;
  std::vector<Handle<Image>> images;
  Asset<SpriteLibrary> imageLibrary;
  float headroom = 0;  // The card stays this far below the top, to leave room for the hedgehog.
};

// Darkens the screen but for a hole.
class TutorialMaskView final : public OverlayPart {
 public:
  static constexpr float maskFadeDuration = 0.2f;
  using HoleSize = std::function<Vec2()>;  // in units of the canvas; it is asked in every frame

  void Fields(FieldVisitor& f) override;

  // The sprite's pivot lies on the spot. Only the hole lets touches through. It is mirrored first, and then
  // turned anticlockwise by `rotation` degrees.
  Task<> ShowMask(ScreenSpot spot, Asset<Sprite> shape, HoleSize size, float rotation = 0,
                  bool mirrorHorizontal = false, bool mirrorVertical = false);
  // Shows the mask without a hole. It then takes no touches.
  Task<> ShowMaskBackground();
  void SetBlocksTouches(bool on) { canvasGroup->SetBlocksTouches(on); }

 private:
  Task<> Appear() override;
  Task<> Disappear() override;
  void Clear() override;
  void LateUpdate() override;

  Handle<Group> canvasGroup;
  Handle<Shade> maskImage;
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
  void Fields(FieldVisitor& f) override;

  // An arrow that would not fit on the screen comes from the opposite side. Its tip stays outside an oval of
  // `targetSize`, in units of the canvas, so that it hides no label.
  Task<> Show(ScreenSpot spot, ArrowAnchor anchor, Vec2 targetSize);

 private:
  Task<> Appear() override;
  Task<> Disappear() override;
  void Clear() override { target = nullptr; }
  void LateUpdate() override;
  void Rotate(ArrowAnchor anchor, Vec2 targetSize);
  bool FitsOnScreen() const;

  Handle<Animator> animator;
  Handle<Object> container;  // lies on the target, and turns about it
  Handle<Object> tip;
  Handle<Image> image;
  Asset<Sprite> fromLeft, fromRight;
  ScreenSpot target;
};

// A gloved hand that makes a gesture again and again.
class TutorialHandView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  void ShowSwipe(ScreenSpot start, ScreenSpot end);
  void ShowDoubleTap(ScreenSpot spot);
  void Remove();

 private:
  void Loop(const Tween& gesture, ScreenSpot start, ScreenSpot end);
  void LateUpdate() override;

  Asset<Clip> tapDown, tapUp, doubleTap;
  float swipeDuration = 0.5f, loopDelay = 1;
  ScreenSpot from, to;
  float way = 0;  // between the two, from 0 to 1
};

// Takes all touches, except those on its target or near its spot.
class TutorialClickAreaView final : public Component, public TouchArea {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(radius)); }
  bool Accepts(Vec2 point) const override;

  Handle<Object> target;
  ScreenSpot spot;  // While it is set, the target does not count.

 private:
  float radius = 0;  // of the opening around the spot
};

}  // namespace Vexo::Pimlo
