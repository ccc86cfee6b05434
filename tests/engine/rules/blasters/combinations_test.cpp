#include <gtest/gtest.h>

#include "engine/frame/kinds.h"
#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

using enum BlasterType;

// What two blasters set off when the player swaps them.
struct Effect {
  int kites = 0, rockets = 0, explosions = 0;

  bool operator==(const Effect&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Effect& effect) {
  return out << effect.kites << " kites, " << effect.rockets << " rockets, " << effect.explosions
             << " explosions";
}

Effect WatchUntilRest(Play& play) {
  Effect effect;
  int seen = 0;
  for (int tick = 0; play.context.BusyFlag().isBusy; ++tick) {
    if (tick == 3000) {
      ADD_FAILURE() << "the board never rests:\n" << play.Rows();
      break;
    }
    const int begin = seen;
    for (const DedoduvaEntity* entity : play.context.GetEntities()) {
      if (entity->CreationIndex() < begin) continue;
      seen = entity->CreationIndex() + 1;
      effect.kites += entity->HasSmartBlaster();
      effect.rockets += entity->HasLineBlaster();
      effect.explosions += entity->IsFX();
    }
    play.Run(1);
  }
  return effect;
}

std::string Symbol(BlasterType type) { return "B" + std::to_string(static_cast<int>(type)); }

// On a board with 13 pieces of the most frequent colour.
TEST(Combinations, DoWhatTheirPairIsFor) {
  const struct {
    BlasterType one, other;
    BlasterType carrier;
    Effect effect;
  } pairs[] = {
      {Smart, Smart, Smart, {.kites = 3}},
      {Smart, LineV, Smart, {.kites = 1, .rockets = 2}},
      {Smart, LineH, Smart, {.kites = 1, .rockets = 2}},
      {Smart, Bomb, Smart, {.kites = 1, .explosions = 1}},
      {LineV, LineV, LineV, {.rockets = 4}},
      {LineV, LineH, None, {.rockets = 4}},
      {LineH, LineH, LineH, {.rockets = 4}},
      {LineV, Bomb, Bomb, {.rockets = 12, .explosions = 1}},
      {LineH, Bomb, Bomb, {.rockets = 12, .explosions = 1}},
      {Bomb, Bomb, Bomb, {.explosions = 1}},
      {Smart, Color, Color, {.kites = 13}},
      {LineV, Color, Color, {.rockets = 26}},
      {LineH, Color, Color, {.rockets = 26}},
      {Bomb, Color, Color, {.explosions = 13}},
      {Color, Color, Color, {}},
  };
  for (const auto& pair : pairs)
    for (const auto& [moved, partner] : {std::pair(pair.one, pair.other), std::pair(pair.other, pair.one)}) {
      SCOPED_TRACE(NameOf(moved) + " onto " + NameOf(partner));
      LevelConfig level = QuietLevel();
      Put(level, {3, 3}, Symbol(moved));
      Put(level, {4, 3}, Symbol(partner));
      Play play(level);
      ASSERT_TRUE(play.Rest());
      play.Swipe({3, 3}, Direction::E);
      play.Run(14);

      const DedoduvaEntity* carrier = play.Token({4, 3});
      ASSERT_TRUE(carrier && carrier->HasGroup());
      EXPECT_EQ(carrier->Group().result, GetMergeType(moved, partner));
      EXPECT_EQ(carrier->Blaster().type, pair.carrier == None ? moved : pair.carrier);
      EXPECT_TRUE(play.Token({3, 3})->HasBlasterMergePartner());
      EXPECT_EQ(WatchUntilRest(play), pair.effect);
      EXPECT_EQ(play.context.ProcessedTurns().amount, 9);
      const auto& messages = play.context.MessagesCollector().values;
      EXPECT_TRUE(messages.Find(ToCombinableBlasterType(moved) | ToCombinableBlasterType(partner)));
    }
}

}  // namespace
}  // namespace Vexo::Dedoduva
