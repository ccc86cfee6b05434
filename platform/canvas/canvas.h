#pragma once

#include <cstdint>
#include <vector>

#include "platform/draw/draw_list.h"
#include "platform/scene/component.h"

namespace Vexo::Platform {

class Phone;
class Run;

// What lies above what, from the back. Coins show over popups, popups are exchanged behind the iris, and
// nothing covers an error.
ENUMERATION(Band, ByName, Screens, LoadingScreen, Popups, HeadsUpDisplay, BlockingOverlay, Tutorial, Iris,
            ErrorScreen);

// The top of a flat interface. It covers the screen and is always 1920 units high, so a wider screen shows
// more at the sides. What hangs below it is drawn in the order of the tree, children over their parent.
class Canvas final : public Component {
 public:
  static constexpr float height = 1920;

  void Fields(FieldVisitor& f) override;

  int GetOrder() const { return order; }
  // Within the band the higher number lies above; of equal ones, whose number was set last.
  void SetOrder(int newOrder);

  // Pixels for one unit.
  float Scale() const { return Owner().LocalScale().y; }

 private:
  friend class Canvases;

  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Fit(Vec2 screen);

  Band band = Band::Screens;
  int order = 0;
  std::uint64_t orderSet = 0;  // when
};

// All canvases of a run.
class Canvases {
 public:
  explicit Canvases(Run& run);

  // From the back; only those that are active.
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

}  // namespace Vexo::Platform
