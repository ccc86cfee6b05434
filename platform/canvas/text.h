#pragma once

#include <string>

#include "platform/base/event.h"
#include "platform/canvas/graphic.h"
#include "platform/canvas/layout.h"
#include "platform/draw/text_look.h"

namespace Vexo {

// A Text shows words on a canvas. They may contain the tags that TextRequest describes.

ENUMERATION(TextHeight, ByName, Middle, Top, Bottom);

// A text that is too wide first shrinks, down to three quarters of its size, and then breaks into lines. With
// `wrapping` it breaks into lines first, and shrinks only when it is too high. This leaves room for long
// translations.
class Text final : public Element, public Measured {
 public:
  void Fields(FieldVisitor& f) override;

  const std::string& GetText() const { return text; }
  void SetText(std::string newText);
  const Asset<TextLook>& GetLook() const { return look; }
  void SetLook(Asset<TextLook> newLook);

  // Returns the part of the rectangle that the words cover.
  Rect Bounds() const;
  // The preferred width is that of one line. With `wrapping`, the preferred height is that of the text broken
  // at the element's width.
  float Wish(Axis axis) const override;

  // Is raised when a different text is set.
  Event<> changed;

 private:
  // The inputs of a cached layout. The layout stays valid while they are the same.
  struct Occasion {
    std::string text;
    const TextLook* look = nullptr;
    float size = 0;
    Vec2 room;
  };

  void Paint(const PaintSpot& spot) const override;
  bool IsNew(Occasion& last, Vec2 room) const;
  const TextLayout& Layout() const;
  TextLayout LayOutWithin(Vec2 room) const;
  TextLayout Shrink(float scale, Vec2 room) const;
  TextLayout Break(float scale, float width) const;

  std::string text;
  Asset<TextLook> look;
  float size = 40;
  TextAlignment alignment = TextAlignment::Centre;
  TextHeight height = TextHeight::Middle;
  bool wrapping = false;
  mutable TextLayout shown;
  mutable Occasion shownFor;
  mutable float wishes[2] = {0, 0};
  mutable Occasion wishedFor[2];
};

}  // namespace Vexo
