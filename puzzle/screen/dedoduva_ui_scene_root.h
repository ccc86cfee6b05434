#pragma once

#include "app/scene/scene_controller.h"
#include "puzzle/screen/bottom_bar.h"
#include "puzzle/screen/star_meter.h"
#include "puzzle/screen/turns_display.h"
#include "puzzle/views/goal_view.h"
#include "ui/helpers/libraries.h"

namespace Vexo::Pimlo {

// DedoduvaUISceneRoot holds the parts of the screen around the board, and says where board and stage have
// their room.

class BoosterPlacementAnimation;

// The banner of a solved level, and the button that skips the last blasters.
class PostPuzzlePhaseView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Asset<Clip> puzzleSolvedAnimation;  // The blasters wait for its end.
  Handle<Text> puzzleSolvedText, levelNumberText, skipText;
  Handle<Button> skipButton;
  Handle<Image> header;
  Asset<MapLevelTypeLibrary> mapLevelTypeLibrary;
};

// The parts of the scene "DedoduvaUI", which lies over the board and the stage.
class DedoduvaUISceneRoot final : public UIScreenSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  // These two return fractions of the screen's size. Eight squares of whole pixels fill the board's part.
  Rect GetBoardViewPortRect() const;
  Rect GetStageViewPortRect() const;
  // Moves the upper parts down from their authored places until the star meter is below the phone's camera,
  // and the bottom bar up until it is above the system's bar. The board gives up that room. The safe area is
  // in pixels.
  void KeepWithinSafeArea(Rect safeArea) const;

  Handle<Object> stageReference, boardReference;
  std::vector<Handle<Object>> upperParts;  // all that hangs from the screen's upper edge
  Handle<Group> canvasGroup;
  Handle<Object> goalContainer;
  Handle<GoalView> goalTemplate;  // inactive
  Handle<TurnsDisplay> turnContainer;
  Handle<StarMeterView> starMeterView;
  Handle<BottomBarView> bottomBar;
  Handle<PowerUpExplanationView> powerUpExplanation;
  Handle<BoosterPlacementAnimation> boosterPlacementAnimation;
  Handle<PostPuzzlePhaseView> postPuzzlePhaseView;

 private:
  void Created() override;

  // The places of `upperParts`, the bottom bar and the board as they were authored.
  std::vector<Vec2> upperPlaces;
  Vec2 barPlace;
  Vec2 boardSize;
};

}  // namespace Vexo::Pimlo
