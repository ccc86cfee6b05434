#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/frame/asset_names.h"
#include "engine/frame/directions.h"
#include "engine/frame/engine.h"
#include "engine/frame/input/recording.h"
#include "engine/frame/stand_in_ui.h"
#include "engine/frame/view/view.h"
#include "platform/async/run.h"
#include "platform/device/files.h"
#include "platform/record/record.h"
#include "platform/scene/scenes.h"
#include "tests/engine/support/board_text.h"
#include "tests/engine/support/digest.h"

namespace Vexo::Dedoduva {
namespace {

using testing::ElementsAre;

// The pool goes by the class, so each kind of view needs its own.
template <int kind>
class SomeView : public View {};

class PieceView : public View, public IMovableView, public ILandAnimator, public ILayeredView {
 public:
  void UpdatePosition(Vec2 to) override { position = to; }
  void TriggerLandAnimation(float, float duration, float) override { landed = duration; }
  void UpdateLayers(const std::vector<TokenParameterLayer>& now, DedoduvaEntity*) override {
    layers = static_cast<int>(now.size());
  }
  void UpdateHP(int now) override { hp = now; }
  void InjectParticles(IParticleSystemProvider* provider) override { hasParticles = provider != nullptr; }
  void InjectSoundService(IDedoduvaSoundService*) override {}
  DedoduvaEntity* Shown() const { return entity.Get(); }
  void StartTween() {
    Keep(TweenBetween(0.f, 1.f, 10, [this](float now) { faded = now; }));
  }

  Vec2 position;
  float landed = 0, faded = 0;
  int layers = 0, hp = 0;
  bool hasParticles = false;
};

class SquareView : public View, public ISquareView, public ISelectableView {
 public:
  void EnableBackground(Colour) override { hasBackground = true; }
  void UpdateBackgrounds() override {}
  void ActivateSpecialSpawner(const SpecialWeightPoolEntry&) override {}
  void CloseSpawner() override {}
  void BlasterImpact() override { impacts++; }
  Vec3 GetWorldPosition() override { return {}; }
  void Select() override { isSelected = true; }
  void Deselect() override { isSelected = false; }

  bool hasBackground = false, isSelected = false;
  int impacts = 0;
};

class BackgroundCellView : public Component, public IBackgroundCellView {
 public:
  void Init(const std::array<ISquareView*, 4>& around, Vec3 at, Colour) override {
    squares = around;
    position = at;
  }
  std::array<ISquareView*, 4> squares{};
  Vec3 position;
};

class BoardsView : public Component, public IBoardsView {
 public:
  void Init(Ecs::EntityHandle<DedoduvaEntity>, Object*, IDedoduvaSoundService*) override {}
  void Animate() override {}
};

class Particles : public Component, public IParticleSystemProvider {
 public:
  void Init(Object*) override {}
  Object* GetObject() override { return &Owner(); }
};

class Assets : public IAssetViewProvider {
 public:
  Assets() {
    using namespace DedoduvaAssetNames;
    Make<PieceView>(pieceView);
    Make<SomeView<0>>(bombBlasterView);
    Make<SomeView<1>>(smartBlasterView);
    Make<SomeView<2>>(smartBlasterKiteView);
    Make<SomeView<3>>(bombEffectView);
    Make<SomeView<4>>(colorBlasterView);
    Make<SomeView<5>>(lineBlasterRocketView);
    Make<SomeView<6>>(lineBlasterView);
    for (std::string_view name : {donutGoal, blasterView, doubleBombEffectView, colorBlasterHighlightView})
      Make<SomeView<7>>(name);
    Make<SquareView>(squareView);
    Make<BackgroundCellView>(backgroundCellView);
    Make<BoardsView>(boardsView);
  }
  Object* GetAssetTemplate(std::string_view name) override { return templates.at(std::string(name)); }
  IParticleSystemProvider* ParametersParticlesProvider() override {
    return MakeObject("Particles").Add<Particles>().Owner().Get<Particles>();
  }

 private:
  template <class T>
  void Make(std::string_view name) {
    Object& object = MakeObject(std::string(name));
    object.Add<T>();
    templates[std::string(name)] = &object;
  }
  std::map<std::string, Object*> templates;
};

class Binding : public testing::Test {
 protected:
  Binding() {
    LevelConfig level = QuietLevel();
    Put(level, {7, 7}, "B3");
    Put(level, {0, 0}, ".");
    Put(level, {4, 0}, "W");
    Put(level, {2, 2}, "1/I2");
    level.squares[{3, 0}].donutGoal = Direction::S;
    level.squares[{5, 5}].hasBoard = true;
    engine = std::make_unique<Engine>(EngineSetup{
        .level = std::make_shared<LevelConfig>(level), .turns = 10, .board = board, .assets = &assets});
    engine->BeginPlay();
  }

  template <class T>
  int CountActive() const {
    int count = 0;
    for (const T* view : board->AllBelow<T>()) count += view->Owner().IsActive();
    return count;
  }
  DedoduvaEntity* Square(int x, int y) { return engine->contexts.dedoduva.Grid().squares[x][y]; }
  PieceView* PieceAt(int x, int y) {
    return dynamic_cast<PieceView*>(Square(x, y)->Content().sqob->BaseView().view);
  }

