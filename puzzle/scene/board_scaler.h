#pragma once

#include <functional>

#include "engine/frame/constants.h"
#include "platform/world/camera.h"
#include "puzzle/views/names.h"

namespace Vexo::Pimlo {

// Gives the board its size and place: eight squares fit into its part of the screen, and those that the level
// has lie in the middle.
class BoardScaler final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override { f("camera", camera); }

  // From the first column and row to the last: a single square has no width.
  void SetBoardRect(Rect rect);
  // Tells the board's part of the screen, as shares of it.
  void SetViewPortRect(std::function<Rect()> getter);
  // Whether there is anything to go by.
  bool Scale();

 private:
  void LateUpdate() override;

  Platform::Handle<Platform::Camera> camera;
  Rect boardRect = Dedoduva::DedoduvaConstants::referenceBoardRect;
  std::function<Rect()> viewPortRectGetter;
  float aspectRatio = 0;  // for which it was scaled last; 0: not yet
};

}  // namespace Vexo::Pimlo
