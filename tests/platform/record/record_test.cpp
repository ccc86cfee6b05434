#include "platform/record/record.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "platform/base/error.h"
#include "platform/base/log.h"
#include "platform/record/family.h"

namespace Vexo {

ENUMERATION(Fruit, ByName | Tolerant, None, Apple, Pear);
ENUMERATION(Tool, Plain, None = -1, Glue, Scissors);
KEYED_ENUMERATION(Prize, "Prize", ByName, Medal = 3, Cup);

struct Basket {
  int amount = 1;
  Fruit fruit = Fruit::None;
  float ripe = 0.5f;
  void Fields(FieldVisitor& f) {
    f("Amount", amount);
    f("Fruit", fruit);
    f("Ripe", ripe, Declared(0.5f));
  }
};

struct Stall {
  std::string name;
  std::optional<std::string> sign;
  char letter = 0;
  Cell place;
  DateTime opened;
  Basket main;
  std::vector<Basket> baskets;
  StableList<Basket> reserve;
  OrderedMap<Fruit, int> prices;
  std::vector<Tool> tools;
  EnumValue prize = Prize::Medal;
  int timesRead = 0;

  void Fields(FieldVisitor& f) {
    f("Name", name);
    f("Sign", sign);
    f("Letter", letter);
    f("Place", place);
    f("Opened", opened);
    f("Main", main);
    f("Baskets", baskets, DropBad());
    f("Reserve", reserve);
    f("Prices", prices);
    f("Tools", tools);
    f("Prize", prize);
  }
  void AfterRead() { timesRead++; }
};

class Record : public testing::Test {
 protected:
  void SetUp() override {
    RegisterKeyedEnumerations({&TableOf<Prize>()});
    SetLogToConsole(false);
  }
  void TearDown() override { SetLogToConsole(true); }
};

TEST_F(Record, LeavesOutDefaultsAndWritesEmptyContainers) {
  Stall stall;
  EXPECT_EQ(WriteJson(stall), R"({"Name":"","Main":{"Amount":1},"Baskets":[],"Reserve":[],"Prices":{},)"
                              R"("Tools":[],"Prize":{"Type":"Prize","Value":"Medal"}})");
}

struct Cart {
  Basket pears{.amount = 0, .fruit = Fruit::Pear, .ripe = 1};
  std::optional<Basket> spare;
  std::vector<Basket> load;
  int wheels = 0;
  void Fields(FieldVisitor& f) {
    f("Pears", pears);
    f("Spare", spare);
    f("Load", load);
    f("Wheels", wheels, Declared(4));
  }
};

TEST_F(Record, LeavesOutOnlyWhatReadingGivesBack) {
  const Basket empty{.amount = 0};
  EXPECT_EQ(WriteJson(Cart{.pears = empty, .spare = empty, .load = {empty}, .wheels = 4}),
            R"({"Pears":{"Fruit":"None","Ripe":0.5},"Spare":{"Amount":0},"Load":[{"Amount":0}],"Wheels":4})");
}

struct Stocked {
  std::vector<int> crates{1};
  void Fields(FieldVisitor& f) { f("Crates", crates); }
};
struct Signed {
  std::optional<std::string> sign = "Open";
  void Fields(FieldVisitor& f) { f("Sign", sign); }
};

TEST_F(Record, RefusesToWriteWhatCouldNotBeReadBack) {
  EXPECT_THROW(WriteJson(Stocked()), Error);  // reading would append to the first crate
  EXPECT_THROW(WriteJson(Signed{.sign = std::nullopt}), Error);
  EXPECT_EQ(WriteJson(Signed()), R"({"Sign":"Open"})");
  EXPECT_THROW(WriteJson(Basket{.ripe = std::numeric_limits<float>::quiet_NaN()}), Error);
}

TEST_F(Record, ReadsBackWhatItWrote) {
  const std::string text =
      R"({"Name":"Näpf \"1\"","Sign":"","Letter":"P","Place":{"x":0,"y":7},"Opened":"2026-12-26T08:00:00Z",)"
      R"("Main":{"Amount":2,"Fruit":"Pear","Ripe":0.0},"Baskets":[{"Amount":3},{"Amount":1}],"Reserve":[{"Amount":1,"Ripe":0.1}],)"
      R"("Prices":{"Pear":4,"Apple":0},"Tools":[1,-1],"Prize":{"Type":"Prize","Value":"Cup"}})";
  const Stall stall = ReadJson<Stall>(text);
  EXPECT_EQ(stall.baskets[0].amount, 3);
  EXPECT_EQ(stall.prize, Prize::Cup);
  EXPECT_EQ(stall.timesRead, 1);
  EXPECT_EQ(WriteJson(stall), text);
}

