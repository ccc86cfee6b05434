#include "engine/frame/asset_names.h"
#include "engine/frame/systems.h"
#include "engine/frame/view/view.h"
#include "platform/base/error.h"
#include "platform/scene/scenes.h"

// Gives entities their views. Nothing of this runs where no board is shown.
namespace Vexo::Dedoduva {

namespace {

// How many views of each kind are made before play begins, so that none must be copied during it.
constexpr struct {
  std::string_view asset;
  int count;
} pooledViews[] = {
    {DedoduvaAssetNames::pieceView, 64},
    {DedoduvaAssetNames::bombBlasterView, 15},
    {DedoduvaAssetNames::bombEffectView, 15},
    {DedoduvaAssetNames::smartBlasterView, 15},
    {DedoduvaAssetNames::smartBlasterKiteView, 50},
    {DedoduvaAssetNames::colorBlasterView, 5},
    {DedoduvaAssetNames::lineBlasterView, 15},
    {DedoduvaAssetNames::lineBlasterRocketView, 30},
};

template <class T>
T& Need(const Object& object, std::string_view asset) {
  if (T* found = object.Get<T>()) return *found;
  throw Error("The asset " + std::string(asset) + " has no " + TypeName<T>());
}

class InstantiateViewSystem : public Ecs::ReactiveSystem<DedoduvaEntity>, public Ecs::IInitializeSystem {
 public:
  explicit InstantiateViewSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::NeedAsset)}),
        engine(engine),
        pool(std::make_shared<IdleViews>()) {
    engine.context.SetViewPool(pool);
    for (const auto& [asset, count] : pooledViews) {
      const View& original = Template(asset);
      pool->AddClass(original);
      for (int i = 0; i < count; ++i) pool->Add(Copy(original, engine.board));
    }
    Object& provider = Copy(*engine.assets->ParametersParticlesProvider()->GetObject(), engine.board);
    particles = &Need<IParticleSystemProvider>(provider, "ParametersParticlesProvider");
    particles->Init(engine.board);
  }

  void Initialize() override {
    std::array<std::array<ISquareView*, 8>, 8> squares{};
    const View& original = Template(DedoduvaAssetNames::squareView);
    for (int x = 0; x < 8; ++x)
      for (int y = 0; y < 8; ++y) {
        DedoduvaEntity* square = engine.context.Grid().squares[x][y];
        if (!square) continue;
        Bind(square, Copy(original, engine.board));
        squares[x][y] = square->SquareView().component;
      }
    MakeBackground(squares);
  }

 private:
  bool Filter(DedoduvaEntity* entity) override { return entity->HasNeedAsset() && !entity->HasBaseView(); }
  void React(const std::vector<DedoduvaEntity*>& entities) override {
    for (DedoduvaEntity* entity : entities) {
      const View& original = Template(entity->NeedAsset().name);
      View* view = pool->Take(original);
      if (!view) view = &Copy(original, engine.board);
      view->Owner().SetActive(true);
      Bind(entity, *view);
    }
  }

  const View& Template(std::string_view asset) const {
    return Need<View>(*engine.assets->GetAssetTemplate(asset), asset);
  }

  void Bind(DedoduvaEntity* entity, View& view) {
    entity->AddBaseView(&view);
    view.Init({engine.context, entity}, engine.board, engine.soundService);

    if (auto* role = dynamic_cast<ISwapAnimator*>(&view)) entity->AddSwapAnimator(role);
    if (auto* role = dynamic_cast<ITokenView*>(&view)) entity->AddTokenView(role);
    if (auto* role = dynamic_cast<IBlasterView*>(&view)) entity->AddBlasterView(role);
    if (auto* role = dynamic_cast<IHintAnimator*>(&view)) entity->AddHintView(role);
    if (auto* role = dynamic_cast<ISpawnAnimator*>(&view)) entity->AddSpawnAnimator(role);
    if (auto* role = dynamic_cast<IDissolveAnimator*>(&view)) entity->AddDissolveAnimator(role);
    if (auto* role = dynamic_cast<ILandAnimator*>(&view)) entity->AddLandAnimator(role);
    if (auto* role = dynamic_cast<IShuffleAnimator*>(&view)) entity->AddShuffleAnimator(role);
    if (auto* role = dynamic_cast<IShockWaveView*>(&view)) entity->AddShockWaveView(role);
    if (auto* role = dynamic_cast<IRocketView*>(&view)) entity->AddRocketView(role);
    if (auto* role = dynamic_cast<IGlowAnimation*>(&view)) entity->AddGlowAnimation(role);
    if (auto* role = dynamic_cast<IMovableView*>(&view)) {
      entity->AddMovableView(role);
      if (entity->HasPosition()) role->UpdatePosition(entity->Position().Vector());
    }
    if (auto* role = dynamic_cast<ILayeredView*>(&view)) {
      entity->AddLayeredView(role);
      role->InjectParticles(particles);
      role->InjectSoundService(engine.soundService);
    }
    const bool isColorBlaster = entity->HasBlaster() && entity->Blaster().type == BlasterType::Color;
    if (auto* role = dynamic_cast<IColorBlasterTargetVisualizerView*>(&view); role && isColorBlaster)
      entity->AddColorBlasterTargetVisualizerView(role);
    if (auto* role = dynamic_cast<ISelectableView*>(&view)) entity->AddSelectableView(role);
    if (auto* role = dynamic_cast<IColorBlasterHighlightableView*>(&view))
      entity->AddColorBlasterHighlightableView(role);
    if (auto* role = dynamic_cast<ISquareView*>(&view)) entity->AddSquareView(role);
  }

  // Cells of half the size, so that each corner of the board's outline has one of its own.
  void MakeBackground(const std::array<std::array<ISquareView*, 8>, 8>& squares) {
    const auto at = [&](int x, int y) {
      return x >= 0 && x < 8 && y >= 0 && y < 8 ? squares[x][y] : nullptr;
    };
    const Object& original = *engine.assets->GetAssetTemplate(DedoduvaAssetNames::backgroundCellView);
    for (int i = 0; i <= 16; ++i)
      for (int k = 0; k <= 16; ++k) {
        // The squares below and above each coordinate; the same one in the middle of a square.
        const int left = (i + 1) / 2 - 1, right = i / 2;
        const int low = (k + 1) / 2 - 1, high = k / 2;
        Object& cell = Copy(original, engine.board);
        Need<IBackgroundCellView>(cell, DedoduvaAssetNames::backgroundCellView)
            .Init({at(left, low), at(right, low), at(left, high), at(right, high)},
                  {static_cast<float>(i - 1) / 2, static_cast<float>(k - 1) / 2}, engine.backgroundTint);
      }
  }

  const EngineParts& engine;
  std::shared_ptr<IdleViews> pool;
  IParticleSystemProvider* particles = nullptr;
};

// Covers squares with boards, above their views. The boards stay for the rest of the level.
class InstantiateBoardsViewSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit InstantiateBoardsViewSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::Boards)}), engine(engine) {}

 private:
  void React(const std::vector<DedoduvaEntity*>& squares) override {
    const Object& original = *engine.assets->GetAssetTemplate(DedoduvaAssetNames::boardsView);
    for (DedoduvaEntity* square : squares) {
      if (!square->HasBaseView()) continue;
      if (square->HasSquareView()) square->SquareView().component->UpdateBackgrounds();
      Object& node = square->BaseView().view->Owner();
      auto& boards = Need<IBoardsView>(Copy(original, &node), DedoduvaAssetNames::boardsView);
      boards.Init({engine.context, square}, &node, engine.soundService);
      boards.Animate();
    }
  }

  const EngineParts& engine;
};

}  // namespace

const MakeSystem Systems::makeInstantiateViewSystem = Make<InstantiateViewSystem>;
const MakeSystem Systems::makeInstantiateBoardsViewSystem = Make<InstantiateBoardsViewSystem>;

}  // namespace Vexo::Dedoduva
