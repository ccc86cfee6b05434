#include "engine/frame/view/view.h"

#include <utility>

#include "platform/async/run.h"
#include "platform/scene/scenes.h"

namespace Vexo::Dedoduva {

void View::Init(Ecs::EntityHandle<DedoduvaEntity> newEntity, Object*,
                IDedoduvaSoundService* newSoundService) {
  entity = newEntity;
  soundService = newSoundService;
  tweens.clear();
}

void View::Dispose() {
  for (const Tween& tween : std::exchange(tweens, {})) tween.Complete();
  const Id sound = std::exchange(specialSound, {});
  if (sound && soundService) soundService->TryCancelSpecial(sound);
}

void View::Keep(Tween tween) {
  std::erase_if(tweens, [](const Tween& other) { return !other.Active(); });
  tweens.push_back(std::move(tween));
}

namespace {

// Goes on while the engine is paused, and may outlive it together with its pool.
Task<> Return(std::weak_ptr<IdleViews> home, Handle<View> view, float delay) {
  if (delay > 0) co_await RealSeconds(delay);
  const std::shared_ptr<IdleViews> pool = home.lock();
  if (pool && view) pool->Add(*view);
}

}  // namespace

void IdleViews::AddClass(const View& view) {
  if (!views.try_emplace(typeid(view)).second)
    throw Error("Two kinds of pooled views have the class " + TypeName(typeid(view)));
}

void IdleViews::Add(View& view) {
  view.Dispose();
  view.Owner().SetActive(false);
  views.at(typeid(view)).push_back(&view);
}

View* IdleViews::Take(const View& like) {
  const auto found = views.find(typeid(like));
  if (found == views.end()) return nullptr;
  std::deque<Handle<View>>& idle = found->second;
  while (!idle.empty()) {
    const Handle<View> view = std::move(idle.front());
    idle.pop_front();
    if (view) return view.Get();
  }
  return nullptr;
}

void IdleViews::Release(const std::shared_ptr<IdleViews>& pool, View& view, float delay) {
  if (pool->views.contains(typeid(view))) {
    Return(pool, &view, delay).Detach();
    return;
  }
  view.Dispose();
  Destroy(&view.Owner(), delay);
}

}  // namespace Vexo::Dedoduva