  // As the rules do when a token has dissolved.
  void Remove(DedoduvaEntity* token) {
    View& view = *token->BaseView().view;
    token->Location().square->RemoveContent();
    token->Destroy();
    IdleViews::Release(engine->contexts.dedoduva.ViewPool().pool, view, 0.5f);
  }

  Vexo::Run run;
  Object* board = &MakeObject("Board");
  Assets assets;
  std::unique_ptr<Engine> engine;
};

TEST_F(Binding, ShowsTheBoard) {
  const int pooled = 209, particles = 1, squares = 63, background = 17 * 17, exits = 1;
  EXPECT_EQ(board->ChildCount(), pooled + particles + squares + background + exits);
  EXPECT_EQ(CountActive<PieceView>(), 64 - 3);
  EXPECT_EQ(CountActive<SomeView<0>>(), 1);
  EXPECT_EQ(CountActive<BoardsView>(), 1);

  const PieceView& iced = *PieceAt(2, 2);
  EXPECT_EQ(iced.position, (Vec2{2, 2}));
  EXPECT_TRUE(iced.hasParticles);
  EXPECT_EQ(iced.layers, 1);
  EXPECT_EQ(iced.hp, 2);

  const auto viewOf = [&](int x, int y) { return dynamic_cast<SquareView*>(Square(x, y)->BaseView().view); };
  EXPECT_TRUE(viewOf(3, 3)->hasBackground);
  EXPECT_FALSE(viewOf(4, 0)->hasBackground) << "a wall";
  const auto squaresAround = [&](Vec3 position) {
    for (const BackgroundCellView* cell : board->AllBelow<BackgroundCellView>())
      if (cell->position == position) return cell->squares;
    throw std::out_of_range("no such cell");
  };
  EXPECT_THAT(squaresAround({0.5f, 0}), ElementsAre(nullptr, viewOf(1, 0), nullptr, viewOf(1, 0)));
  EXPECT_THAT(squaresAround({7.5f, 7.5f}), ElementsAre(viewOf(7, 7), nullptr, nullptr, nullptr));
  EXPECT_THAT(squaresAround({3, 4}), testing::Each(viewOf(3, 4)));
}

TEST_F(Binding, PassesOnWhatTheRulesLeave) {
  DedoduvaEntity* token = Square(1, 1)->Content().sqob;
  token->AddLandAnimation(1.0f, 0.2f, 0.1f);
  Square(1, 1)->SetBlasterMark(true);
  Square(1, 1)->SetSelected(true);
  engine->RunFrame(1);
  EXPECT_EQ(PieceAt(1, 1)->landed, 0.2f);
  EXPECT_FALSE(token->HasLandAnimation());
  auto* square = dynamic_cast<SquareView*>(Square(1, 1)->BaseView().view);
  EXPECT_EQ(square->impacts, 1);
  EXPECT_FALSE(Square(1, 1)->NeedsBlasterMark());
  EXPECT_TRUE(square->isSelected);
}

// An attempt takes the same course whether it is shown or not.
TEST_F(Binding, LeavesTheRulesAlone) {
  const std::string path = "content/levels/l_0019.json";
  const auto level = std::make_shared<LevelConfig>(ReadJson<LevelConfig>(ReadFile(path).value(), path));
  SeededRandom random(3);
  std::vector<RecordedInput> inputs;
  for (int tick = 10; tick < 2000; tick += 5)
    inputs.push_back({tick,
                      {.inputType = InputEventType::Swap,
                       .position = {random.Next(8), random.Next(8)},
                       .direction = cardinals[random.Next(4)]}});
  DebuggingInputProvider first(inputs), second(inputs);
  StandInUI ui;
  Engine shown({.level = level,
                .turns = 50,
                .inputProvider = &first,
                .ui = &ui,
                .board = &MakeObject("Another board"),
                .assets = &assets});
  Engine hidden({.level = level, .turns = 50, .inputProvider = &second, .ui = &ui});
  for (int tick = 0; tick < 2000 && !hidden.contexts.dedoduva.AreGoalsFulfilled(); ++tick) {
    shown.RunFrame(1);
    hidden.RunFrame(1);
    run.Frame(1 / 60.0);
    ASSERT_EQ(Digest(shown.contexts.dedoduva), Digest(hidden.contexts.dedoduva)) << "in tick " << tick + 2;
  }
  EXPECT_LT(hidden.contexts.dedoduva.SafeTurns().amount, 50);
}

TEST_F(Binding, UsesViewsAgainWhenTheyHaveFaded) {
  Handle<PieceView> view = PieceAt(1, 1);
  view->StartTween();
  ASSERT_EQ(view->Shown(), Square(1, 1)->Content().sqob);
  Remove(view->Shown());
  EXPECT_FALSE(view->Shown());
  run.Frame(0.4);
  EXPECT_TRUE(view->Owner().IsActive());
  run.Frame(0.2);
  EXPECT_FALSE(view->Owner().IsActive());
  EXPECT_EQ(view->faded, 1);
  EXPECT_EQ(CountActive<PieceView>(), 64 - 4);
}

TEST_F(Binding, MayLoseTheEngineAndTheBoardWhileViewsFade) {
  Handle<PieceView> view = PieceAt(1, 1);
  Remove(view->Shown());
  engine.reset();
  EXPECT_FALSE(view->Shown());
  run.Frame(0.1);
  Destroy(*board);
  run.Frame(1);
  EXPECT_TRUE(view.IsGone());
}

}  // namespace
}  // namespace Vexo::Dedoduva
