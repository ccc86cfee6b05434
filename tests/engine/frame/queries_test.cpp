/*
 * Checks the queries over a group that is taken before its entities exist, so it also has to
 * follow what is added later.
 */
#include "engine/frame/queries.h"

#include <gtest/gtest.h>

#include "engine/entities/contexts.h"

namespace Vexo::Dedoduva {

TEST(Queries, FilterTheMembersOfAGroup) {
  Contexts contexts;
  auto& group = contexts.dedoduva.GetGroup(DedoduvaMatcher::HitPoints);
  const auto isHurt = [](const DedoduvaEntity* entity) { return entity->HitPoints().hp < 3; };
  // Without members, All holds and Any does not.
  EXPECT_TRUE(All(group, isHurt) && !Any(group, isHurt) && !FirstOrNull(group, isHurt));

  std::vector<DedoduvaEntity*> e;
  for (int points : {3, 1, 2, 1})
    e.push_back(contexts.dedoduva.CreateEntity()), e.back()->AddHitPoints(points);
  EXPECT_EQ(FirstOrNull(group, isHurt), e[1]);
  // The old nullptr has to go: Where replaces the contents.
  std::vector<DedoduvaEntity*> results{nullptr};
  Where(group, isHurt, results);
  EXPECT_EQ(results, (std::vector{e[1], e[2], e[3]}));
}

}  // namespace Vexo::Dedoduva
