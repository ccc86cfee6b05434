#pragma once

#include "app/scene/scene_controller.h"
#include "engine/entities/components.h"
#include "puzzle/scene/board_scaler.h"
#include "puzzle/scene/dedoduva_assets.h"
#include "puzzle/scene/dedoduva_input_receiver.h"

namespace Vexo::Dedoduva {
class Engine;
}

namespace Vexo::Pimlo {

class BoardAnimationsView;
class GoalFlights;

// The parts of the scene "Dedoduva", in which levels are played.
class DedoduvaSceneRoot final : public SceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  // These two return pixels of the screen.
  Vec2 GetScreenPosition(Vec2 boardPosition) const;
  Vec2 GetSquareScreenPosition(Cell square) const;
  // Returns the width of one square, in units of the canvas.
  float GetSquareScreenWidth(const Object& canvas) const;

  Dedoduva::Engine* engine = nullptr;  // of the attempt on the board, or null

  Handle<Object> board;  // the parent of all views; its units are squares
  Handle<DedoduvaInputReceiver> input;
  Handle<Camera> camera;
  Handle<BoardScaler> boardScaler;
  Handle<DedoduvaAssets> assets;
  Handle<BoardAnimationsView> boardAnimationsView;
  Handle<GoalFlights> flights;
  Handle<Canvas> flightsCanvas;
};

// Returns the smallest range of columns and rows that holds the level's exits and all its squares except
// walls.
Rect GetBoardRect(const Dedoduva::Core::Grid& grid);

// Puts the level's squares into the middle of the board's part of the screen.
void InitCamera(const DedoduvaSceneRoot& root, const Dedoduva::Core::Grid& grid,
                std::function<Rect()> viewPortRectGetter);

}  // namespace Vexo::Pimlo
