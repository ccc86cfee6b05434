/*
 * Sizes and places elements in rows, columns and grids. Enabled layouts enter themselves in the
 * run's Layouts, whose Update handles one axis after the other: first every layout measures its
 * wish, children before parents, then each places its elements, parents before children. Parents
 * read those wishes through WishOf, so Place relies on a Measure of the same axis just before it.
 */
#include "platform/canvas/layout.h"

#include <algorithm>

#include "platform/async/run.h"
#include "platform/canvas/text.h"

namespace Vexo {
namespace {

float& On(Axis axis, Vec2& v) { return axis == Axis::X ? v.x : v.y; }
float On(Axis axis, const Vec2& v) { return axis == Axis::X ? v.x : v.y; }

// The paddings before the first element and behind the last.
float Before(Axis axis, const Border& padding) { return axis == Axis::X ? padding.left : padding.top; }
float Behind(Axis axis, const Border& padding) { return axis == Axis::X ? padding.right : padding.bottom; }

// The share of the spare room that goes before the element.
float Share(Align align) { return align == Align::Start ? 0 : align == Align::Middle ? 0.5f : 1; }

// An element without a preferred length keeps the length that it has.
float LengthOf(const Object& element, Axis axis) {
  return WishOf(element, axis).value_or(On(axis, element.Size()));
}

int Depth(const Object& object) {
  int depth = 0;
  for (const Object* above = object.Parent(); above; above = above->Parent()) depth++;
  return depth;
}

}  // namespace

void LayoutItem::Fields(FieldVisitor& f) { f.Each(NAMED(minimum, preferred, floats)); }

// A preferred length of the LayoutItem comes first, then the first enabled component with a wish,
// then the minimum alone. Negative lengths mean no wish. With no preferred length, a minimum of 80
// and a text that wishes for 50, the result is 80.
std::optional<float> WishOf(const Object& element, Axis axis) {
  const LayoutItem* item = element.Get<LayoutItem>();
  if (item && !item->IsEnabled()) item = nullptr;
  const float least = item ? On(axis, item->minimum) : 0;
  if (item && On(axis, item->preferred) >= 0) return std::max(On(axis, item->preferred), least);
  for (const std::unique_ptr<Component>& component : element.Components()) {
    const auto* measured = dynamic_cast<const Measured*>(component.get());
    if (!measured || !component->IsEnabled()) continue;
    if (const float wish = measured->Wish(axis); wish >= 0) return std::max(wish, least);
  }
  if (least > 0) return least;
  return std::nullopt;
}

void PlaceElement(Object& element, Axis axis, float start, float length) {
  Rectangle rectangle = element.GetRectangle();
  const float pivot = On(axis, rectangle.pivot);
  // Both anchors meet at the left or top edge, so that sizeDelta is the length itself and the
  // parent's size doesn't stretch it. Since y points up, a start of 20 and a length of 100 with
  // pivot 0.5 give -20 - 50 = -70.
  On(axis, rectangle.anchorMin) = On(axis, rectangle.anchorMax) = axis == Axis::X ? 0 : 1;
  On(axis, rectangle.sizeDelta) = length;
  On(axis, rectangle.anchoredPosition) =
      axis == Axis::X ? start + length * pivot : -start - length * (1 - pivot);
  element.SetRectangle(rectangle);
}

void Layout::Enabled() { Run::Current().Get<Layouts>().layouts.push_back(this); }

void Layout::Disabled() { std::erase(Run::Current().Get<Layouts>().layouts, this); }

std::vector<Object*> Layout::Elements() const {
  std::vector<Object*> elements;
  for (int i = 0; i < Owner().ChildCount(); ++i) {
    Object& child = Owner().Child(i);
    const LayoutItem* item = child.Get<LayoutItem>();
    if (child.IsActiveSelf() && !(item && item->floats)) elements.push_back(&child);
  }
  return elements;
}

void Line::Fields(FieldVisitor& f) { f.Each(NAMED(spacing, padding, alignment, across, stretches)); }

// Along the line the lengths add up; across it the longest counts. Three elements of 100 with
// spacing 10 and paddings of 20 wish for 300 + 20 + 40 = 360.
void Line::Measure(Axis axis) {
  const std::vector<Object*> elements = Elements();
  float length = 0;
  for (const Object* element : elements) {
    if (axis == along)
      length += LengthOf(*element, axis);
    else  // what is stretched has no length of its own
      length = std::max(length, stretches ? WishOf(*element, axis).value_or(0) : LengthOf(*element, axis));
  }
  if (axis == along && !elements.empty()) length += spacing * static_cast<float>(elements.size() - 1);
  SetWish(axis, length + Before(axis, padding) + Behind(axis, padding));
}

void Line::Place(Axis axis) {
  const float room = On(axis, Owner().Size()) - Before(axis, padding) - Behind(axis, padding);
  if (axis == along) {
    const float needed = Wish(axis) - Before(axis, padding) - Behind(axis, padding);
    // If the elements need more than there is, the spare room is negative: Start lets them run
    // over the end, Middle over both sides.
    float start = Before(axis, padding) + (room - needed) * Share(alignment);
    for (Object* element : Elements()) {
      const float length = LengthOf(*element, axis);
      PlaceElement(*element, axis, start, length);
      start += length + spacing;
    }
    return;
  }
  for (Object* element : Elements()) {
    float length = stretches ? room : LengthOf(*element, axis);
    if (element->Get<Text>()) length = std::min(length, room);  // it can break its lines
    PlaceElement(*element, axis, Before(axis, padding) + (room - length) * Share(across), length);
  }
}

void Grid::Fields(FieldVisitor& f) {
  f("columns", columns);
  // RowCount and Place divide by the number of columns, so a document can't set it below 1.
  columns = std::max(columns, 1);
  f.Each(NAMED(cell, spacing, padding, alignment));
}

int Grid::RowCount() const {
  const int count = static_cast<int>(Elements().size());
  // Rounds up: 7 elements in 3 columns need (7 + 2) / 3 = 3 rows.
  return (count + columns - 1) / columns;
}

void Grid::Measure(Axis axis) {
  const int count = axis == Axis::X ? std::min(columns, static_cast<int>(Elements().size())) : RowCount();
  const float cells = static_cast<float>(count) * On(axis, cell);
  const float gaps = static_cast<float>(std::max(count - 1, 0)) * On(axis, spacing);
  SetWish(axis, cells + gaps + Before(axis, padding) + Behind(axis, padding));
}

void Grid::Place(Axis axis) {
  const std::vector<Object*> elements = Elements();
  // `last` is the index of the first element in the last row, such as 6 for 7 elements in 3
  // columns.
  const int count = static_cast<int>(elements.size()), last = (RowCount() - 1) * columns;
  const float step = On(axis, cell) + On(axis, spacing);
  const float spare = (On(axis, Owner().Size()) - Wish(axis)) / 2;  // the whole grid stands in the middle
  const float start = Before(axis, padding) + (axis == Axis::X ? spare : 0);
  for (int i = 0; i < count; ++i) {
    int index = i / columns;
    float shift = 0;
    if (axis == Axis::X) {
      index = i % columns;
      // Aligns an incomplete last row. With 7 elements in 3 columns it lacks 2, so Middle shifts
      // it by one step. A single row needs no shift, because Measure counted only the cells it
      // has.
      const int missing = i >= last && RowCount() > 1 ? columns - (count - last) : 0;
      shift = static_cast<float>(missing) * step * Share(alignment);
    }
    PlaceElement(*elements[static_cast<std::size_t>(i)], axis,
                 start + shift + static_cast<float>(index) * step, On(axis, cell));
  }
}

void Fit::Fields(FieldVisitor& f) { f.Each(NAMED(width, height, minimum)); }

void Fit::Place(Axis axis) {
  if (!(axis == Axis::X ? width : height)) return;
  Vec2 size = Owner().Size();
  // Without a wish the object keeps its present length, raised to the minimum.
  On(axis, size) = std::max(LengthOf(Owner(), axis), On(axis, minimum));
  Owner().SetSize(size);
}

void Cover::Place(Axis axis) {
  const Object* parent = Owner().Parent();
  const float width = Owner().Size().x;
  // Enlarges but never shrinks: a width of 1080 under a parent of 1440 gives a scale of 1.33, and
  // a narrower parent gives 1.
  if (axis == Axis::X && parent && width > 0) Owner().SetLocalScale(std::max(1.f, parent->Size().x / width));
}

Layouts::Layouts(Run& run) {
  // The callback holds `this`, so the Layouts must stay at its address while the run can call it.
  run.On(
      Stage::Show, [this] { Update(); }, Order::First);
}

// Without an element all layouts take part; with one, only those on it or below it.
void Layouts::Update(const Object* element) {
  struct Turn {
    int depth;
    bool isFit;  // an element has its size before its children get theirs
    Layout* layout;
  };
  std::vector<Turn> turns;
  for (Layout* layout : layouts)
    if (!element || &layout->Owner() == element || layout->Owner().IsBelow(*element))
      turns.push_back({Depth(layout->Owner()), dynamic_cast<Fit*>(layout) != nullptr, layout});
  // Parents come before children, and a Fit before other layouts of the same depth, as these need
  // the size that it sets. Equal turns keep the order in which they were enabled.
  std::stable_sort(turns.begin(), turns.end(), [](const Turn& a, const Turn& b) {
    return a.depth != b.depth ? a.depth < b.depth : a.isFit > b.isFit;
  });
  // The x axis is finished before y begins, because the height of a text with broken lines depends
  // on its width.
  for (Axis axis : {Axis::X, Axis::Y}) {
    // Going backwards puts the deepest first, so a parent's sum already contains its children's
    // new wishes.
    for (auto turn = turns.rbegin(); turn != turns.rend(); ++turn) turn->layout->Measure(axis);
    for (const Turn& turn : turns) turn.layout->Place(axis);
  }
}

// Works at once instead of at the next Show stage. Layouts above the element don't run, so its
// parents keep their sizes until then.
void LayoutNow(const Object& element) { Run::Current().Get<Layouts>().Update(&element); }

}  // namespace Vexo
