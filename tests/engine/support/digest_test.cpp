#include "tests/engine/support/digest.h"

#include <gtest/gtest.h>

#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

TEST(Digest, TellsStatesApartButNotLooks) {
  LevelConfig level = QuietLevel();
  Put(level, {7, 7}, "B3/I2");
  Play a(level), b(level);
  a.Rest();
  b.Rest();
  EXPECT_EQ(DescribeState(a.context), DescribeState(b.context));

  b.Token({7, 7})->ReplaceLineBlasterViewRotation(true);
  b.context.CreateEntity()->SetBlasterMark(true);
  b.context.CreateEntity()->AddPriority(1);
  a.context.CreateEntity()->AddPriority(1);
  EXPECT_EQ(Digest(a.context), Digest(b.context)) << DescribeState(a.context) << DescribeState(b.context);

  b.Token({7, 7})->Parameters().layers[0].hp--;
  EXPECT_NE(Digest(a.context), Digest(b.context));
  a.Token({7, 7})->Parameters().layers[0].hp--;
  EXPECT_EQ(Digest(a.context), Digest(b.context));
  a.context.Random().instance->Next(0);
  EXPECT_NE(Digest(a.context), Digest(b.context));
}

}  // namespace
}  // namespace Vexo::Dedoduva
