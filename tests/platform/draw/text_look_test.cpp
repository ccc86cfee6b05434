/*
 * Loads a heading style from the content beside the program and lays out text with it, to see that
 * the style itself supplies the font and the sprite that a tag names.
 */
#include "platform/draw/text_look.h"

#include <gtest/gtest.h>

#include "platform/application.h"
#include "platform/content/content.h"

namespace Vexo {
namespace {

TEST(TextLookTest, BringsItsFontAndTheSpritesOfItsTags) {
  Content content(ContentBesideProgram());
  const Asset<TextLook> look = content.Get<TextLook>("text/heading");
  const TextLayout layout = LayOut(&*look, "<sprite name=Coins> 900", 68,
                                   std::numeric_limits<float>::infinity(), TextAlignment::Left);
  // The space and the three digits; the tag counts as a picture.
  EXPECT_EQ(layout.letters.size(), 4u);
  ASSERT_EQ(layout.pictures.size(), 1u);
  EXPECT_EQ(layout.pictures[0].sprite, content.Get<Sprite>("icons/coins").Pointer());
  EXPECT_EQ(layout.pictures[0].sprite->texture, content.Get<Sprite>("ui/panel")->texture);
}

}  // namespace
}  // namespace Vexo
