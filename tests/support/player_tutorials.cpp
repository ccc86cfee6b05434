// How the player follows a tutorial: by what its overlay shows, without asking the tutorial itself.

#include "platform/canvas/touches.h"
#include "tests/support/player.h"

namespace Vexo::Pimlo {

namespace {

constexpr const char* hand = "Tutorial/Hand";
constexpr const char* touchRing = "Tutorial/Hand/Ring";
constexpr const char* arrowTip = "Tutorial/Arrow/Container/Tip";
constexpr const char* hole = "Tutorial/Mask/Hole";
constexpr const char* card = "Tutorial/Panel/ExplanatoryCharacter/Card";

// Null when it is not active.
const Object* Shown(Headless& app, const char* path) {
  const Object* object = app.Find(path);
  return object && object->IsActive() ? object : nullptr;
}

Vec2 MiddleOf(const Object& object) { return object.ToWorld(object.LocalRect().Centre()).XY(); }

struct Stroke {
  Vec2 from, to;
};

// Watches the hand from one appearance until it fades away, and notes where it was down.
std::vector<Stroke> WatchHand(Headless& app, const Player& player) {
  app.RunUntil([&] { return !player.Sees(hand); }, 5);
  app.RunUntil([&] { return player.Sees(hand) || !Shown(app, hand); }, 5);
  std::vector<Stroke> strokes;
  bool wasDown = false;
  const auto watch = [&] {
    const Object* ring = Shown(app, touchRing);
    if (ring && !wasDown) strokes.push_back({.from = MiddleOf(*ring)});
    if (ring) strokes.back().to = MiddleOf(*ring);
    wasDown = ring != nullptr;
    return !player.Sees(hand);
  };
  app.RunUntil(watch, 5);
  return strokes;
}

}  // namespace

bool Player::SeesTutorial() const {
  return Run::Current().Get<Touches>().IsOpen() && (Sees(card) || Sees(arrowTip));
}

bool Player::TryFollowTutorial() {
  if (!SeesTutorial()) return false;
  if (Shown(app, hand)) {
    for (const auto& [from, to] : WatchHand(app, *this))
      from == to ? app.Tap(from) : DragBetween(from, to, 0.1);
  } else if (const Object* tip = Shown(app, arrowTip)) {
    app.Tap(MiddleOf(*tip->Parent()));  // The arrow turns about what it points at.
  } else if (const Object* opening = Shown(app, hole)) {
    app.Tap(MiddleOf(*opening));
  } else {
    app.Tap(MiddleOf(*Shown(app, card)));
  }
  // The board needs a moment for a move. A step that has ended closes the gate while it leaves.
  const double end = app.clock.RealTime() + 2;
  while (SeesTutorial() && app.clock.RealTime() < end) app.Step();
  return true;
}

void Player::FollowTutorial(Place place) {
  WaitUntilFree([&] { return TryFollowTutorial() ? "" : "no tutorial waits for the player"; }, place);
}

}  // namespace Vexo::Pimlo
