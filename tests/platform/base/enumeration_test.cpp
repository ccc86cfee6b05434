#include "platform/base/enumeration.h"

#include <gtest/gtest.h>

namespace Vexo {

ENUMERATION(Colour3, Plain, None = -1, Red, Green = 5, Blue);
KEYED_ENUMERATION(Goal3, "Goal", ByName | Tolerant | Flags, Any = 6, First = 2, Second = 4, Third = 8);

TEST(Enumeration, TakesNamesAndValuesFromTheDeclaration) {
  EXPECT_EQ(NameOf(Colour3::None), "None");
  EXPECT_EQ(NameOf(Colour3::Blue), "Blue");
  EXPECT_EQ(static_cast<int>(Colour3::Blue), 6);
  EXPECT_EQ(ValueOf<Colour3>("green"), Colour3::Green);
  EXPECT_EQ(ValueOf<Colour3>("5"), Colour3::Green);
  EXPECT_EQ(ValueOf<Colour3>("Mauve"), std::nullopt);
  EXPECT_EQ(NameOf(static_cast<Colour3>(17)), "17");
}

TEST(Enumeration, WritesFlagsAsTheirNames) {
  EXPECT_EQ(NameOf(Goal3::Any), "Any");
  EXPECT_EQ(NameOf(static_cast<Goal3>(10)), "First, Third");
  EXPECT_EQ(NameOf(static_cast<Goal3>(16)), "16");
  EXPECT_EQ(ValueOf<Goal3>("First, Third"), static_cast<Goal3>(10));
}

TEST(Enumeration, BoxedValuesOfTwoTypesDiffer) {
  const EnumValue blue = Colour3::Blue, any = Goal3::Any;
  EXPECT_EQ(blue.Value(), any.Value());
  EXPECT_NE(blue, any);
  EXPECT_LT(blue, any);
  EXPECT_EQ(any.As<Goal3>(), Goal3::Any);
  EXPECT_EQ(any.As<Colour3>(), std::nullopt);
}

}  // namespace Vexo
