#pragma once

#include "platform/draw/material.h"
#include "platform/draw/paint.h"
#include "platform/scene/component.h"

namespace Vexo::Platform {

struct PerspectivePlane;

// What a touch can land on. A component that is one makes its object's rectangle touchable.
class TouchArea {
 public:
  virtual ~TouchArea() = default;
  // Whether it takes a touch at this point of the screen, which lies within the rectangle.
  virtual bool Accepts(Vec2) const { return true; }
};

// A component that can refuse touches for its object, such as those over a hole in it. They fall through to
// what lies below.
class TouchFilter {
 public:
  virtual ~TouchFilter() = default;
  virtual bool LetsTouch(Vec2 screenPoint) const = 0;
};

// What an element needs to paint itself: `brush` lies on its plane and has the alpha of its groups.
struct PaintSpot {
  Brush brush;
  Rect place;          // the element's rectangle
  float restingScale;  // of the canvas, in pixels for a unit
  // Only before a camera with perspective. The brush's plane is then right only near the element's origin.
  const PerspectivePlane* perspective = nullptr;
};

// Something to see, on a canvas or in the world.
class Graphic : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Colour GetColour() const { return colour; }
  void SetColour(Colour newColour) { colour = newColour; }
  void SetAlpha(float alpha) { colour.a = alpha; }

  const Asset<Material>& GetMaterial() const { return material; }
  void SetMaterial(Asset<Material> newMaterial) { material = std::move(newMaterial); }
  void SetMaterial(std::shared_ptr<const Material> own) { material = {std::move(own), {}}; }

  void Show(const PaintSpot& spot) const;

 protected:
  virtual void Paint(const PaintSpot& spot) const = 0;

 private:
  Colour colour;
  Asset<Material> material;
};

// A graphic that fills its object's rectangle on a canvas.
class Element : public Graphic, public TouchArea {
 public:
  void Fields(FieldVisitor& f) override;

  bool Accepts(Vec2) const override { return touchable && IsRunning(); }

 private:
  bool touchable = false;  // stops touches that would reach what lies below
};

// A place to touch that shows nothing: a cover, or room around something small.
class TouchTarget final : public Component, public TouchArea {
 public:
  bool Accepts(Vec2) const override { return IsRunning(); }
};

// Fades, stops or opens everything below it; groups within groups multiply.
class Group final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  float Alpha() const { return alpha; }
  void SetAlpha(float newAlpha) { alpha = newAlpha; }
  bool IsInteractable() const { return interactable; }
  void SetInteractable(bool on) { interactable = on; }
  bool BlocksTouches() const { return blocksTouches; }
  // Off: touches fall through to what lies below.
  void SetBlocksTouches(bool on) { blocksTouches = on; }

 private:
  float alpha = 1;
  bool interactable = true;
  bool blocksTouches = true;
};

// Whether all groups above leave a control working.
bool IsInteractable(const Object& object);

// Of its children, only what lies within its rectangle is shown and can be touched.
class Viewport : public Component {};

}  // namespace Vexo::Platform
