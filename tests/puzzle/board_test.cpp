#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>

#include "engine/frame/input/hint_player.h"
#include "platform/canvas/text.h"
#include "platform/headless/headless.h"
#include "puzzle/scene/level_strip.h"
#include "puzzle/scene/shown_attempt.h"
#include "puzzle/views/blaster_views.h"
#include "puzzle/views/kite_view.h"
#include "puzzle/views/piece_view.h"
#include "puzzle/views/projectile_views.h"
#include "start/game_components.h"

namespace Vexo::Pimlo {
namespace {

using namespace Platform;
using Dedoduva::InputEventType;
using Dedoduva::LevelConfig;
using Dedoduva::SquareObjectConfig;
using Dedoduva::SquareObjectKind;

// Pieces in diagonal stripes of five colours: nothing matches.
LevelConfig StripedLevel() {
  LevelConfig level;
  level.turns = 20;
  level.goals = {{GoalType::AnyPiece, 500}};
  level.weights.resize(1);
  for (int color = 0; color < 5; color++) level.weights[0].pool.push_back({.subType = color, .amount = 1});
  for (int x = 0; x < 8; x++) {
    for (int y = 0; y < 8; y++)
      level.board[{x, y}] = SquareObjectConfig{SquareObjectKind::Piece, (x + 2 * y) % 5};
    level.squares[{x, 7}].spawner = Direction::N;
  }
  return level;
}

// The real board with its real views, driven as the window drives it.
class BoardTest : public testing::Test {
 protected:
  BoardTest() : app((RegisterGameComponents(), HeadlessSetup())) {}

  void Open(const LevelConfig& level, Dedoduva::IDedoduvaInputProvider* input = nullptr) {
    attempt.reset();
    if (!root) {
      const Task<Handle<Scene>> loading = Run::Current().Get<Scenes>().Load("Dedoduva");
      app.RunUntil([&] { return loading.IsOver(); });
      root = loading.Take()->Roots().front()->Get<DedoduvaSceneRoot>();
    }
    attempt.emplace(*root,
                    Dedoduva::EngineSetup{.level = std::make_shared<LevelConfig>(level),
                                          .seed = 3,
                                          .turns = level.turns,
                                          .inputProvider = input,
                                          .callbacks = {.endDedoduva = [this](auto) { isOver = true; }}});
    isOver = false;
    attempt->engine->BeginPlay();
    Frame();
  }

  void Frame() {
    attempt->engine->Frame(1.f / 60);
    app.Step();
  }
  void Play(double seconds) {
    for (int i = 0; i < seconds * 60; i++) Frame();
  }
  // Until nothing moves, with the time that views take to fade and arrive.
  void Rest() {
    Play(0.5);
    for (int i = 0; i < 3600 && Context().BusyFlag().isBusy; i++) Frame();
    EXPECT_FALSE(Context().BusyFlag().isBusy);
    Play(2.2);
  }

  Dedoduva::DedoduvaContext& Context() { return attempt->engine->contexts.dedoduva; }
  const DedoduvaEntity* TokenAt(Cell cell) {
    const DedoduvaEntity* square = Context().Grid().squares[cell.x][cell.y];
    return square && square->HasContent() ? square->Content().sqob : nullptr;
  }
  Vec2 OnScreen(Cell cell) {
    return root->GetScreenPosition({static_cast<float>(cell.x), static_cast<float>(cell.y)});
  }
  void Swipe(Cell from, Cell to) {
    app.Press(OnScreen(from));
    Frame();
    app.Move(OnScreen(to));
    Frame();
    app.Lift(OnScreen(to));
    Frame();
  }
  void Tap(Cell cell) {
    app.Press(OnScreen(cell));
    Frame();
    app.Lift(OnScreen(cell));
    Frame();
  }

  template <class View>
  int CountShown() const {
    int count = 0;
    for (const View* view : root->board->AllBelow<View>()) count += view->Owner().IsActive();
    return count;
  }

