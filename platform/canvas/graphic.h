#pragma once

#include "platform/draw/material.h"
#include "platform/draw/paint.h"
#include "platform/scene/component.h"

namespace Vexo {

// Graphic is the base of everything that is drawn, and Element is a graphic on a canvas. The other classes
// here decide what a touch hits, and fade or clip a part of the tree.

struct PerspectivePlane;

// A component with this interface makes its object's rectangle touchable.
class TouchArea {
 public:
  virtual ~TouchArea() = default;
  // Tells whether it takes a touch at this screen point. The point is always within the rectangle.
  virtual bool Accepts(Vec2) const { return true; }
};

// A component with this interface can refuse touches for its object, such as those over a hole. They pass
// through to what lies behind.
class TouchFilter {
 public:
  virtual ~TouchFilter() = default;
  virtual bool IsRaycastLocationValid(Vec2 screenPoint) const = 0;
};

// What an element needs to paint itself: `brush` lies on its plane and has the alpha of its groups.
struct PaintSpot {
  Brush brush;
  Rect place;          // the element's rectangle
  float restingScale;  // the canvas's pixels per unit
  // This is null unless the camera has perspective. The brush's plane is then exact only near the element's
  // origin.
  const PerspectivePlane* perspective = nullptr;
};

// A component that draws something, on a canvas or in the world.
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
  bool touchable = false;  // blocks touches from what lies behind
};

// An invisible area that takes touches, such as a cover or a margin around a small button.
class TouchTarget final : public Component, public TouchArea {
 public:
  bool Accepts(Vec2) const override { return IsRunning(); }
};

// Sets the alpha of everything below its object, and whether that takes touches. The alphas of nested groups
// are multiplied.
class Group final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  float Alpha() const { return alpha; }
  void SetAlpha(float newAlpha) { alpha = newAlpha; }
  bool IsInteractable() const { return interactable; }
  void SetInteractable(bool on) { interactable = on; }
  bool BlocksTouches() const { return blocksTouches; }
  // When this is off, touches pass through to what lies behind.
  void SetBlocksTouches(bool on) { blocksTouches = on; }

 private:
  float alpha = 1;
  bool interactable = true;
  bool blocksTouches = true;
};

// Returns false if a Group on the way up from the object disables its controls.
bool IsInteractable(const Object& object);

// Clips its children: only what lies within its rectangle is shown and can be touched.
class Viewport : public Component {};

}  // namespace Vexo
