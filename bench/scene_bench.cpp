#include <benchmark/benchmark.h>

#include "platform/headless/headless.h"
#include "platform/motion/tween.h"

namespace Vexo::Platform {

// As much as a piece of the board has.
class Piece final : public Component {
 public:
  void Fields(FieldVisitor& f) override {
    f("Colour", colour);
    f("Speed", speed);
    f("Name", name);
    f("Fall", fall);
    f("Shadow", shadow);
    f("Layers", layers);
  }

  Colour colour;
  float speed = 1;
  std::string name = "mental";
  Curve fall{{{0, 0}, {1, 1}}};
  Handle<Object> shadow;
  std::vector<Handle<Object>> layers;
};

class Turner final : public Component {
  void Update() override { Owner().SetLocalAngles({0, 0, Owner().LocalAngles().z + 1}); }
};

static Object& MakePiece() {
  Object& piece = MakeObject("piece");
  Piece& component = piece.Add<Piece>();
  for (int i = 0; i < 4; i++) component.layers.push_back(&MakeObject("layer", &piece));
  component.shadow = component.layers[0];
  component.layers[1]->Add<Piece>().shadow = component.layers[2];
  return piece;
}

// The board of a level.
static void CopyTemplate600Times(benchmark::State& state) {
  Headless app;
  const Object& piece = MakePiece();
  for (auto _ : state) {
    Object& board = MakeObject("board");
    for (int i = 0; i < 600; i++) Copy(piece, &board);
    state.PauseTiming();
    state.counters["objects"] = static_cast<double>(app.Count().objects);
    Destroy(board);
    app.Step();
    state.ResumeTiming();
  }
}
BENCHMARK(CopyTemplate600Times)->Unit(benchmark::kMillisecond);

// 700 objects, 60 of them rectangles, and 300 tweens.
static void StepFrame(benchmark::State& state) {
  Headless app;
  Object& board = MakeObject("board");
  Object& screen = MakeObject("screen");
  screen.SetRectangle({.sizeDelta = {1080, 1920}});
  for (int i = 0; i < 698; i++) {
    Object& object = MakeObject("object", i < 60 ? &screen : &board);
    if (i < 60) object.SetRectangle({.anchorMax = {1, 0.5f}, .sizeDelta = {0, 40}});
    object.Add<Piece>();
    if (i % 10 == 0) object.Add<Turner>();
    if (i < 300)
      TweenTo([&object] { return object.LocalPosition(); },
              [&object](Vec3 position) { object.SetLocalPosition(position); }, {100, 100}, 1)
          .Loops(endless, Loop::YoYo);
  }
  Run::Current().On(Stage::Show, [&] {
    for (const Object* parent : {&board, &screen})
      for (int i = 0; i < parent->ChildCount(); i++) benchmark::DoNotOptimize(parent->Child(i).World());
  });
  for (auto _ : state) app.Step();
}
BENCHMARK(StepFrame)->Unit(benchmark::kMicrosecond);

static Task<> WaitOnce() { co_await NextFrame(); }

static void Wait1000Times(benchmark::State& state) {
  Headless app;
  for (auto _ : state) {
    for (int i = 0; i < 1000; i++) WaitOnce().Detach();
    app.Step();
    app.Step();
  }
}
BENCHMARK(Wait1000Times)->Unit(benchmark::kMicrosecond);

}  // namespace Vexo::Platform
