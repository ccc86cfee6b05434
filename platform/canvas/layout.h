#pragma once

#include <optional>

#include "platform/draw/sprite.h"
#include "platform/scene/component.h"

namespace Vexo {

// A Layout arranges the children of an element on a canvas. Documents use Row, Column, Grid, Fit and Cover,
// and override a child's size with a LayoutItem.

class Run;
enum class Axis { X, Y };

// A component with this interface knows the preferred size of its element.
class Measured {
 public:
  virtual ~Measured() = default;
  // Returns the preferred length, or a negative number when there is none.
  virtual float Wish(Axis axis) const = 0;
};

// Gives an element a size that layouts respect, whatever is in it.
class LayoutItem final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Vec2 minimum;
  Vec2 preferred{-1, -1};  // negative: the content decides
  bool floats = false;     // layouts leave the element where it is, as for an ornament
};

// Returns the length that the element's LayoutItem asks for, or else its content. It is empty when neither
// does.
std::optional<float> WishOf(const Object& element, Axis axis);

// Places the children of its element. Layouts run late in the frame, first for widths and then for heights,
// because a height may depend on the width.
class Layout : public Component, public Measured {
 public:
  // Computes the length that the children need. Inner layouts are measured before outer ones.
  virtual void Measure(Axis axis) = 0;
  // Positions the children. Outer layouts are placed before inner ones.
  virtual void Place(Axis axis) = 0;
  float Wish(Axis axis) const override { return wish[static_cast<int>(axis)]; }

 protected:
  void Enabled() override;
  void Disabled() override;
  void SetWish(Axis axis, float length) { wish[static_cast<int>(axis)] = length; }
  // Returns the active children that the layout positions.
  std::vector<Object*> Elements() const;

 private:
  float wish[2] = {-1, -1};
};

// Sets a child's place and length on one axis, counted from the upper left corner of its parent.
void PlaceElement(Object& element, Axis axis, float start, float length);

ENUMERATION(Align, ByName, Start, Middle, End);

// Places the children one after the other. It is the base of Row and Column.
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
  Align alignment = Align::Middle;  // of the children together, along the line
  Align across = Align::Middle;     // of each child, across the line
  bool stretches = false;           // children take the row's height or the column's width
};

class Row final : public Line {
 public:
  Row() : Line(Axis::X) {}
};

class Column final : public Line {
 public:
  Column() : Line(Axis::Y) {}
};

// Places the children in cells of equal size, row by row from the upper left corner.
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

// Makes its own element as large as its content, which is a text or a layout.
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

// Scales its element up until it covers the width of its parent. Scenery uses it on wide screens.
class Cover final : public Layout {
 public:
  void Measure(Axis) override {}
  void Place(Axis axis) override;
};

// Keeps all layouts of a run and updates them once per frame.
class Layouts {
 public:
  explicit Layouts(Run& run);

  void Update() { Update(nullptr); }
  // Updates only the layouts of this element and those below it.
  void Update(const Object* element);

 private:
  friend class Layout;

  std::vector<Layout*> layouts;
};

// Positions everything below the element immediately. Otherwise that happens once per frame, before drawing.
void LayoutNow(const Object& element);

}  // namespace Vexo
