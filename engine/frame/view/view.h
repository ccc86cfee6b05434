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

// What is seen of an entity. Views of common kinds are used again for other entities: Init begins such a life
// and Dispose ends it, after the entity has gone and the view has faded. Overrides call the base.
class View : public Platform::Component {
 public:
  virtual void Init(Ecs::EntityHandle<DedoduvaEntity> entity, Platform::Object* board,
                    IDedoduvaSoundService* soundService);
  virtual void Dispose();

 protected:
  void Destroyed() override { Dispose(); }
  // Dispose brings it to its end.
  void Keep(Platform::Tween tween);

  Ecs::EntityHandle<DedoduvaEntity> entity;
  IDedoduvaSoundService* soundService = nullptr;
  Platform::Id specialSound;  // the looping sound that the view started last

 private:
  std::vector<Platform::Tween> tweens;
};

// Views that wait, inactive, for another entity. Only views of the classes that were added wait at all.
class IdleViews {
 public:
  void AddClass(const View& view);
  void Add(View& view);
  // One of the same class, that which has waited longest; or none.
  View* Take(const View& like);
  // Lets go of a view whose entity has gone. It fades for so many seconds and then waits or is destroyed.
  static void Release(const std::shared_ptr<IdleViews>& pool, View& view, float delay);

 private:
  std::map<std::type_index, std::deque<Platform::Handle<View>>> views;
};

}  // namespace Vexo::Dedoduva
