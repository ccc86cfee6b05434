/*
 * Exercises entities, groups, matchers, collectors and handles on a small context with four test
 * components. A change to an entity updates the groups whose matcher it affects, and collectors
 * remember the entities concerned until they are cleared. A collector reports what happens after
 * it was made, so the moment at which a test creates one matters. Results are compared as
 * sequences, because order is part of what is promised.
 */
#include "engine/ecs/context.h"

#include <gtest/gtest.h>

#include "platform/base/error.h"

namespace Vexo::Dedoduva::Ecs {
namespace {

struct Weight {
  int grams = 0;
};
struct Label {
  std::string text;
};
struct Red {};
struct Crown {
  int gems = 0;
};

// The values index the list of kinds given to the Things constructor, so both must keep the same
// order.
enum { WeightIndex, LabelIndex, RedIndex, CrownIndex };

class Thing : public Entity {};

// The last argument of KindOf marks a component as unique: Crown is the one kind here that a
// single entity may hold at a time.
class Things : public Context<Thing> {
 public:
  Things()
      : Context("Things",
                {KindOf<Weight>("Weight", "Test.Weight", false), KindOf<Label>("Label", "Test.Label", false),
                 KindOf<Red>("Red", "Test.Red", false), KindOf<Crown>("Crown", "Test.Crown", true)}) {}
  using BaseContext::Holder;
  using BaseContext::Unique;

