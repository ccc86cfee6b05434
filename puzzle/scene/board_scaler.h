#pragma once

#include <functional>

#include "engine/frame/constants.h"
#include "puzzle/views/names.h"
#include "ui/widgets/fitting.h"

namespace Vexo::Pimlo {

// Gives the board its size and place: eight squares fit into its part of the screen, and those that the level
// has lie in the middle.
class BoardScaler final : public Scaler {
 public:
  // The rectangle runs from the middle of the first square to the middle of the last, so a single square has
  // no width.
  void SetBoardRect(Rect rect);
  // The getter returns the board's part of the screen, in fractions of the screen's size.
  void SetViewPortRect(std::function<Rect()> getter);
  bool Scale() override;

 private:
  Rect boardRect = Dedoduva::DedoduvaConstants::referenceBoardRect;
  std::function<Rect()> viewPortRectGetter;
};

}  // namespace Vexo::Pimlo
