#pragma once

#include "platform/canvas/image.h"
#include "platform/canvas/layout.h"
#include "platform/canvas/text.h"
#include "platform/world/camera.h"

namespace Vexo::Platform {
class Phone;
class ScrollView;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

// Small components that fit an element to the screen, to its text or to a value.

// Keeps its element clear of notches, rounded corners and the system's bars.
class SafeZone final : public Platform::Component {
 public:
  void Inject(Platform::Injector& i) override { i(phone); }
  Platform::Object& RectTransform() const { return Owner(); }

 private:
  void Created() override;
  Platform::Phone* phone = nullptr;
};

// Hangs its element on the edges of the safe area instead of those of the screen. The element's parent must
// fill the screen.
class SafeAnchor final : public Platform::Component {
 public:
  void Inject(Platform::Injector& i) override { i(phone); }

 private:
  void Created() override;
  Platform::Phone* phone = nullptr;
};

// The base of components that fit something to a camera. `Scale` is called whenever the screen's shape
// changes.
class Scaler : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override { f("camera", camera); }
  void SetCamera(Platform::Camera& newCamera);
  void SetDirty() { aspectRatio = 0; }
  // Returns false when it cannot scale yet. It is then called again in the next frame.
  virtual bool Scale() = 0;

 protected:
  void Enabled() override { SetDirty(); }
  void LateUpdate() override;

  Platform::Handle<Platform::Camera> camera;

 private:
  float aspectRatio = 0;  // at the last fitting; 0 before the first
};

// A bar whose width shows a value. At 1 it is as wide as its parent. It is never narrower than `minWidth`, so
// that its ends keep their shape.
class FillBar final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  float Value() const { return value; }
  void SetValue(float newValue) { value = newValue; }

 private:
  void LateUpdate() override;

  float value = 1, minWidth = 0;
};

// Makes another element as wide as the words in a text, a frame after they were set.
class TextSizer final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

 private:
  void Created() override;
  Platform::Task<> Fit();

  Platform::Handle<Platform::Object> target;
  Platform::Handle<Platform::Text> text;
  float offset = 0, minSize = 0;
};

// Moves its object by a fraction of the way of a scroll view's content, so that it seems further away.
class ParallaxScrollRect final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void UpdatePosition();

 private:
  void Enabled() override;
  void Disabled() override;
  void Update() override;

  Platform::Handle<Platform::ScrollView> scrollView;
  float follow = 1;
  std::optional<Platform::Vec3> startPosition;  // in the world, in its first frame
  Platform::Vec3 startLocalPosition;            // the same, within the content
  Platform::ListenerId listener = 0;
};

// Divides its width into columns, and makes itself as high as its rows need. Between neighbours lies twice
// the spacing.
class FlexibleGridLayout final : public Platform::Layout {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Measure(Platform::Axis axis) override;
  void Place(Platform::Axis axis) override;

 private:
  int RowCount(std::size_t elements) const;

  float horizontalSpacing = 0, verticalSpacing = 0;
  int columnCount = 3;
  bool overrideLayoutElement = false;
  Platform::Border padding;
};

// Lets touches within an image pass through to whatever lies behind.
class MaskRaycast final : public Platform::Component, public Platform::TouchFilter {
 public:
  void Fields(Platform::FieldVisitor& f) override { f("image", image); }
  bool LetsTouch(Platform::Vec2 screenPoint) const override;

 private:
  Platform::Handle<Platform::Image> image;
};

// Deactivates its children when it is disabled, so that they are hidden when it comes back.
class DeactivateAllChildrenWhenDisabled final : public Platform::Component {
 private:
  void Created() override;
  void Disabled() override;
  std::vector<Platform::Handle<Platform::Object>> childObjects;
};

// Shakes the camera of the map.
class ScreenShaker final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Shake(Platform::Camera& camera) const;

 private:
  int vibration = 50;  // swings per second
  float strength = 3, duration = 0.2f;
};

}  // namespace Vexo::Pimlo
