#include "platform/world/renderer.h"

#include <algorithm>

#include "platform/async/run.h"
#include "platform/canvas/canvas.h"
#include "platform/draw/perspective.h"
#include "platform/world/camera.h"
#include "platform/world/world_canvas.h"

namespace Vexo {

static std::vector<std::string>& SortingLayers() {
  static std::vector<std::string> names{"Default"};
  return names;
}

void RegisterSortingLayer(std::string_view name) {
  if (std::ranges::count(SortingLayers(), name) == 0) SortingLayers().emplace_back(name);
}

static int IndexOfLayer(std::string_view name) {
  const auto found = std::ranges::find(SortingLayers(), name);
  if (found == SortingLayers().end())
    throw NotFound("There is no sorting layer \"" + std::string(name) + "\"");
  return static_cast<int>(found - SortingLayers().begin());
}

void Renderer::SetLayer(std::string_view name) {
  layerIndex = IndexOfLayer(name);
  layer = name;
}

void Renderer::Fields(FieldVisitor& f) {
  Graphic::Fields(f);
  f("layer", layer);
  layerIndex = IndexOfLayer(layer);
  f("order", order);
}

void Renderer::Created() { number = ++Run::Current().Get<World>().renderersMade; }

void Renderer::Enabled() {
  const Object* parent = Owner().Parent();
  onCanvas = Owner().FindAbove<Canvas>() || (parent && parent->FindAbove<WorldCanvas>());
  if (!onCanvas) Run::Current().Get<World>().renderers.push_back(this);
}

void Renderer::Disabled() {
  std::vector<Renderer*>& all = Run::Current().Get<World>().renderers;
  const auto found = std::find(all.rbegin(), all.rend(), this);
  if (found == all.rend()) return;
  *found = all.back();  // their order is of no importance
  all.pop_back();
}

void SpriteRenderer::Fields(FieldVisitor& f) {
  Renderer::Fields(f);
  f.Each(NAMED(sprite, size, tiled));
}

void SpriteRenderer::Paint(const PaintSpot& spot) const {
  if (!sprite) return;
  if (spot.perspective) {
    const Vec2 units = size == Vec2() ? sprite->WorldSize() : size;
    const Rect place{-sprite->pivot.x * units.x, -sprite->pivot.y * units.y, units.x, units.y};
    return PaintInPerspective(spot.brush, *spot.perspective, *sprite, place, stencil.get());
  }
  // Painted in pixels of the sprite, as borders and tiles are measured in them.
  const float pixel = IsOnCanvas() ? 1 : 1 / sprite->pixelsPerUnit;
  Brush brush = spot.brush;
  brush.plane.right = brush.plane.right * pixel;
  brush.plane.up = brush.plane.up * pixel;
  const Vec2 pixels = size == Vec2() ? sprite->Size() : size / pixel;
  const Rect place{-sprite->pivot.x * pixels.x, -sprite->pivot.y * pixels.y, pixels.x, pixels.y};
  if (tiled)
    PaintTiled(brush, *sprite, place);
  else
    PaintSliced(brush, *sprite, place);
}

void TextRenderer::Fields(FieldVisitor& f) {
  Renderer::Fields(f);
  f.Each(NAMED(text, look, size));
}

void TextRenderer::SetText(std::string newText) {
  text = std::move(newText);
  layout.reset();
}

void TextRenderer::Paint(const PaintSpot& spot) const {
  if (!look) return;
  if (!layout)
    layout = LayOut(&*look, text, size, std::numeric_limits<float>::infinity(), TextAlignment::Centre);
  PaintText(spot.brush, *look, *layout, {-layout->size.x / 2, layout->size.y / 2}, spot.restingScale);
}

}  // namespace Vexo
