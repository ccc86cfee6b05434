#pragma once

#include <array>

#include "engine/frame/view/view.h"
#include "platform/world/renderer.h"
#include "puzzle/views/libraries.h"

// A BackgroundCellView draws one tile of the surfaces that join from square to square: the board itself, the
// boards laid on it, and oil. There is a tile on every corner, on every edge and in the middle of every
// square.
namespace Vexo::Pimlo {

class SquareView;

// The squares around a tile, in the order of the bits of `Coverage`. An entry is null at a hole or beyond the
// board.
using SquaresAround = std::array<Handle<SquareView>, 4>;

// Draws one layer of a tile. It chooses the sprite by which of the surrounding squares the layer covers.
class BackgroundCellLayerView : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  void Show(const SquaresAround& squares);
  SpriteRenderer& Tile() const { return *tile; }

 protected:
  // Whether the layer covers the square.
  virtual bool HasSquareBg(const DedoduvaEntity& square) const;

 private:
  Asset<BackgroundLib> bgTiles;
  Handle<SpriteRenderer> tile;
  int layer = 0;  // selects one of the obstacle layers that join
};

class BoardsBackgroundCellLayerView final : public BackgroundCellLayerView {
  bool HasSquareBg(const DedoduvaEntity& square) const override;
};

// The layer of the board itself, which covers all squares except walls.
class BoardBackgroundCellLayerView final : public BackgroundCellLayerView {
  bool HasSquareBg(const DedoduvaEntity& square) const override;
};

class BackgroundCellView final : public Component, public Dedoduva::IBackgroundCellView {
 public:
  void Fields(FieldVisitor& f) override;
  void Init(const std::array<Dedoduva::ISquareView*, 4>& squares, Vec3 position,
            Colour backgroundTint) override;

 private:
  void ChangeInNextFrame();
  Task<> Change();

  std::vector<Handle<BackgroundCellLayerView>> layers;  // these change during play
  Handle<BoardBackgroundCellLayerView> boardBackground;

  SquaresAround relevantSquares;
  bool isDirty = false;
};

// The view of boards that were laid on a square. The background tiles draw them; this view counts them for
// their goal.
class BoardsView final : public Dedoduva::View, public Dedoduva::IBoardsView {
 public:
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> square, Object* squareNode,
            IDedoduvaSoundService* newSoundService) override;
  void Animate() override;
};

// Shows the exit where donuts leave the board.
class DonutGoalView final : public Dedoduva::View {
 public:
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* board,
            IDedoduvaSoundService* newSoundService) override;
};

}  // namespace Vexo::Pimlo