TEST_F(Record, FillsInPlace) {
  Stall stall;
  stall.main = {.amount = 7, .fruit = Fruit::Pear};
  stall.baskets.resize(1);
  Basket& kept = stall.reserve.Add();
  FillFromJson(stall,
               R"({"NAME":"a","main":{"Amount":8.0},"Baskets":[null,{"Amount":2}],"Reserve":[{}],"Sign":null,
                          "Prize":{},"Prices":{"Plum":3,"pear":1,"Apple":2},"Unknown":[1,{"x":2}]})");
  EXPECT_EQ(stall.name, "a");
  EXPECT_EQ(stall.main.amount, 8);
  EXPECT_EQ(stall.main.fruit, Fruit::Pear);
  EXPECT_EQ(stall.baskets.size(), 2u);
  EXPECT_EQ(&stall.reserve[0], &kept);
  EXPECT_EQ(stall.prize, Prize::Medal);
  // A key that doesn't exist must not overwrite the entry of the value 0.
  EXPECT_EQ(stall.prices.Count(), 1u);
}

TEST_F(Record, ErrorsNameThePlace) {
  const std::vector<std::pair<const char*, const char*>> cases{
      {R"({"Main":{"Amount":"two"}})", "stall.json: Main.Amount: expected a whole number, found text"},
      {R"({"Reserve":[{},{"Amount":1.5}]})",
       "stall.json: Reserve[1].Amount: expected a whole number, found a number"},
      {R"({"Reserve":[{"Amount":3000000000}]})", "stall.json: Reserve[0].Amount: 3000000000 is out of range"},
      {R"({"Tools":["Saw"]})", "stall.json: Tools[0]: Tool has no value \"Saw\""},
      {R"({"Opened":"soon"})", "stall.json: Opened: can't read \"soon\""},
      {R"({"Prize":{"Type":"Prize","Value":"medal"}})", "stall.json: Prize: Prize has no value \"medal\""},
      {"[]", "stall.json: expected an object, found a list"},
  };
  for (const auto& [text, message] : cases) {
    try {
      ReadJson<Stall>(text, "stall.json");
      ADD_FAILURE() << text;
    } catch (const Error& error) {
      EXPECT_STREQ(error.what(), message);
    }
  }
  for (const char* fruit : {"\"Plum\"", "true", "1.5"})  // to a tolerant enumeration
    EXPECT_EQ(ReadJson<Stall>(fmt::format(R"({{"Main":{{"Fruit":{}}}}})", fruit)).main.fruit, Fruit::None);
}

TEST_F(Record, OneBadElementDoesNotCostTheRest) {
  const Stall stall = ReadJson<Stall>(R"({"Baskets":[{"Amount":2},{"Amount":[]},{"Amount":4}]})");
  ASSERT_EQ(stall.baskets.size(), 2u);
  EXPECT_EQ(stall.baskets[1].amount, 4);
}

struct Act {
  virtual ~Act() = default;
  virtual void Fields(FieldVisitor&) {}
};
struct Juggle : Act {
  int balls = 3;
  void Fields(FieldVisitor& f) override { f("Balls", balls); }
};
struct Sing : Act {
  std::string song;
  void Fields(FieldVisitor& f) override { f("Song", song); }
};
ENUMERATION(ActType, ByName, Juggle = 1, Sing);

static const Family<Act>& DescribeFamily(const Act*) {
  static const auto family =
      Family<Act>("Type").Add<Juggle>(ActType::Juggle).Add<Sing>(ActType::Sing).ForAbsent<Juggle>();
  return family;
}

TEST_F(Record, FamiliesChooseTheirTypeByAKey) {
  using Acts = std::vector<std::shared_ptr<Act>>;
  const Acts acts = ReadJson<Acts>(R"([{"Song":"la","Type":"Sing"},{"Balls":0},{"Type":1}])");
  ASSERT_EQ(acts.size(), 3u);
  EXPECT_EQ(WriteJson(acts),
            R"([{"Type":"Sing","Song":"la"},{"Type":"Juggle","Balls":0},{"Type":"Juggle","Balls":3}])");
  EXPECT_THROW(ReadJson<Acts>(R"([{"Type":"sing"}])"), Error);
}

TEST(Json, RefusesBrokenTextsWithTheirPlace) {
  for (const char* text : {"", "{", "{\"a\":1,}", "[1 2]", "nul", "\"\x01\"", "{\"a\":1} x"}) {
    EXPECT_FALSE(IsJsonValid(text)) << text;
    EXPECT_THROW(Json::Parse(text), Error) << text;
  }
  EXPECT_THROW(Json::Parse(std::string(100000, '[')), Error);
  try {
    Json::Parse("{\n  \"a\" 1}", "levels/1.json");
  } catch (const Error& error) {
    EXPECT_TRUE(std::string(error.what()).starts_with("levels/1.json: parse error at line 2, column 7"))
        << error.what();
  }
  const char* text = R"({"b":[1,2.5,"ä\n",null,true],"a":{}})";
  EXPECT_EQ(Json::Parse(text).Text(), text);
}

}  // namespace Vexo