  // When the board rests, each token has one view, which stands where it belongs, and nothing else is left.
  void ExpectTidyBoard() {
    int tokens = 0;
    for (int x = 0; x < 8; x++)
      for (int y = 0; y < 8; y++) {
        const DedoduvaEntity* token = TokenAt({x, y});
        if (!token || !token->HasBaseView()) continue;
        tokens++;
        const Object& view = token->BaseView().view->Owner();
        EXPECT_TRUE(view.IsActive()) << x << ", " << y;
        EXPECT_LT((view.LocalPosition() - Vec3(static_cast<float>(x), static_cast<float>(y))).Length(),
                  0.001f)
            << x << ", " << y;
        EXPECT_NEAR(view.LocalScale().x, 1, 0.001f) << x << ", " << y;
        const Object& sprites = *view.Find("Sprites");
        EXPECT_NEAR(sprites.LocalScale().x, 1, 0.001f) << x << ", " << y;
        EXPECT_LT(sprites.LocalPosition().Length(), 0.15f) << x << ", " << y;  // it may hint
        if (token->HasFace() && !token->IsObfuscated()) {
          const auto* face = view.Find("Sprites/Face")->Get<SpriteRenderer>();
          EXPECT_TRUE(face->GetSprite()) << x << ", " << y;
          EXPECT_EQ(face->GetColour(), Colour()) << x << ", " << y;
        }
      }
    EXPECT_EQ(CountShown<TokenView>(), tokens);
    EXPECT_EQ(CountShown<SmartBlasterProjectileView>(), 0);
    EXPECT_EQ(CountShown<LineBlasterProjectileView>(), 0);
    EXPECT_EQ(CountShown<ColorBlasterProjectileView>(), 0);
    EXPECT_EQ(CountShown<BombEffectView>(), 0);
  }

