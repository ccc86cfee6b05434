#include "platform/canvas/text.h"

#include <limits>

namespace Vexo {
namespace {

constexpr float smallest = 0.75f;  // of its size, before a line is broken
constexpr float smallestForWords = 0.5f;
constexpr float unbound = std::numeric_limits<float>::infinity();
constexpr float slack = 0.5f;  // a text fits into an element that was fitted to it, whatever rounding did

}  // namespace

void Text::Fields(FieldVisitor& f) {
  Element::Fields(f);
  f.Each(NAMED(text, look, size, alignment, height, wrapping));
}

void Text::SetText(std::string newText) {
  if (text == newText) return;
  text = std::move(newText);
  changed.Raise();
}

void Text::SetLook(Asset<TextLook> newLook) {
  look = std::move(newLook);
  shownFor = wishedFor[0] = wishedFor[1] = {};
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
  const int index = static_cast<int>(axis);
  const float width = axis == Axis::Y && wrapping ? Owner().Size().x + slack : unbound;
  if (IsNew(wishedFor[index], {width, 0})) {
    const Vec2 wish = LayOut(look ? &*look : nullptr, text, size, width, alignment).size;
    wishes[index] = axis == Axis::X ? wish.x : wish.y;
  }
  return wishes[index];
}

void Text::Paint(const PaintSpot& spot) const {
  if (!look) return;
  const Rect bounds = Bounds();
  PaintText(spot.brush, *look, Layout(), {bounds.x, bounds.Top()}, spot.restingScale);
}

// Compares piece by piece, as it is asked for every frame.
bool Text::IsNew(Occasion& last, Vec2 room) const {
  const TextLook* present = look ? &*look : nullptr;
  if (last.look == present && last.size == size && last.room == room && last.text == text) return false;
  last = {text, present, size, room};
  return true;
}

const TextLayout& Text::Layout() const {
  const Vec2 room = Owner().Size();
  if (IsNew(shownFor, room)) shown = LayOutWithin(room);
  return shown;
}

TextLayout Text::LayOutWithin(Vec2 room) const {
  const float width = room.x > 0 ? room.x + slack : unbound;
  if (wrapping) return Shrink(1, {width, room.y});
  const TextLayout natural = Break(1, unbound);
  const float excess = natural.size.x / width;
  if (excess <= 1) return natural;
  return excess * smallest <= 1 ? Break(1 / excess, unbound) : Shrink(smallest, {width, 0});
}

// Breaks the lines and makes them smaller until they fit the height. Only for a word that is longer than a
// line it goes on beyond that.
TextLayout Text::Shrink(float scale, Vec2 room) const {
  while (true) {
    TextLayout layout = Break(scale, room.x);
    const bool isTooHigh = room.y > 0 && layout.size.y > room.y + slack && scale > smallest;
    if (!isTooHigh && (!layout.hasBrokenWord || scale <= smallestForWords)) return layout;
    scale -= 0.05f;
  }
}

// Centred lines become about equally long, so that no single word is left over.
TextLayout Text::Break(float scale, float width) const {
  const TextLook* present = look ? &*look : nullptr;
  const TextLayout full = LayOut(present, text, size * scale, width, alignment);
  if (alignment != TextAlignment::Centre || full.lineCount < 2 || width == unbound) return full;
  float tooNarrow = width / 2, enough = width;
  while (enough - tooNarrow > 8) {
    const float middle = (tooNarrow + enough) / 2;
    const TextLayout narrower = LayOut(present, text, size * scale, middle, alignment);
    const bool fits = narrower.lineCount == full.lineCount && narrower.hasBrokenWord == full.hasBrokenWord;
    (fits ? enough : tooNarrow) = middle;
  }
  return LayOut(present, text, size * scale, enough, alignment);
}

}  // namespace Vexo
