#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/frame/engine_setup.h"
#include "platform/base/type_name.h"

namespace Vexo::Dedoduva {

// All systems of the engine by name. Each file of rules lists its own, a line each; when they run is told in
// system_order.cpp. A system is created with the engine's parts and keeps of them what it needs:
//
//   explicit GoalSystem(const EngineParts& engine)
//       : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::Resolved)}), ui(engine.ui) {}
class SystemCatalog {
 public:
  // Under the name of its class.
  template <class System>
  void Add() {
    Add(Platform::TypeName<System>(),
        [](const EngineParts& engine) { return std::make_unique<System>(engine); });
  }
  void Add(const std::string& name, MakeSystem make);

  // An error when nobody has listed it.
  const MakeSystem& Get(std::string_view name) const;
  std::vector<std::string> Names() const;

 private:
  std::map<std::string, MakeSystem, std::less<>> systems;
};

const SystemCatalog& AllSystems();

}  // namespace Vexo::Dedoduva
