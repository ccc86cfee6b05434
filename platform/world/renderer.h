#pragma once

#include "platform/canvas/graphic.h"
#include "platform/draw/text_look.h"

namespace Vexo {

// A Renderer draws something in the world: SpriteRenderer a sprite, and TextRenderer a text.

struct Stencil;

// Adds a layer of the world in front of all that are known. The layer "Default" lies at the back. The game
// names its layers where it registers its components.
void RegisterSortingLayer(std::string_view name);

// The layer decides what lies in front, then the order, then the time of creation. A renderer below a canvas
// is drawn on that canvas instead, in the order of the tree.
class Renderer : public Graphic {
 public:
  void Fields(FieldVisitor& f) override;

  const std::string& Layer() const { return layer; }
  // Throws when there is no such layer.
  void SetLayer(std::string_view name);
  int Order() const { return order; }
  void SetOrder(int newOrder) { order = newOrder; }

 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;
  bool IsOnCanvas() const { return onCanvas; }

 private:
  friend class World;

  std::string layer = "Default";
  int layerIndex = 0;  // counted from the back
  int order = 0;
  std::uint64_t number = 0;  // in order of creation
  bool onCanvas = false;
};

// A sprite at its own size, with its pivot at the object's position. Turned about x or y it looks shorter.
// In perspective it is neither tiled nor sliced.
class SpriteRenderer final : public Renderer {
 public:
  void Fields(FieldVisitor& f) override;

  const Asset<Sprite>& GetSprite() const { return sprite; }
  void SetSprite(Asset<Sprite> newSprite) { sprite = std::move(newSprite); }
  // A stencil only works in perspective. Null shows the whole sprite.
  void SetStencil(std::shared_ptr<const Stencil> newStencil) { stencil = std::move(newStencil); }

 private:
  void Paint(const PaintSpot& spot) const override;

  Asset<Sprite> sprite;
  Vec2 size;  // in units of the world, for one that is stretched or tiled; 0 is its own size
  bool tiled = false;
  std::shared_ptr<const Stencil> stencil;
};

// Draws a text in the world, centred on the object's position.
class TextRenderer final : public Renderer {
 public:
  void Fields(FieldVisitor& f) override;

  const std::string& GetText() const { return text; }
  void SetText(std::string newText);

 private:
  void Paint(const PaintSpot& spot) const override;

  std::string text;
  Asset<TextLook> look;
  float size = 0.4f;  // of the letters, in units of the world
  mutable std::optional<TextLayout> layout;
};

}  // namespace Vexo
