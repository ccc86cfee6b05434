#pragma once

#include "app/scene/scene_controller.h"
#include "puzzle/screen/bottom_bar.h"
#include "puzzle/screen/star_meter.h"
#include "puzzle/screen/turns_display.h"
#include "puzzle/views/goal_view.h"
#include "ui/helpers/libraries.h"

namespace Vexo::Pimlo {

class BoosterPlacementAnimation;

// The banner of a solved level, and the place to tap for whoever doesn't want to watch the last blasters.
class PostPuzzlePhaseView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Asset<Platform::Clip> puzzleSolvedAnimation;  // The blasters wait for its end.
  Platform::Handle<Platform::Text> puzzleSolvedText, levelNumberText, skipText;
  Platform::Handle<Platform::Button> skipButton;
  Platform::Handle<Platform::Image> header;
  Platform::Asset<MapLevelTypeLibrary> mapLevelTypeLibrary;
};

// The parts of the scene "DedoduvaUI", which lies over the board and the stage.
class DedoduvaUISceneRoot final : public UIScreenSceneRoot {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  // These two are shares of the screen. Eight squares of whole pixels fill the board's part.
  Rect GetBoardViewPortRect() const;
  Rect GetStageViewPortRect() const;
  // The meter hangs where phones have their camera. It comes down only as far as it must, since it then
  // covers more of the stage. The safe area is in pixels.
  void KeepStarMeterClearOfCutout(Rect safeArea) const;

  Platform::Handle<Object> stageReference, boardReference;
  Platform::Handle<Platform::Group> canvasGroup;
  Platform::Handle<Object> goalContainer;
  Platform::Handle<GoalView> goalTemplate;  // inactive
  Platform::Handle<TurnsDisplay> turnContainer;
  Platform::Handle<StarMeterView> starMeterView;
  Platform::Handle<BottomBarView> bottomBar;
  Platform::Handle<PowerUpExplanationView> powerUpExplanation;
  Platform::Handle<BoosterPlacementAnimation> boosterPlacementAnimation;
  Platform::Handle<PostPuzzlePhaseView> postPuzzlePhaseView;
};

}  // namespace Vexo::Pimlo
