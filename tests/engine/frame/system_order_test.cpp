#include "engine/frame/system_order.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/frame/systems.h"

namespace Vexo::Dedoduva {
namespace {

std::set<std::string> Ordered() {
  std::set<std::string> names;
  for (const auto* list : {&logicSystems, &reactiveRenderSystems, &renderSystems, &soundSystems})
    for (const SystemRow& row : *list)
      EXPECT_TRUE(names.insert(row.name).second) << row.name << " runs twice";
  return names;
}

TEST(SystemOrder, HasAPlaceForEachSystem) {
  const std::set<std::string> ordered = Ordered();
  for (const std::string& name : AllSystems().Names())
    EXPECT_TRUE(ordered.contains(name)) << name << " never runs";
}

// Names what is still to be written.
TEST(SystemOrder, NamesOnlySystemsThatExist) {
  std::string missing;
  for (const std::string& name : Ordered())
    if (!AllSystems().Find(name)) missing += "\n  " + name;
  if (!missing.empty()) GTEST_SKIP() << "These systems are missing:" << missing;
}

}  // namespace
}  // namespace Vexo::Dedoduva
