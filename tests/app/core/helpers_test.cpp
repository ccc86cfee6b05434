/*
 * Checks the small helpers for enumerations, chance, lists and texts, mostly at their edges:
 * wrapping round, empty input, indexes out of range and missing keys.
 */
#include <gtest/gtest.h>

#include "app/core/chance.h"
#include "app/core/enum_helpers.h"
#include "app/core/list_helpers.h"
#include "app/core/text_helpers.h"
#include "app/text/bytes_formatter.h"

namespace Vexo::Pimlo {

namespace {
// Declared in the order None, Sponge, Plum, Cheese but valued -1, 2, 0, 1, so a step by place and
// a step by value lead to different cakes.
ENUMERATION(CakeType, Plain, None = -1, Sponge = 2, Plum = 0, Cheese = 1);
}

TEST(EnumHelpers, StepByPlaceAndListByValue) {
  EXPECT_EQ(AddEnumValue(CakeType::Sponge, 1), CakeType::Plum);
  EXPECT_EQ(AddEnumValue(CakeType::Cheese, 1), CakeType::None);
  EXPECT_EQ(AddEnumValue(CakeType::None, -1), CakeType::Cheese);
  // None is left out for its -1, and the rest is sorted by value.
  EXPECT_EQ(GetPositiveValues<CakeType>(), (std::vector{CakeType::Plum, CakeType::Cheese, CakeType::Sponge}));
  EXPECT_EQ(ToTextKey(CakeType::Plum), "Cake_Plum");
}

// The game's sequence must go on in the same way, whatever was in the map.
TEST(Chance, AWeightedDrawTakesOneNumber) {
  const OrderedMap<std::string, int> none;
  OrderedMap<std::string, int> cakes, empty;
  cakes["plum"] = 1;
  cakes["cheese"] = 3;
  empty["crumbs"] = 0;
  SquirrelRandomGenerator drawing, counting;
  std::map<std::string, int> drawn;
  // Weights of 1 and 3 give cheese three quarters of 4000 draws, about 3000.
  for (int i = 0; i < 4000; i++) drawn[*PickWeightedRandom(cakes, drawing)]++;
  EXPECT_NEAR(drawn["cheese"], 3000, 150);
  EXPECT_EQ(PickWeightedRandom(none, drawing), std::nullopt);
  // A total weight of 0 still brings an entry, unlike a map without entries.
  EXPECT_EQ(PickWeightedRandom(empty, drawing), "crumbs");
  EXPECT_EQ(PickWeightedRandom<std::string>(cakes, drawing, [](const auto& cake) { return cake == "plum"; }),
            "plum");
  // The 4000 draws and the three special cases make 4003 numbers. Had one of them taken none or
  // two, the next numbers would differ.
  for (int i = 0; i < 4003; i++) counting.NextInt(1);
  EXPECT_EQ(drawing.NextInt(1000000), counting.NextInt(1000000));
}

TEST(Chance, DerangeLeavesNothingInItsPlaceAndPluckLosesNothing) {
  for (int round = 0; round < 50; round++) {
    std::vector<int> list{0, 1, 2, 3};
    Derange(list);
    for (int i = 0; i < 4; i++) EXPECT_NE(list[static_cast<std::size_t>(i)], i);
    // The loop ends when Pluck has nothing left to give. The element 0 doesn't end it.
    std::multiset<int> plucked;
    while (const auto element = Pluck(list)) plucked.insert(*element);
    EXPECT_EQ(plucked, (std::multiset{0, 1, 2, 3}));
  }
}

TEST(ListHelpers, MoveAndRemoveOneElement) {
  std::map<int, std::string> lists{{1, "abca"}};
  // Takes out the b and puts it at index 3 of the result: "abca" becomes "acab". Index 4 is
  // refused and changes nothing.
  Move(lists[1], 1, 3);
  EXPECT_THROW(Move(lists[1], 0, 4), OutOfRange);
  EXPECT_TRUE(RemoveFromList(lists, 1, 'a'));
  // A missing key must not be created by the search, as the comparison below shows.
  EXPECT_FALSE(RemoveFromList(lists, 2, 'a'));
  EXPECT_EQ(lists, (std::map<int, std::string>{{1, "cab"}}));
}

TEST(TextHelpers, BuildAnIndentedList) {
  std::string text;
  for (const char* line : {"goose", "Goose", "2 hedgehogs"}) AppendUniqueLine(text, MakeFirstCharUpper(line));
  // The text ends with a line break, so an indent follows the last line too.
  EXPECT_EQ(ApplyIndent(text, "> "), "> Goose\n> 2 hedgehogs\n> ");
}

TEST(BytesFormatter, ShowsOneDecimal) {
  EXPECT_EQ(BytesFormatter::GetString(500), "500.0 Bytes");
  EXPECT_EQ(BytesFormatter::GetString(1536), "1.5 KB");
  // GB is the largest unit here: 5 * 1024 GB stay 5,120.
  EXPECT_EQ(BytesFormatter::GetString(5LL << 40), "5,120.0 GB");
  EXPECT_EQ(BytesFormatter::GetString(5LL << 40, "de-DE"), "5.120,0 GB");
}

}  // namespace Vexo::Pimlo
