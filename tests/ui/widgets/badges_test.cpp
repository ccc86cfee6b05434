#include <gmock/gmock.h>

#include "app/config/notes_ab_test.h"
#include "app/core/enum_helpers.h"
#include "platform/draw/text_look.h"
#include "tests/support/game.h"
#include "ui/helpers/libraries.h"
#include "ui/widgets/milestone_progress_bar.h"
#include "ui/widgets/notification_display.h"

namespace Vexo::Pimlo {

using testing::ElementsAre;

class BadgeWidgets : public testing::Test {
 protected:
  template <class T>
  T& Make(std::string_view address) {
    return *Copy(*GetAsset<Template>(game.app.content, address)).Get<T>();
  }
  Game game;
};

TEST_F(BadgeWidgets, AnUncountedOneTremblesUntilItGetsANumber) {
  auto& badge = Make<NotificationDisplay>("widgets/notification_badge");
  const Text& label = *badge.Owner().FindBelow<Text>();
  badge.Show(0);
  EXPECT_EQ(badge.Owner().LocalScale().x, 0);
  game.Run(3.1);
  EXPECT_EQ(label.GetText(), "!");
  EXPECT_NE(label.Owner().LocalAngles().z, 0);

  badge.Show(3);
  EXPECT_EQ(badge.Owner().LocalScale().x, 1);  // it doesn't pop in again
  game.Run(0.1);
  EXPECT_EQ(label.GetText(), "3");
  EXPECT_EQ(label.Owner().LocalAngles().z, 0);
  badge.Hide();
  EXPECT_FALSE(badge.Owner().IsActiveSelf());
}

static std::vector<std::string> MedalsOn(const MileStoneProgressBar& bar) {
  std::vector<std::string> sprites;
  for (const ChallengeMileStone* medal : bar.Owner().AllBelow<ChallengeMileStone>())
    if (medal->IsRunning()) sprites.push_back(medal->Owner().Get<Image>()->GetSprite().Address());
  return sprites;
}

TEST_F(BadgeWidgets, AMedalGetsItsColoursWhenTheBarHasReachedIt) {
  auto& bar = Make<MileStoneProgressBar>("widgets/medal_bar");
  const Image& fill = *bar.Owner().Find("Bar")->Get<Image>();
  bar.Init(5, 0, 1);
  bar.PlayIncrementAnimation(1);  // and is overtaken
  bar.Init(3, 1, 2);
  game.Run(1.1);
  EXPECT_FLOAT_EQ(fill.Filled(), 1 / 3.f);

  bar.PlayIncrementAnimation(1);
  game.Run(0.9);
  EXPECT_THAT(MedalsOn(bar),
              ElementsAre("level_ui/medal", "level_ui/medal_key_plain", "level_ui/medal_last_plain"));
  game.Run(0.2);
  EXPECT_THAT(MedalsOn(bar),
              ElementsAre("level_ui/medal", "level_ui/medal_key", "level_ui/medal_last_plain"));
  EXPECT_FLOAT_EQ(fill.Filled(), 2 / 3.f);

  SetNotesABTestActive(true);
  bar.Init(3, 3, 2);
  bar.PlayIncrementAnimation(1);
  game.Run(1.1);
  EXPECT_THAT(MedalsOn(bar), ElementsAre("level_ui/medal", "level_ui/medal", "level_ui/medal_gift"));
  EXPECT_EQ(fill.Filled(), 1);
}

// Those who ask the library don't check its answer.
TEST_F(BadgeWidgets, EveryTypeOfLevelHasItsDress) {
  const auto library = GetAsset<MapLevelTypeLibrary>(game.app.content, "level_types");
  for (const MapLevelType type : GetPositiveValues<MapLevelType>()) {
    if (type == MapLevelType::Generic) continue;
    const MapLevelTypeVariation& dress = library->GetValue(type);
    EXPECT_TRUE(dress.header && dress.headerTextMaterial && dress.background) << NameOf(type);
    EXPECT_EQ(static_cast<bool>(dress.label), type != MapLevelType::Normal) << NameOf(type);
  }
}

}  // namespace Vexo::Pimlo
