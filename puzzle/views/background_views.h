#pragma once

#include <array>

#include "engine/frame/view/view.h"
#include "platform/world/renderer.h"
#include "puzzle/views/libraries.h"

// What joins from square to square: the board itself, boards laid on it, and oil. Its tiles lie on every
// corner, every edge and in the middle of every square.
namespace Vexo::Pimlo {

class SquareView;

// The squares around a tile, in the order of the bits of `Coverage`; none where the board has a hole or ends.
using SquaresAround = std::array<Platform::Handle<SquareView>, 4>;

// One tile, which shows that part of its layer that covers the squares around it.
class BackgroundCellLayerView : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  void Show(const SquaresAround& squares);
  SpriteRenderer& Tile() const { return *tile; }

 protected:
  // Whether the layer covers the square.
  virtual bool HasSquareBg(const DedoduvaEntity& square) const;

 private:
  Platform::Asset<BackgroundLib> bgTiles;
  Platform::Handle<SpriteRenderer> tile;
  int layer = 0;  // which of the obstacle layers that join
};

class BoardsBackgroundCellLayerView final : public BackgroundCellLayerView {
  bool HasSquareBg(const DedoduvaEntity& square) const override;
};

// All squares but walls.
class BoardBackgroundCellLayerView final : public BackgroundCellLayerView {
  bool HasSquareBg(const DedoduvaEntity& square) const override;
};

class BackgroundCellView final : public Platform::Component, public Dedoduva::IBackgroundCellView {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Init(const std::array<Dedoduva::ISquareView*, 4>& squares, Vec3 position,
            Colour backgroundTint) override;

 private:
  void ChangeInNextFrame();
  Platform::Task<> Change();

  std::vector<Platform::Handle<BackgroundCellLayerView>> layers;  // these change during play
  Platform::Handle<BoardBackgroundCellLayerView> boardBackground;

  SquaresAround relevantSquares;
  bool isDirty = false;
};

// Boards that were laid on a square. The tiles above show them; this counts them for their goal.
class BoardsView final : public Dedoduva::View, public Dedoduva::IBoardsView {
 public:
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> square, Object* squareNode,
            IDedoduvaSoundService* newSoundService) override;
  void Animate() override;
};

// Where donuts leave the board.
class DonutGoalView final : public Dedoduva::View {
 public:
  void Init(Dedoduva::Ecs::EntityHandle<DedoduvaEntity> newEntity, Object* board,
            IDedoduvaSoundService* newSoundService) override;
};

}  // namespace Vexo::Pimlo
