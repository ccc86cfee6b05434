/*
 * Checks that a theme's dates count by day and month in the player's local time, and that winter
 * dresses pages and the shop. The first test gives UIThemeService fixed ranges through the
 * container. The second starts a whole Game on a winter and a summer day and looks at copies of
 * its templates.
 */
#include <gtest/gtest.h>

#include "app/config/config_service.h"
#include "app/config/ui_theme_service.h"
#include "app/core/time_service.h"
#include "platform/canvas/image.h"
#include "tests/support/game.h"
#include "ui/widgets/ui_themes.h"

namespace Vexo::Pimlo {

// The ranges lie in 2020 while the test runs in 2026, so a theme is found just when the year is
// ignored.
struct SeasonalConfigService final : ResourcesConfigService {
  SeasonalConfigService() {
    GameConfig config;
    config.themes = {{"winter", *DateTime::Parse("2020-12-01"), *DateTime::Parse("2020-12-31")},
                     {"holidays", *DateTime::Parse("2020-12-24"), *DateTime::Parse("2020-12-26")}};
    loadedSet = ConfigSet(1, {}, std::move(config), {}, {});
  }
};

TEST(UITheme, ComesBackEveryYear) {
  // Berlin is an hour ahead of UTC in winter: 22:59Z on 30 November is 23:59 there, and 23:01Z is
  // already 1 December. The last day counts in full, up to 23:59 local time. Both ranges cover 24
  // December, and winter, the one listed first, is expected.
  for (const auto& [now, theme] :
       {std::pair("2026-11-30T22:59:00Z", ""), std::pair("2026-11-30T23:01:00Z", "winter"),
        std::pair("2026-12-24T12:00:00Z", "winter"), std::pair("2026-12-31T22:59:00Z", "winter"),
        std::pair("2026-12-31T23:01:00Z", "")}) {
    Headless app({.zone = "Europe/Berlin", .start = *DateTime::Parse(now)});
    Container& container = Run::Current().Get<Container>();
    container.Bind<TimeService>();
    container.Bind<IConfigService>().To<SeasonalConfigService>();
    const auto service = container.Create<UIThemeService>();
    service->Init();
    EXPECT_EQ(service->Current(), theme) << now;
  }
}

TEST(UITheme, DressesPagesAndTheShopInWinterOnly) {
  for (const auto& [day, isWinter] :
       {std::pair("2026-12-20T12:00:00Z", true), std::pair("2026-07-01T12:00:00Z", false)}) {
    Game game({.start = *DateTime::Parse(day)});
    const Object& cloth = Copy(*game.app.content.Get<Template>("widgets/page_cloth"));
    const Object& decoration = Copy(*game.app.content.Get<Template>("widgets/shop_decoration"));
    EXPECT_EQ(cloth.Get<Image>()->GetSprite().Name().ends_with("winter"), isWinter);
    EXPECT_EQ(decoration.ChildCount(), isWinter ? 1 : 0);
    EXPECT_TRUE(game.app.content.Get<UIAssets>("ui_assets")->lockedSprite);
  }
}

}  // namespace Vexo::Pimlo
