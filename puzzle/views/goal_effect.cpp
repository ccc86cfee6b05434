#include "puzzle/views/goal_effect.h"

#include "engine/entities/contexts.h"
#include "engine/frame/ports.h"
#include "platform/async/run.h"
#include "platform/canvas/canvas.h"
#include "platform/motion/moves.h"
#include "platform/scene/scenes.h"
#include "platform/world/camera.h"

namespace Vexo::Pimlo {

void GoalFlights::Fields(FieldVisitor& f) { f.Each(NAMED(effectTemplate)); }

void GoalFlights::Begin(const Flight& flight) {
  const Vec2 target = flight.ui->GetGoalWorldSpacePosition(flight.toTurns);
  SpriteRenderer& sprite = Take();
  Object& object = sprite.Owner();
  sprite.SetSprite(flight.sprite);
  object.SetWorldPosition(OnCanvas(flight.from));
  object.SetLocalScale(0);
  object.SetLastSibling();

  // At the scale `whole`, the sprite is as large as it is on the board.
  const float square = (OnCanvas(Owner().ToWorld({1, 0})) - OnCanvas(Owner().ToWorld({}))).Length();
  const float whole = square / object.FindAbove<Canvas>()->Scale() / flight.sprite->pixelsPerUnit;
  const Vec3 end = OnCanvas(target);
  Sequence()
      .AppendPause(flight.delay)
      .Append(ScaleTo(object, 0.25f * whole, 0.1f))
      .Append(ScaleTo(object, 0.7f * whole, 0.1f))
      .Append(MoveYTo(object, end.y, flight.duration).Ease(Ease::InBack))
      .Join(MoveXTo(object, end.x, flight.duration))
      .Join(PunchScale(object, 0.3f * whole, flight.duration, 1, 1).Ease(Ease::OutQuint))
      .AppendCall([this, &sprite, flight] { Arrive(sprite, flight); })
      .On(object.Get<SpriteRenderer>());
}

void GoalFlights::Clear() {
  for (const Handle<SpriteRenderer>& sprite : std::exchange(flying, {}))
    if (sprite) Destroy(sprite->Owner());
}

SpriteRenderer& GoalFlights::Take() {
  if (pool.empty())
    for (int i = 0; i < basePoolCount; i++) {
      SpriteRenderer& made = Copy(*effectTemplate, effectTemplate->Owner().Parent());
      made.Owner().SetName("Goal Effect");
      pool.push_back(&made);
    }
  flying.push_back(pool.back());
  pool.pop_back();
  flying.back()->Owner().SetActive(true);
  return *flying.back();
}

void GoalFlights::Arrive(SpriteRenderer& sprite, const Flight& flight) {
  std::erase(flying, Handle<SpriteRenderer>(&sprite));
  pool.push_back(&sprite);
  sprite.Owner().SetActive(false);
  if (flight.toTurns) flight.ui->IncrementTurns();
  if (flight.goal) flight.ui->DecrementGoal(flight.goal);
}

Vec3 GoalFlights::OnCanvas(Vec3 world) const {
  return Run::Current().Get<World>().Present()->WorldToScreen(world).XY();
}

void GoalEffect::Show(const DedoduvaEntity& token, float delay, Vec2 offset, Asset<Sprite> sprite) const {
  const Dedoduva::Core::MoveToGoal& move = token.MoveToGoal();
  auto* flights = Owner().FindAbove<GoalFlights>();
  if (!flights || !move.ui) return;
  const Object& board = flights->Owner();
  flights->Begin({.sprite = sprite ? sprite : defaultSprite,
                  .from = board.ToWorld(board.ToLocal(Owner().WorldPosition()) + Vec3(offset)),
                  .delay = move.delay + delay,
                  .duration = move.animationDuration,
                  .ui = move.ui,
                  .goal = move.goal,
                  .toTurns = move.flyToTurns});
}

}  // namespace Vexo::Pimlo
