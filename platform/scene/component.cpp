#include "platform/scene/component.h"

#include <map>

#include "platform/async/guard.h"
#include "platform/base/log.h"
#include "platform/scene/scenes.h"

namespace Vexo {

void Component::SetEnabled(bool on) {
  enabled = on;
  Switch();
}

void Component::RunWhileEnabled(AnyTask task) {
  if (!running) {
    LogWarning(type->name + " of \"" + owner->Path() + "\" isn't enabled, so it runs no task");
    Lifetime().Run(std::move(task));
    return;
  }
  whileEnabled.Run(std::move(task));
}

void Component::Begin() {
  if (std::exchange(created, true)) return;
  Guard([&] { Created(); });
}

void Component::Switch() {
  const bool runs = created && enabled && owner->active && !IsGone();
  if (runs == running) return;
  running = runs;
  Run::Current().Get<Scenes>().List(*this);
  if (running) {
    Guard([&] { Enabled(); });
  } else {
    Guard([&] { Disabled(); });
    whileEnabled.End();
  }
}

static std::map<std::string, const ComponentType*, std::less<>>& Types() {
  static std::map<std::string, const ComponentType*, std::less<>> types;
  return types;
}

void RegisterComponent(const ComponentType& type) {
  const auto [known, isNew] = Types().emplace(type.name, &type);
  if (!isNew && known->second != &type) throw Error("Two kinds of component are called " + type.name);
}

const ComponentType* FindComponentType(std::string_view name) {
  const auto found = Types().find(name);
  return found == Types().end() ? nullptr : found->second;
}

}  // namespace Vexo
