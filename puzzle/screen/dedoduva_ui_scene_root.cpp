#include "puzzle/screen/dedoduva_ui_scene_root.h"

#include <algorithm>
#include <cmath>

#include "engine/frame/constants.h"
#include "platform/async/run.h"
#include "platform/canvas/canvas.h"
#include "puzzle/screen/booster_placement_animation.h"
#include "ui/helpers/elements.h"

namespace Vexo::Pimlo {

void PostPuzzlePhaseView::Fields(FieldVisitor& f) {
  f.Each(NAMED(puzzleSolvedAnimation, puzzleSolvedText, levelNumberText, skipText, skipButton, header,
               mapLevelTypeLibrary));
}

void DedoduvaUISceneRoot::Fields(FieldVisitor& f) {
  UIScreenSceneRoot::Fields(f);
  f.Each(NAMED(stageReference, boardReference, upperParts, canvasGroup, goalContainer, goalTemplate,
               turnContainer, starMeterView, bottomBar, powerUpExplanation, boosterPlacementAnimation,
               postPuzzlePhaseView));
}

void DedoduvaUISceneRoot::Created() {
  for (const Handle<Object>& part : upperParts) upperPlaces.push_back(part->AnchoredPosition());
  barPlace = bottomBar->Owner().AnchoredPosition();
  boardSize = boardReference->GetRectangle().sizeDelta;
}

Rect DedoduvaUISceneRoot::GetBoardViewPortRect() const {
  LayoutNow(Owner());
  const std::array<Vec3, 4> corners = boardReference->Corners();
  const Vec2 room = (corners[2] - corners[0]).XY(), centre = ((corners[0] + corners[2]) / 2).XY();
  // A square has an even number of pixels, so that half of it is whole as well.
  constexpr float squares = Dedoduva::DedoduvaConstants::boardWidth;
  const float square = std::max(2 * std::floor(std::min(room.x, room.y) / squares / 2), 2.f);
  const float side = square * squares;
  const Vec2 screen = Run::Current().Get<Canvases>().ScreenSize();
  return {(centre.x - side / 2) / screen.x, std::round(centre.y - side / 2) / screen.y, side / screen.x,
          side / screen.y};
}

Rect DedoduvaUISceneRoot::GetStageViewPortRect() const {
  LayoutNow(Owner());
  return ToViewPortRect(*stageReference);
}

void DedoduvaUISceneRoot::KeepWithinSafeArea(Rect safeArea) const {
  Object& bar = bottomBar->Owner();
  const auto place = [&](Vec2 down, Vec2 up) {
    for (std::size_t i = 0; i < upperParts.size(); i++)
      upperParts[i]->SetAnchoredPosition(upperPlaces[i] - down);
    bar.SetAnchoredPosition(barPlace + up);
    Rectangle board = boardReference->GetRectangle();
    board.sizeDelta = boardSize - up - down;
    boardReference->SetRectangle(board);
    LayoutNow(Owner());
  };
  place({}, {});
  const float above = starMeterView->Owner().Corners()[2].y - safeArea.Top();
  const float below = safeArea.y - bar.Corners()[0].y;
  place({0, std::max(above, 0.f) / canvas->Scale()}, {0, std::max(below, 0.f) / canvas->Scale()});
}

}  // namespace Vexo::Pimlo
