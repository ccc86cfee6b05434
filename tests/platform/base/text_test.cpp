#include "platform/base/text.h"

#include <gtest/gtest.h>

namespace Vexo {

TEST(Text, NumbersReadBackAsTheSameValue) {
  EXPECT_EQ(NumberText(1.0f), "1.0");
  EXPECT_EQ(NumberText(0.1f), "0.1");
  EXPECT_EQ(NumberText(0.016666668f), "0.016666668");
  EXPECT_EQ(NumberText(0.1), "0.1");
}

TEST(Text, GroupsDigitsByCulture) {
  EXPECT_EQ(GroupDigits(1200000, "en-US"), "1,200,000");
  EXPECT_EQ(GroupDigits(-1200, "de-DE"), "-1.200");
  EXPECT_EQ(GroupDigits(999, "de-DE"), "999");
}

TEST(Text, Base64) {
  for (const char* text : {"", "a", "ab", "abc", "Paper \xff theatre"})
    EXPECT_EQ(DecodeBase64(EncodeBase64(text)), text);
  EXPECT_EQ(EncodeBase64("ab"), "YWI=");
  EXPECT_EQ(DecodeBase64("YWI"), std::nullopt);
  EXPECT_EQ(DecodeBase64("Y!I="), std::nullopt);
}

TEST(Text, EscapesForms) { EXPECT_EQ(EscapeUrl("a b&c/ü"), "a+b%26c%2F%C3%BC"); }

}  // namespace Vexo
