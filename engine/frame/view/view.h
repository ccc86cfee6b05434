#pragma once

#include <deque>
#include <map>
#include <memory>
#include <typeindex>
#include <vector>

#include "engine/entities/contexts.h"
#include "engine/frame/ports.h"
#include "engine/frame/view/roles.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"

namespace Vexo::Dedoduva {

// A View is the component that shows an entity. Common views are pooled and reused: Init ties a view to an
// entity, and Dispose is called after the entity has gone and the view has faded. Overrides must call the
// base.
class View : public Component {
 public:
  virtual void Init(Ecs::EntityHandle<DedoduvaEntity> entity, Object* board,
                    IDedoduvaSoundService* soundService);
  virtual void Dispose();

 protected:
  void Destroyed() override { Dispose(); }
  // Keeps a tween, so that Dispose can end it.
  void Keep(Tween tween);

  Ecs::EntityHandle<DedoduvaEntity> entity;
  IDedoduvaSoundService* soundService = nullptr;
  Id specialSound;  // the looping sound that the view started last

 private:
  std::vector<Tween> tweens;
};

// The pool of inactive views that wait for another entity. Only the classes given to AddClass are pooled.
class IdleViews {
 public:
  void AddClass(const View& view);
  void Add(View& view);
  // Returns the view of the same class that has waited longest, or null.
  View* Take(const View& like);
  // Releases a view whose entity has gone. After `delay` seconds for fading, it joins the pool or is
  // destroyed.
  static void Release(const std::shared_ptr<IdleViews>& pool, View& view, float delay);

 private:
  std::map<std::type_index, std::deque<Handle<View>>> views;
};

}  // namespace Vexo::Dedoduva
