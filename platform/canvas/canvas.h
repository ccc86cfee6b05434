#pragma once

#include <cstdint>
#include <vector>

#include "platform/draw/draw_list.h"
#include "platform/scene/component.h"

namespace Vexo {

// A Canvas is the root of a flat interface, such as a screen or a popup. Canvases draws all of them in order.

class Phone;
class Run;

// The layers of canvases, from back to front. So coins show over popups, popups are exchanged behind the
// iris, and nothing covers an error.
ENUMERATION(Band, ByName, Screens, LoadingScreen, Popups, HeadsUpDisplay, BlockingOverlay, Tutorial, Iris,
            ErrorScreen);

// A canvas covers the screen and is always 1920 units high, so a wider screen shows more at the sides. The
// objects below it are drawn in the order of the tree, children over their parent.
class Canvas final : public Component {
 public:
  static constexpr float height = 1920;

  void Fields(FieldVisitor& f) override;

  int GetOrder() const { return order; }
  // Within a band, the canvas with the higher order lies in front. If two are equal, the one whose order was
  // set last lies in front.
  void SetOrder(int newOrder);

  // The number of pixels per unit.
  float Scale() const { return Owner().LocalScale().y; }

 private:
  friend class Canvases;

  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Fit(Vec2 screen);

  Band band = Band::Screens;
  int order = 0;
  std::uint64_t orderSet = 0;  // is higher for a canvas whose order was set later
};

// Keeps all canvases of a run, paints them and finds what a touch hits.
class Canvases {
 public:
  explicit Canvases(Run& run);

  // Returns the active canvases from back to front.
  std::vector<Canvas*> InOrder() const;
  void Paint(DrawList& list) const;
  // The front-most object that a touch at this point of the screen lands on.
  Object* At(Vec2 point) const;

  Vec2 ScreenSize() const;

 private:
  friend class Canvas;

  void FitAll();

  Phone* phone;
  std::vector<Canvas*> canvases;
  std::uint64_t ordersSet = 0;
};

}  // namespace Vexo
