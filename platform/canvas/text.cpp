#include "platform/canvas/text.h"

#include <limits>

namespace Vexo::Platform {
namespace {

constexpr float smallest = 0.75f;  // of its size, before a line is broken
constexpr float unbound = std::numeric_limits<float>::infinity();
constexpr float slack =
    0.5f;  // against rounding, or a text that gave its element the size would not fit into it

}  // namespace

void Text::Fields(FieldVisitor& f) {
  Element::Fields(f);
  f("text", text);
  f("look", look);
  f("size", size);
  f("alignment", alignment);
  f("height", height);
  f("wrapping", wrapping);
}

void Text::SetText(std::string newText) {
  if (text == newText) return;
  text = std::move(newText);
  changed.Raise();
}

Rect Text::Bounds() const {
  const TextLayout& layout = Layout();
  const Rect room = Owner().LocalRect();
  const float right = alignment == TextAlignment::Left ? 0 : alignment == TextAlignment::Centre ? 0.5f : 1;
  const float up = height == TextHeight::Bottom ? 0 : height == TextHeight::Middle ? 0.5f : 1;
  return {room.x + (room.width - layout.size.x) * right, room.y + (room.height - layout.size.y) * up,
          layout.size.x, layout.size.y};
}

float Text::Wish(Axis axis) const {
  const float width = axis == Axis::Y && wrapping ? Owner().Size().x + slack : unbound;
  const TextLayout layout = LayOut(look ? &*look : nullptr, text, size, width, alignment);
  return axis == Axis::X ? layout.size.x : layout.size.y;
}

void Text::Paint(const PaintSpot& spot) const {
  if (!look) return;
  const Rect bounds = Bounds();
  PaintText(spot.brush, *look, Layout(), {bounds.x, bounds.Top()}, spot.restingScale);
}

const TextLayout& Text::Layout() const {
  const Vec2 room = Owner().Size();
  const TextLook* present = look ? &*look : nullptr;
  if (shown.text != text || shown.look != present || shown.size != size || shown.room != room)
    shown = {LayOutWithin(room), text, present, size, room};
  return shown.layout;
}

TextLayout Text::LayOutWithin(Vec2 room) const {
  const float width = room.x > 0 ? room.x + slack : unbound;
  if (wrapping) {
    for (float scale = 1; scale > smallest; scale -= 0.05f) {
      TextLayout layout = Break(scale, width);
      if (room.y <= 0 || layout.size.y <= room.y + slack) return layout;
    }
    return Break(smallest, width);
  }
  const TextLayout natural = Break(1, unbound);
  const float excess = natural.size.x / width;
  if (excess <= 1) return natural;
  return excess * smallest <= 1 ? Break(1 / excess, unbound) : Break(smallest, width);
}

// Centred lines become about equally long, so that no single word is left over.
TextLayout Text::Break(float scale, float width) const {
  const TextLook* present = look ? &*look : nullptr;
  const TextLayout full = LayOut(present, text, size * scale, width, alignment);
  if (alignment != TextAlignment::Centre || full.lineCount < 2 || width == unbound) return full;
  float tooNarrow = width / 2, enough = width;
  while (enough - tooNarrow > 8) {
    const float middle = (tooNarrow + enough) / 2;
    const bool fits = LayOut(present, text, size * scale, middle, alignment).lineCount == full.lineCount;
    (fits ? enough : tooNarrow) = middle;
  }
  return LayOut(present, text, size * scale, enough, alignment);
}

}  // namespace Vexo::Platform
