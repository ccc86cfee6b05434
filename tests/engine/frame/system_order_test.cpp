#include "engine/frame/system_order.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/frame/systems.h"

namespace Vexo::Dedoduva {

// That no row is unknown shows as soon as an engine is made.
TEST(SystemOrder, HasOnePlaceForEachSystem) {
  std::set<std::string> ordered;
  for (const auto* list : {&logicSystems, &reactiveRenderSystems, &renderSystems, &soundSystems})
    for (const SystemRow& row : *list)
      EXPECT_TRUE(ordered.insert(row.name).second) << row.name << " runs twice";
  for (const std::string& name : AllSystems().Names())
    EXPECT_TRUE(ordered.contains(name)) << name << " never runs";
}

}  // namespace Vexo::Dedoduva
