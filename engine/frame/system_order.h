#pragma once

#include <vector>

namespace Vexo::Dedoduva {

// A system by its name in the catalog.
struct SystemRow {
  constexpr SystemRow(const char* name, bool onlyShown = false) : name(name), onlyShown(onlyShown) {}

  const char* name;
  bool onlyShown;  // does nothing but call views: left out where no board is shown
};
constexpr SystemRow Shown(const char* name) { return {name, true}; }

// What runs in each tick: the logic, then what shows at once what it did.
extern const std::vector<SystemRow> logicSystems;
extern const std::vector<SystemRow> reactiveRenderSystems;
// What runs once in each displayed frame, after its ticks.
extern const std::vector<SystemRow> renderSystems;
extern const std::vector<SystemRow> soundSystems;

}  // namespace Vexo::Dedoduva
