#pragma once

#include <string>

#include "platform/base/event.h"
#include "platform/canvas/graphic.h"
#include "platform/canvas/layout.h"
#include "platform/draw/text_look.h"

namespace Vexo::Platform {

ENUMERATION(TextHeight, ByName, Middle, Top, Bottom);

// Words on a canvas, with the tags that TextRequest describes.
//
// A text that is too wide first gets smaller, to three quarters at most, and then breaks its line. With
// `wrapping` it breaks lines at once and only gets smaller when it is too high. So translations may be longer
// than ours.
class Text final : public Element, public Measured {
 public:
  void Fields(FieldVisitor& f) override;

  const std::string& GetText() const { return text; }
  void SetText(std::string newText);
  const Asset<TextLook>& GetLook() const { return look; }
  void SetLook(Asset<TextLook> newLook);

  // The part of its rectangle that the words take.
  Rect Bounds() const;
  // The size that they would like: in one line, or broken at a given width.
  float Wish(Axis axis) const override;

  // Other words were set.
  Event<> changed;

 private:
  // What a layout was made for: as long as this is the same, it holds.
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

}  // namespace Vexo::Platform