  Thing* Create(int grams) {
    Thing* thing = CreateEntity();
    thing->Add(WeightIndex, Weight{grams});
    return thing;
  }
};

std::vector<int> Grams(const std::vector<Thing*>& things) {
  std::vector<int> grams;
  for (const Thing* thing : things) grams.push_back(thing->Get<Weight>(WeightIndex).grams);
  return grams;
}

std::vector<int> Numbers(const std::vector<Entity*>& entities) {
  std::vector<int> numbers;
  for (const Entity* entity : entities) numbers.push_back(entity->CreationIndex());
  return numbers;
}

TEST(Entity, RefusesWhatWouldLoseOrInventAValue) {
  Things things;
  Thing* thing = things.Create(5);
  // Add refuses a component that is already there, and the failed call leaves the 5 grams
  // untouched.
  EXPECT_THROW(thing->Add(WeightIndex, Weight{6}), Error);
  EXPECT_THROW(thing->Get<Label>(LabelIndex), Error);
  EXPECT_THROW(thing->Remove(LabelIndex), Error);
  EXPECT_EQ(thing->Get<Weight>(WeightIndex).grams, 5);

  // Replace, unlike Get and Remove, accepts a missing component and adds it.
  thing->Replace(LabelIndex, Label{"five"});
  EXPECT_EQ(thing->Get<Label>(LabelIndex).text, "five");

  // A destroyed entity can still be asked what it has, but it refuses changes and a second
  // destruction.
  thing->Destroy();
  EXPECT_FALSE(thing->Has(WeightIndex));
  EXPECT_THROW(thing->Set(RedIndex, true), Error);
  EXPECT_THROW(thing->Destroy(), Error);
}

TEST(Entity, NeverSharesItsValuesWithOneCreatedLater) {
  Things things;
  std::vector<Thing*> all;
  for (int i = 0; i < 300; ++i) all.push_back(things.Create(i));
  // Destroying 0, 3, 6 up to 297 removes 100 things, and the next loop makes 100 new ones with the
  // same weights. A value written over that of a living thing would show as a wrong number at the
  // end.
  for (int i = 0; i < 300; i += 3) all[i]->Destroy();
  for (int i = 0; i < 300; i += 3) all[i] = things.Create(i);
  EXPECT_EQ(things.Count(), 300);
  for (int i = 0; i < 300; ++i) EXPECT_EQ(all[i]->Get<Weight>(WeightIndex).grams, i);
}

TEST(Group, KeepsTheOrderOfJoining) {
  Things things;
  Thing* before = things.Create(1);
  // The first thing is older than the group and must still be found in it.
  Group<Thing>& group = things.GetGroup(AllOf(WeightIndex).NoneOf(RedIndex));
  Thing* second = things.Create(2);
  things.Create(3);
  EXPECT_EQ(Grams(group.List()), (std::vector{1, 2, 3}));

  second->Replace(WeightIndex, Weight{20});
  EXPECT_EQ(Grams(group.List()), (std::vector{1, 20, 3})) << "a replace keeps the place";
  before->Set(RedIndex, true);
  EXPECT_FALSE(group.Contains(before));
  EXPECT_EQ(group.First(), second);
  before->Set(RedIndex, false);
  EXPECT_EQ(Grams(group.List()), (std::vector{20, 3, 1})) << "who comes back joins at the end";
  EXPECT_THROW(group.Single(), Error);

  // Enough coming and going to make the group tidy itself up.
  for (int i = 0; i < 1000; ++i) {
    Thing* guest = things.Create(i);
    // Guests 0, 100 up to 900 stay, ten in all, while 990 come and go without upsetting the order
    // of those that stay.
    if (i % 100 != 0) guest->Destroy();
  }
  EXPECT_EQ(Grams(group.List()), (std::vector{20, 3, 1, 0, 100, 200, 300, 400, 500, 600, 700, 800, 900}));
}

TEST(Group, IsWalkedAsItWasWhenTheWalkBegan) {
  Things things;
  for (int i = 0; i < 3; ++i) things.Create(i);
  Group<Thing>& group = things.GetGroup(WeightIndex);
  int visits = 0, innerVisits = 0;
  for (Thing* thing : group) {
    ++visits;
    // On each of the three outer turns the inner walk starts afresh and finds three living things:
    // 0 1 2, then 1 2 9, then 2 9 9. That makes 9 inner visits, while the outer walk never meets a
    // newcomer.
    for (Thing* other : group) innerVisits += other->IsAlive();
    things.Create(9);
    thing->Destroy();
  }
  EXPECT_EQ(visits, 3);
  EXPECT_EQ(innerVisits, 9);
  EXPECT_EQ(Grams(group.List()), (std::vector{9, 9, 9}));
}

TEST(Matcher, MergesItsParts) {
  constexpr Matcher heavyOrRed = AnyOf(WeightIndex, RedIndex);
  constexpr Matcher matcher = AllOf(LabelIndex, heavyOrRed).NoneOf(CrownIndex);
  EXPECT_TRUE(matcher.Matches({LabelIndex, RedIndex}));
  EXPECT_FALSE(matcher.Matches({LabelIndex}));
  EXPECT_FALSE(matcher.Matches({WeightIndex, RedIndex}));
  EXPECT_FALSE(matcher.Matches({LabelIndex, RedIndex, CrownIndex}));
  Things things;
  // Equal matchers share one group, whatever the order in which their indexes were written.
  EXPECT_EQ(&things.GetGroup(AnyOf(RedIndex, WeightIndex)), &things.GetGroup(heavyOrRed));
  EXPECT_EQ(things.Describe(matcher), "AllOf(Label).AnyOf(Weight, Red).NoneOf(Crown)");
}

TEST(Collector, TakesEachEntityOnceInTheOrderOfItsFirstEvent) {
  Things things;
  Thing* a = things.Create(0);
  Thing* b = things.Create(1);
  // Both things already have a Weight when the collectors are made, and that earlier adding is not
  // reported.
  BaseCollector added(things, {Added(WeightIndex)});
  BaseCollector removed(things, {Removed(WeightIndex)});
  // A trigger on a matcher fires when an entity comes to match it, so losing Weight can count as
  // an addition.
  BaseCollector lightRed(things, {Added(AllOf(RedIndex).NoneOf(WeightIndex))});
  BaseCollector mixed(things, {Added(RedIndex), Removed(LabelIndex)});

  b->Replace(WeightIndex, Weight{10});
  a->Get<Weight>(WeightIndex).grams = 7;
  EXPECT_EQ(Numbers(added.Entities()), (std::vector{1})) << "writing in place wakes nobody";
  a->Touch(WeightIndex);
  b->Replace(WeightIndex, Weight{11});
  EXPECT_EQ(Numbers(added.Entities()), (std::vector{1, 0}));
  EXPECT_EQ(Numbers(removed.Entities()), (std::vector{1, 0})) << "a replace removes and adds";

  a->Set(RedIndex, true);
  EXPECT_TRUE(lightRed.Empty());
  a->Remove(WeightIndex);
  EXPECT_EQ(Numbers(lightRed.Entities()), (std::vector{0}));
  b->Add(LabelIndex, Label{});
  b->Destroy();
  EXPECT_EQ(Numbers(mixed.Entities()), (std::vector{0, 1})) << "destruction removes every component";

  added.Clear();
  a->Set(RedIndex, true);
  EXPECT_TRUE(added.Empty());
  a->Add(WeightIndex, Weight{});
  EXPECT_EQ(Numbers(added.Entities()), (std::vector{0}));
  // Deactivate drops what was collected and also stops listening, so the Touch below goes
  // unnoticed.
  added.Deactivate();
  EXPECT_TRUE(added.Empty());
  a->Touch(WeightIndex);
  EXPECT_TRUE(added.Empty());
}

TEST(Context, HasOneHolderOfAUniqueComponent) {
  Things things;
  EXPECT_EQ(things.Holder(CrownIndex), nullptr);
  EXPECT_THROW(things.Unique<Crown>(CrownIndex), Error);
  Thing* king = things.CreateEntity();
  king->Add(CrownIndex, Crown{3});
  EXPECT_EQ(things.Unique<Crown>(CrownIndex).gems, 3);
  EXPECT_THROW(things.Create(1)->Add(CrownIndex, Crown{}), Error);
  king->Destroy();
  EXPECT_EQ(things.Holder(CrownIndex), nullptr);
}

TEST(Context, IsResetOnlyWhenNobodyHoldsItsEntities) {
  Things things;
  Group<Thing>& group = things.GetGroup(WeightIndex);
  BaseCollector collector(things, {Added(WeightIndex)});
  Thing* thing = things.Create(1);
  const EntityHandle<Thing> handle(things, thing);
  thing->Destroy();
  EXPECT_EQ(handle.Get(), nullptr);
  EXPECT_THROW(things.Reset(), Error) << "the collector keeps what was destroyed";

  Thing* last = things.Create(2);
  const EntityHandle<Thing> other(things, last);
  EXPECT_EQ(other.Get(), last);
  // Clearing lets go of the destroyed thing. Neither the living one nor the two handles stand in
  // the way of a reset.
  collector.Clear();
  things.Reset();
  EXPECT_EQ(things.Count(), 0);
  EXPECT_TRUE(group.Empty());

  // Numbering restarts at 0, so the new thing 1 has the creation index that last had before the
  // reset. The handle has to tell them apart by more than that number.
  for (int i = 0; i < 3; ++i) EXPECT_EQ(things.Create(i)->CreationIndex(), i);
  EXPECT_EQ(Grams(group.List()), (std::vector{0, 1, 2}));
  EXPECT_EQ(collector.Entities().size(), 3u) << "groups and collectors go on working";
  EXPECT_EQ(other.Get(), nullptr) << "a handle does not mistake a new entity for the old one";
}

}  // namespace
}  // namespace Vexo::Dedoduva::Ecs
