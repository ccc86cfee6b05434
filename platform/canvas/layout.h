#pragma once

#include <optional>

#include "platform/draw/sprite.h"
#include "platform/scene/component.h"

namespace Vexo::Platform {

class Run;
enum class Axis { X, Y };

// Knows the size that its element would like.
class Measured {
 public:
  virtual ~Measured() = default;
  // Below 0 when it has none.
  virtual float Wish(Axis axis) const = 0;
};

// Gives an element a size that layouts respect, whatever is in it.
class LayoutItem final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Vec2 minimum;
  Vec2 preferred{-1, -1};  // below 0: whatever the content likes
  bool floats = false;     // keeps its own place: an ornament of its parent
};

// The size that an element should get: its LayoutItem's word, else its content's. None when neither has one.
std::optional<float> WishOf(const Object& element, Axis axis);

// Places the children of its element. Layout runs when all else of a frame is done: first widths, then
// heights, as these may depend on them.
class Layout : public Component, public Measured {
 public:
  // What the children need. Called from the innermost layout outwards.
  virtual void Measure(Axis axis) = 0;
  // Gives them their places. Called from the outermost layout inwards.
  virtual void Place(Axis axis) = 0;
  float Wish(Axis axis) const override { return wish[static_cast<int>(axis)]; }

 protected:
  void Enabled() override;
  void Disabled() override;
  void SetWish(Axis axis, float length) { wish[static_cast<int>(axis)] = length; }
  // The active children, whose places are the layout's to set.
  std::vector<Object*> Elements() const;

 private:
  float wish[2] = {-1, -1};
};

// Sets a child's place and length on one axis, counted from the upper left corner of its parent.
void PlaceElement(Object& element, Axis axis, float start, float length);

ENUMERATION(Align, ByName, Start, Middle, End);

// Elements one after the other.
class Line : public Layout {
 public:
  void Fields(FieldVisitor& f) override;
  void Measure(Axis axis) override;
  void Place(Axis axis) override;

 protected:
  explicit Line(Axis along) : along(along) {}

 private:
  Axis along;
  float spacing = 0;
  Border padding;
  Align alignment = Align::Middle;  // of all of them along the line
  Align across = Align::Middle;     // of each across it
  bool stretches = false;           // each is as high as a row, or as wide as a column
};

class Row final : public Line {
 public:
  Row() : Line(Axis::X) {}
};

class Column final : public Line {
 public:
  Column() : Line(Axis::Y) {}
};

// Elements of one size in rows, from the upper left corner on.
class Grid final : public Layout {
 public:
  void Fields(FieldVisitor& f) override;
  void Measure(Axis axis) override;
  void Place(Axis axis) override;

 private:
  int RowCount() const;

  int columns = 3;
  Vec2 cell{100, 100};
  Vec2 spacing;
  Border padding;
  Align alignment = Align::Middle;  // of a last row that isn't full
};

// Makes its own element as large as what is in it: a text, or a layout.
class Fit final : public Layout {
 public:
  void Fields(FieldVisitor& f) override;
  void Measure(Axis) override {}
  void Place(Axis axis) override;
  float Wish(Axis) const override { return -1; }

 private:
  bool width = true, height = true;
  Vec2 minimum;
};

// Enlarges its element as a whole until it covers the width of its parent: for scenery on wide screens.
class Cover final : public Layout {
 public:
  void Measure(Axis) override {}
  void Place(Axis axis) override;
};

// All layouts of a run.
class Layouts {
 public:
  explicit Layouts(Run& run);

  void Update() { Update(nullptr); }
  // Only the element and those below it.
  void Update(const Object* element);

 private:
  friend class Layout;

  std::vector<Layout*> layouts;
};

// When it returns, everything below the element has its place. Otherwise that happens once a frame, before it
// is shown.
void LayoutNow(const Object& element);

}  // namespace Vexo::Platform
