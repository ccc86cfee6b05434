/*
 * Measures three basic costs of the scene system: copying a template, stepping a frame full of
 * components and tweens, and resuming tasks that wait for the next frame. Each benchmark makes its
 * own `Headless` app before any object. `Piece` and `Turner` are sample components, the first with
 * varied fields to copy and the second with an update to run in each frame.
 */
#include <benchmark/benchmark.h>

#include "platform/canvas/canvas.h"
#include "platform/canvas/layout.h"
#include "platform/canvas/text.h"
#include "platform/headless/headless.h"
#include "platform/motion/tween.h"
#include "platform/world/renderer.h"

namespace Vexo {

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
  // The handles stay within the tree: the root refers to its four layers, and the second layer to
  // the third. A copy therefore has references between its own parts to deal with, not just plain
  // values.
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
    // Only the copying is timed. The count is taken while the board still exists: 600 copies of
    // five objects each make 3000, besides the board and the template.
    state.PauseTiming();
    state.counters["objects"] = static_cast<double>(app.Count().objects);
    Destroy(board);
    app.Step();
    state.ResumeTiming();
  }
}
BENCHMARK(CopyTemplate600Times)->Unit(benchmark::kMillisecond);

// 700 objects, 60 of them on a canvas, and 300 tweens.
static void StepFrame(benchmark::State& state) {
  Headless app;
  Object& board = MakeObject("board");
  Object& screen = MakeObject("screen");
  screen.Add<Canvas>();
  Object* row = nullptr;
  // Together with the board and the screen this makes 700.
  for (int i = 0; i < 698; i++) {
    const bool isFlat = i < 60;
    // Of the first 60 objects every sixth is a row, and the five after it are texts inside that
    // row: 10 rows and 50 texts. Number 0 is a row, so `row` is set before the first text needs
    // it.
    if (isFlat && i % 6 == 0) {
      row = &MakeObject("row", &screen);
      row->SetRectangle({.anchorMax = {1, 0.5f}, .sizeDelta = {0, 100}});
      row->Add<Row>();
      continue;
    }
    Object& object = MakeObject("object", isFlat ? row : &board);
    if (isFlat) {
      object.SetRectangle({.sizeDelta = {100, 40}});
      object.Add<Text>().SetText("Hello");
    } else {
      object.Add<SpriteRenderer>();
    }
    object.Add<Piece>();
    // Rows have left the loop by now, so numbers 0 and 30 get no `Turner`.
    if (i % 10 == 0) object.Add<Turner>();
    // Numbers 60 to 359 are the 300 that move, all of them sprites on the board. The tweens loop
    // without end, so their number doesn't shrink during the measurement.
    if (i >= 60 && i < 360)
      TweenTo([&object] { return object.LocalPosition(); },
              [&object](Vec3 position) { object.SetLocalPosition(position); }, {100, 100}, 1)
          .Loops(endless, Loop::YoYo);
  }
  for (auto _ : state) app.Step();
  state.counters["tweens"] = static_cast<double>(app.Count().tweens);
}
BENCHMARK(StepFrame)->Unit(benchmark::kMicrosecond);

static Task<> WaitOnce() { co_await NextFrame(); }

static void Wait1000Times(benchmark::State& state) {
  Headless app;
  for (auto _ : state) {
    // Nobody awaits the detached tasks, so all 1000 wait at the same time. The two steps that
    // follow are part of the measured time.
    for (int i = 0; i < 1000; i++) WaitOnce().Detach();
    app.Step();
    app.Step();
  }
}
BENCHMARK(Wait1000Times)->Unit(benchmark::kMicrosecond);

}  // namespace Vexo
