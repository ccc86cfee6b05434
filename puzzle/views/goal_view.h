#pragma once

#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "platform/motion/tween.h"
#include "puzzle/views/libraries.h"

namespace Vexo::Pimlo {

// Shows one goal of a level: its icon, and how much of it is still to collect.
class GoalView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  void Init(GoalType type, int amount);
  // A goal that is met changes its colour, and shows a check mark in place of its number.
  void SetAmount(int amount);

  Handle<Image> iconSingle, checkMark;
  Handle<Text> label;

 private:
  Asset<GoalTypeLib> goalTypeLib;
  Colour completedColor;
};

// Counts a goal's display down as the collected tokens arrive, which is later than the engine counts them.
class GoalController {
 public:
  GoalController(GoalView& view, DedoduvaEntity& goal);
  // Removes the goal's view.
  void Dispose();

  void DecrementLabel();
  bool Fulfilled() const { return toCollect <= 0; }
  Vec2 Position() const { return view->Owner().WorldPosition().XY(); }  // pixels of the screen
  Vec2 SizeDelta() const { return view->Owner().Size(); }

  DedoduvaEntity* const goal;

 private:
  Handle<GoalView> view;
  int toCollect;
  Tween labelTween;
};

}  // namespace Vexo::Pimlo