  Headless app;
  Handle<DedoduvaSceneRoot> root;
  std::optional<ShownAttempt> attempt;
  bool isOver = false;
};

TEST_F(BoardTest, IsLeftTidyByEachBlasterAndEachPair) {
  constexpr int types = 5;
  for (int one = 0; one < types; one++)
    for (int other = one; other <= types; other++) {
      SCOPED_TRACE(std::to_string(one) + " with " + (other == types ? "a piece" : std::to_string(other)));
      LevelConfig level = StripedLevel();
      level.board[{3, 3}] = {SquareObjectKind::Blaster, one};
      if (other < types) level.board[{4, 3}] = {SquareObjectKind::Blaster, other};
      Open(level);
      const bool needsPartner = other < types || one == 4;
      if (needsPartner) {
        Swipe({3, 3}, {4, 3});
      } else {
        Tap({3, 3});
        Tap({3, 3});
      }
      Rest();
      EXPECT_FALSE(TokenAt({3, 3})->HasBlaster() && TokenAt({4, 3})->HasBlaster());
      ExpectTidyBoard();
    }
}

TEST_F(BoardTest, BeamsReachFromTheWheelToNearTargets) {
  LevelConfig level = StripedLevel();
  level.board[{3, 3}] = {SquareObjectKind::Blaster, 4};
  Open(level);
  Swipe({3, 3}, {4, 3});
  int near = 0;
  for (int i = 0; i < 180; i++) {
    Frame();
    for (const auto* view : root->board->AllBelow<ColorBlasterProjectileView>()) {
      const bool isFlying = view->Owner().LocalScale().x == 1;
      if (isFlying) continue;
      near++;
      const Object& beam = *view->Owner().Find("Beam");
      const Vec2 from = root->board->ToLocal(beam.ToWorld({-0.5f, 0})).XY();
      const Vec2 to = root->board->ToLocal(beam.ToWorld({0.5f, 0})).XY();
      EXPECT_LT((from - Vec2{4, 3}).Length(), 0.01f);
      EXPECT_LT((to - Vec2{std::round(to.x), std::round(to.y)}).Length(), 0.01f);
    }
  }
  EXPECT_GT(near, 0);
}

TEST_F(BoardTest, IsLeftTidyByWholeLevels) {
  for (const char* id : {"l_0005", "l_0007", "l_0010", "l_0012"}) {
    SCOPED_TRACE(id);
    Dedoduva::HintPlayer player;
    Open(*app.content.Get<LevelConfig>(id), &player);
    player.context = &Context();
    for (int i = 0; i < 60 * 300 && !isOver; i++) Frame();
    EXPECT_TRUE(isOver);
    player.context = nullptr;
    Rest();
    ExpectTidyBoard();
  }
}

TEST_F(BoardTest, CountsGoalsWhenTheyArrive) {
  LevelConfig level = StripedLevel();
  level.goals = {{GoalType::Jewel, 5}, {GoalType::Clumsy, 3}};
  for (int x : {0, 1, 3}) level.board[{x, 0}] = {SquareObjectKind::Piece, 3};
  level.board[{2, 0}] = {SquareObjectKind::Piece, 1};
  level.board[{2, 1}] = {SquareObjectKind::Piece, 3};
  Open(level);
  const auto amounts = [&] {
    std::vector<std::string> texts = app.ShownTexts();
    std::erase_if(texts, [](const std::string& text) { return text != "5" && text != "3"; });
    return texts;
  };
  EXPECT_THAT(amounts(), testing::ElementsAre("5", "3"));
  Swipe({2, 1}, {2, 0});
  Play(0.6);
  EXPECT_THAT(amounts(), testing::ElementsAre("5", "3"));  // still on their way
  Play(3);
  EXPECT_THAT(amounts(), testing::ElementsAre("5"));  // the other one has its check mark

  // Those on their way when the attempt ends count for nobody.
  Tap({0, 0});
  Open(level);
  Swipe({2, 1}, {2, 0});
  Play(0.9);
  Open(level);
  Play(2);
  EXPECT_THAT(amounts(), testing::ElementsAre("5", "3"));
}

TEST_F(BoardTest, TurnsTouchesIntoInput) {
  Open(StripedLevel());
  DedoduvaInputReceiver& input = *root->input;
  int tick = 1000;
  const auto next = [&] { return input.ReadCurrentEvent(++tick); };

  app.Press(OnScreen({2, 3}));
  app.Step();
  EXPECT_EQ(next(), Dedoduva::noInput);
  app.Lift(OnScreen({2, 3}) + Vec2{20, 20});
  app.Step();
  const Dedoduva::DedoduvaInputEvent tap = next();
  EXPECT_EQ(tap, (Dedoduva::DedoduvaInputEvent{.inputType = InputEventType::Selection, .position = {2, 3}}));
  EXPECT_EQ(input.ReadCurrentEvent(tick), tap) << "all who ask in one tick hear the same";
  EXPECT_EQ(next(), Dedoduva::noInput);

  // A swipe counts as soon as it leaves the square.
  app.Press(OnScreen({2, 3}));
  app.Step();
  app.Move(OnScreen({3, 3}));
  app.Step();
  EXPECT_EQ(next(), (Dedoduva::DedoduvaInputEvent{
                        .inputType = InputEventType::Swap, .position = {2, 3}, .direction = Direction::E}));
  app.Lift(OnScreen({3, 3}));
  app.Step();
  EXPECT_EQ(next(), Dedoduva::noInput);

  // What was bought is never lost to a tap.
  input.AddTurns(5, {BlasterType::Bomb});
  app.Press(OnScreen({1, 1}));
  app.Lift(OnScreen({1, 1}));
  app.Step();
  EXPECT_EQ(next().turnsBonuses, std::vector{3});
}

TEST(BoardFit, FillsTheScreenWithWholePixels) {
  for (const Vec2 size :
       {Vec2{1080, 1920}, Vec2{864, 1920}, Vec2{1080, 2400}, Vec2{1536, 2048}, Vec2{720, 1280}}) {
    SCOPED_TRACE(std::to_string(size.x) + " x " + std::to_string(size.y));
    RegisterGameComponents();
    Headless app({.screen = size});
    const Task<Handle<Scene>> loading = Run::Current().Get<Scenes>().Load("Dedoduva");
    app.RunUntil([&] { return loading.IsOver(); });
    auto& root = *loading.Take()->Roots().front()->Get<DedoduvaSceneRoot>();
    LevelConfig level = StripedLevel();
    for (int y = 0; y < 8; y++) level.board[{0, y}] = {SquareObjectKind::Wall};
    for (int x = 0; x < 8; x++) level.board[{x, 7}] = std::nullopt;
    for (int x = 0; x < 8; x++) level.squares[{x, 7}] = {};
    const ShownAttempt attempt(root, {.level = std::make_shared<LevelConfig>(level), .turns = 20});

    // Columns 1 to 7 are there, and rows 0 to 6.
    const Vec2 low = root.GetScreenPosition({0.5f, -0.5f}), high = root.GetScreenPosition({7.5f, 6.5f});
    const Rect place = root.strip->GetBoardViewPortRect();
    EXPECT_NEAR((low.x + high.x) / 2, size.x / 2, 0.01f);
    EXPECT_NEAR((low.y + high.y) / 2, place.Centre().y * size.y, 0.01f);
    EXPECT_GT((high.x - low.x) / 7 * 8, size.x * 0.7f);
    EXPECT_GT(low.x, 0);
    for (const float edge : {low.x, low.y, high.x, high.y}) EXPECT_NEAR(edge, std::round(edge), 0.01f);
  }
}

// From the start of the game on. The turns tell which level it is.
TEST(Levels, FollowEachOtherWhenTheyAreWon) {
  RegisterGameComponents();
  Headless app;
  LevelConfig level = StripedLevel();
  level.goals = {{GoalType::Clumsy, 3}};
  for (int x : {0, 1, 3}) level.board[{x, 0}] = {SquareObjectKind::Piece, 3};
  level.board[{2, 0}] = {SquareObjectKind::Piece, 1};
  level.board[{2, 1}] = {SquareObjectKind::Piece, 3};
  for (int x = 0; x < 8; x++) level.board[{x, 6}] = {SquareObjectKind::Blaster, 4};
  level.turns = 61;
  app.content.Put("l_0001", level);
  level.goals[0].amount = 500;
  level.turns = 1;
  app.content.Put("l_0002", level);
  app.application.Start();

  const auto turns = [&] {
    const Object* label = app.Find("Dedoduva/Interface/Turns/Number");
    return label ? label->Get<Text>()->GetText() : "";
  };
  const auto pointAt = [&](Vec2 cell) {
    return app.Get<DedoduvaSceneRoot>("Dedoduva").GetScreenPosition(cell);
  };
  const auto swipe = [&] {
    app.Run(4);  // whatever covered the screen has left
    app.Press(pointAt({2, 1}));
    app.Step();
    app.Move(pointAt({2, 0}));
    app.Step();
    app.Lift(pointAt({2, 0}));
  };
  app.RunUntil([&] { return turns() == "61"; }, 30);
  swipe();
  app.Run(3);
  EXPECT_EQ(std::count(app.sounds.begin(), app.sounds.end(), "effects/recordings/Goal"), 3);
  // Eight colour blasters are left to go off. After a while a touch ends that at once.
  app.Run(4.5);
  EXPECT_EQ(turns(), "60");
  app.Press(pointAt({3, 3}));
  app.Step();
  app.Lift(pointAt({3, 3}));
  app.RunUntil([&] { return turns() == "1"; }, 3);

  swipe();
  app.RunUntil([&] { return turns() == "0"; });
  app.RunUntil([&] { return turns() == "1"; }, 20);  // lost, and so it begins anew
}

}  // namespace
}  // namespace Vexo::Pimlo
