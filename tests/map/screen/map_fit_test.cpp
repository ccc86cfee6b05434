// What the real tour shows on the map and its pages must fit the narrowest phone, notch included.

#include <gtest/gtest.h>

#include "map/screen/map_ui_scene_controller.h"
#include "map/strip/level_list_controller.h"
#include "platform/canvas/canvas.h"
#include "platform/canvas/controls.h"
#include "platform/canvas/layout.h"
#include "platform/canvas/text.h"
#include "shop/ads/ad_service.h"
#include "shop/ads/popup_sequential_ad_scene_controller.h"
#include "tests/support/shortcuts.h"

namespace Vexo::Pimlo {
namespace {

constexpr Rect safeArea{0, 80, 864, 1730};

class MapFit : public testing::Test {
 protected:
  MapFit() {
    Shortcuts::Progress(game, "002_vnq_velmora", 0);
    Shortcuts::OpenMap(game);
    game.Run(1);
  }

  // The first control of that name in the scene.
  void ExpectSafe(const std::string& scene, const std::string& name) {
    for (const Button* control : game.app.Find(scene)->AllBelow<Button>()) {
      if (control->Owner().Name() != name) continue;
      for (const Vec3& corner : control->Owner().Corners())
        EXPECT_TRUE(safeArea.Contains(corner.XY())) << scene << ", " << name << " reaches " << corner.y;
      return;
    }
    ADD_FAILURE() << scene << " has no " << name;
  }

  Game game{{.screen = {864, 1920}, .safeArea = safeArea}};
};

TEST_F(MapFit, ControlsAtTheEdgesStayInTheSafeArea) {
  const struct {
    std::string opener, scene;
    std::vector<std::string> controls;
  } pages[] = {{"CraftingButton", "PopupCrafting", {"CloseButton"}},
               {"MapOverviewButton", "PopupMapOverview", {"CloseButton"}},
               {"PursuitsButton", "PopupPursuits", {"CloseButton"}},
               {"SequentialAdButton", "PopupSequentialAd", {"Close", "AdButton"}},
               {"SettingsButton", "PopupSettings", {"Close", "Back"}},
               {"Tickets/ShopButton", "Shop", {"CloseButton", "MoreButton"}}};
  for (const auto& page : pages) {
    game.player.Tap(page.opener);
    game.Run(2);
    for (const std::string& control : page.controls) ExpectSafe(page.scene, control);
    game.player.PressBack();
    game.Run(1);
  }
}

TEST_F(MapFit, EverySpeechOfALevelFitsTheScreenInEveryLanguage) {
  const Object* found = game.app.Find("MapUi/SafeZone/LevelList/Buttons/Level16/SpeechBubble");
  ASSERT_TRUE(found && found->IsActive());
  const Object& bubble = *found;
  const Json table = Json::Parse(*game.app.content.Get<std::string>("en"), "en");
  LocalizationService& texts = *game.Get<LocalizationService>();
  int speeches = 0;
  for (const Language& language : LanguageConstants::supportedLanguages) {
    game.Await(texts.SelectLanguage(language, false));
    for (const auto& [key, english] : *table.AsObject()) {
      if (!std::isdigit(key.front()) || !std::isdigit(key.back())) continue;
      bubble.FindBelow<Text>()->SetText(texts.GetText(key));
      LayoutNow(bubble);
      EXPECT_LE(bubble.Size().x, 840) << language.locale << ", " << key;
      EXPECT_GT(bubble.Size().x, bubble.FindBelow<Text>()->Bounds().width) << language.locale << ", " << key;
      speeches++;
    }
  }
  EXPECT_GT(speeches, 100);
}

// Its panel grows with the text.
TEST_F(MapFit, TheHelpPageFitsTheScreenInEveryLanguage) {
  SupportDesk& desk = game.app.services.supportDesk;
  if (!desk.IsInstalled()) desk.Install("", "", "", {});
  const Object& page = Copy(*game.app.content.Get<Template>("screens/plain_page"));
  const Text& message = *page.Find("Panel/Message")->Get<Text>();
  for (const Language& language : LanguageConstants::supportedLanguages) {
    desk.SetLanguage(std::string(language.customerSupportLocale));
    desk.ShowQuestions({});
    page.Find("Panel/Title")->Get<Text>()->SetText(game.app.pages.back().title);
    page.Find("Panel/Message")->Get<Text>()->SetText(game.app.pages.back().text);
    LayoutNow(page);
    for (const Vec3& corner : page.Find("Panel")->Corners())
      EXPECT_TRUE(safeArea.Contains(corner.XY())) << language.locale << " reaches " << corner.y;
    EXPECT_LE(message.Bounds().height, message.Owner().Size().y) << language.locale;
    EXPECT_GT(message.Bounds().height, 900) << language.locale;
  }
}

TEST(MapFitAtEveryWidth, TheWaysToTheNeighbouringStopsAreNamedInEveryLanguage) {
  for (const float width : {864.f, 1080.f, 1440.f}) {
    Game game({.screen = {width, 1920}});
    Shortcuts::Progress(game, "002_vnq_velmora", 15);
    Shortcuts::OpenMap(game);
    LocalizationService& texts = *game.Get<LocalizationService>();
    MapUiSceneController& map = *game.Get<MapUiSceneController>();
    game.RunUntil([&] { return map.IsAtRest(); });
    LevelListController& list = map.LevelList();
    // No ticket lies over the words, and they do not leave the screen.
    const auto expectSeen = [&](const std::string& name, std::string_view key) {
      const Object& button = *game.app.Find("MapUi/SafeZone/LevelList/Buttons/" + name + "/Body/Button");
      Text& label = *button.FindBelow<Text>();
      label.SetText(texts.GetText(key));
      const Rect words = label.Bounds();
      EXPECT_LE(words.height, label.Owner().Size().y) << label.GetText();
      for (const Vec2 corner : {words.Min(), words.Min() + words.Size()}) {
        const Vec2 point = label.Owner().ToWorld(corner).XY();
        EXPECT_TRUE(Rect(0, 0, width, 1920).Contains(point) &&
                    Run::Current().Get<Canvases>().At(point) == &button)
            << label.GetText() << " at a width of " << width;
      }
    };
    for (const Language& language : LanguageConstants::supportedLanguages) {
      game.Await(texts.SelectLanguage(language, false));
      list.SetListFocus(0);
      game.app.Step();
      expectSeen("PreviousLocation", "MapUI_LevelList_PrevMapButton");
      list.SetListFocus(16);
      game.app.Step();
      expectSeen("NextLocation", "MapUI_LevelList_NextMapButton");
      if (width < 1080) continue;  // There the whole button leaves the screen.
      list.SetListFocus(2);
      game.app.Step();
      expectSeen("PreviousLocation", "MapUI_LevelList_PrevMapButton");
    }
  }
}

// The road is drawn by hand, so it must be drawn anew when the chain gets another length.
TEST_F(MapFit, TheRoadHasAPlaceForEveryAdvertisementOfTheChain) {
  const auto& road = *game.Load<PopupSequentialAdSceneController>()->sceneRoot;
  const int charges = game.Get<AdService>()->GetConfig(RewardedAdConstant::sequenceAdId).charges;
  EXPECT_EQ(std::ssize(road.positions), charges);
  EXPECT_EQ(std::ssize(road.sequenceEntries), charges - 1);
}

}  // namespace
}  // namespace Vexo::Pimlo
