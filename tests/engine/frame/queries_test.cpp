#include "engine/frame/queries.h"

#include <gtest/gtest.h>

#include "engine/entities/contexts.h"

namespace Vexo::Dedoduva {

TEST(Queries, FilterAndSortTheMembersOfAGroup) {
  Contexts contexts;
  auto& group = contexts.dedoduva.GetGroup(DedoduvaMatcher::HitPoints);
  const auto isHurt = [](const DedoduvaEntity* entity) { return entity->HitPoints().hp < 3; };
  const auto hp = [](const DedoduvaEntity* entity) { return entity->HitPoints().hp; };
  EXPECT_TRUE(All(group, isHurt) && !Any(group, isHurt) && !FirstOrNull(group, isHurt));

  std::vector<DedoduvaEntity*> e;
  for (int points : {3, 1, 2, 1})
    e.push_back(contexts.dedoduva.CreateEntity()), e.back()->AddHitPoints(points);
  EXPECT_EQ(FirstOrNull(group, isHurt), e[1]);
  EXPECT_EQ(Count(group, isHurt), 3);
  EXPECT_EQ(Sum(group, hp), 7);
  std::vector<DedoduvaEntity*> results{nullptr};
  Where(group, isHurt, results);
  EXPECT_EQ(results, (std::vector{e[1], e[2], e[3]}));
  OrderBy(group, hp, results);
  EXPECT_EQ(results, (std::vector{e[1], e[3], e[2], e[0]}));
  OrderByDescending(group, hp, results);
  EXPECT_EQ(results, (std::vector{e[0], e[2], e[1], e[3]}));
}

}  // namespace Vexo::Dedoduva
