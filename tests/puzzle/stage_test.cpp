#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "app/config/app_info.h"
#include "engine/frame/attempt.h"
#include "platform/content/packing.h"
#include "platform/scene/scenes.h"
#include "puzzle/stage/stage_actor.h"
#include "puzzle/stage/stage_trigger.h"
#include "puzzle/stage/stage_view.h"
#include "state/maps/map_state_service.h"
#include "tests/support/levels.h"

namespace Vexo::Pimlo {
namespace {

using Dedoduva::GeneralStageEvent;
using Dedoduva::LevelConfig;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST(StageTriggers, FireAtTheirThresholdsOnceOrAlways) {
  using enum TriggerOperator;
  using enum GeneralStageEvent;
  struct Case {
    EnumValue event;
    TriggerOperator comparison;
    int threshold;
    bool isPercentage, always;
    std::vector<int> values, firesAt;
  };
  const std::vector<Dedoduva::GoalConfig> goals{{GoalType::Mental, 30}, {GoalType::Jewel, 9}};
  for (const Case& c : std::vector<Case>{{Turn, LessOrEqual, 4, false, false, {5, 4, 3, 7, 4}, {4}},
                                         {Turn, Equal, 1, false, true, {2, 1, 0, 3, 1}, {1, 1}},
                                         {Turn, GreaterOrEqual, 100, true, true, {19, 20, 23}, {20, 23}},
                                         {AllGoal, LessOrEqual, 25, true, false, {10, 9, 8}, {9}},
                                         {GoalType::Jewel, LessOrEqual, 50, true, true, {5, 4}, {4}},
                                         {GoalComplete, Equal, 50, true, true, {2, 1}, {1}},
                                         {TurnsPlayed, Any, 50, true, false, {7, 8}, {7}}}) {
    StageActorTrigger trigger({.fireAlways = c.always,
                               .triggerEnum = c.event,
                               .thresholdOperator = c.comparison,
                               .thresholdValue = c.threshold,
                               .isPercentage = c.isPercentage},
                              20, goals);
    std::vector<int> fired;
    for (int value : c.values) {
      EXPECT_FALSE(trigger.DoesTrigger(FaceColor::Mechanical, value)) << "it is 0 like Turn, but no event";
      if (trigger.DoesTrigger(c.event, value)) fired.push_back(value);
    }
    EXPECT_EQ(fired, c.firesAt) << c.event.Name() << " " << NameOf(c.comparison);
  }
  for (EnumValue event : {EnumValue(TurnsPlayed), EnumValue(GoalType::Can)}) {
    const StageActorTriggerConfig config{
        .triggerEnum = event, .thresholdOperator = Equal, .isPercentage = true};
    EXPECT_THROW(StageActorTrigger(config, 20, goals), Error) << event.Name();
  }
}

class StageTest : public testing::Test {
 protected:
  CutsceneStageView& View() { return *Run::Current().Get<Scenes>().Find<CutsceneStageView>(); }
  Animator& Actor(const std::string& name) { return *View().FindActor(name)->Owner().Get<Animator>(); }
  void AwaitState(const std::string& actor, const std::string& state) {
    game.RunUntil([&] { return Actor(actor).State() == state; });
  }
  std::string Backdrop() { return View().Owner().FindBelow<Image>()->GetSprite().Address(); }
  void Tell(GeneralStageEvent event, int value) { Dedoduva::AddStageEvent(driver.Context(), event, value); }
  double SecondsOf(const Task<>& task) {
    const DateTime start = game.app.clock.UtcNow();
    game.Await(task);
    return (game.app.clock.UtcNow() - start).TotalSeconds();
  }
  std::vector<std::string> Warnings() { return game.app.log.Lines(LogKind::Warning); }

  Game game;
  LevelDriver driver{game};
};

// Clips name objects, faces, states, sounds and texts, and a wrong name is only noticed when it is played.
TEST_F(StageTest, EveryLocationsPlayRunsThroughInThreeVersionsAndThenLeavesTheMemory) {
  Content& content = game.app.content;
  const auto catalogs = ReadJson<CatalogPlan>(*content.BuiltInText("catalogs"));
  const auto texts = ReadJson<std::map<std::string, std::string>>(*content.BuiltInText("en"));
  std::set<std::string> unheard;
  for (const auto& [key, text] : texts)
    if (key.find("_Stage_") != std::string::npos) unheard.insert(key);
  const std::vector<std::string> earlierWarnings = Warnings();
  std::set<std::string> said;
  std::weak_ptr<const Sprite> lastSet;
  const auto watch = [&](double seconds) {
    for (double time = 0; time < seconds; time += 0.5) {
      game.app.Step(0.25);
      game.app.Step(0.25);
      for (const Text* speech : View().Owner().AllBelow<Text>()) said.insert(speech->GetText());
    }
  };
  const auto play = [&](const std::string& id, int seed) {
    SCOPED_TRACE(id);
    driver.SetStage(id);
    driver.Prepare(OneMoveLevel(100));
    driver.session->seed = seed;
    driver.Open();
    EXPECT_TRUE(lastSet.expired());
    lastSet = content.Get<Sprite>(Backdrop()).Pointer();
    EXPECT_EQ(Actor("House").State(), "Intro");
    EXPECT_LT(SecondsOf(View().PlayIntro()), 1.5);
    driver.AwaitFirstTick();

    using enum GeneralStageEvent;
    for (const auto& [event, value, state] :
         {std::tuple(AllGoal, 50, "Act1"), std::tuple(AllGoal, 10, "Act2"), std::tuple(Turn, 1, "Trouble")}) {
      Tell(event, value);
      Tell(GoalComplete, 2);
      AwaitState("Set", state);
      watch(5.5);
    }
    Tell(Turn, 20);
    watch(2);
    EXPECT_NEAR(SecondsOf(View().PlayOutro(false)), 1.5, 0.1);
    EXPECT_NEAR(SecondsOf(View().PlayOutro(true)), 2, 0.1);
  };

  for (const int seed : {6, 7, 8}) {
    int stages = 0;
    for (const auto& [location, addresses] : catalogs) {
      if (!content.Exists("Configs/Maps/" + location)) continue;
      const auto map = ReadJson<MapConfig>(*content.BuiltInText("Configs/Maps/" + location));
      const std::string id = map.levels.front().stageId;
      EXPECT_THAT(addresses, testing::IsSupersetOf({id, id + "_config"}));
      play(id, seed);
      stages++;
    }
    EXPECT_EQ(stages, 9);
    // All lines of an attempt have the same number, so that answers fit their questions.
    const std::string number = seed == 6 ? "" : seed == 7 ? "_2" : "_3";
    for (const auto& [cue, first] : texts) {
      if (cue.find("_Stage_") == std::string::npos || !texts.contains(cue + "_2")) continue;
      EXPECT_TRUE(said.erase(texts.at(cue + number))) << "nobody says " << cue << number;
      unheard.erase(cue + number);
    }
    EXPECT_THAT(said, ElementsAre("")) << "these are no texts of this version";
  }
  EXPECT_THAT(unheard, IsEmpty());
  EXPECT_EQ(Warnings(), earlierWarnings);

  driver.Puzzle().Dispose();
  game.app.Step();
  EXPECT_TRUE(lastSet.expired());
}

TEST_F(StageTest, ThePuppetsFollowTheBoardAlsoAfterALossThatWasBoughtOff) {
  LevelConfig level = OneMoveLevel(6);
  level.turns = 4;  // Three are held back for a rested player.
  driver.Own(CurrencyType::Coins, 1000);
  driver.Play(level);
  EXPECT_EQ(Actor("Set").State(), "Idle") << "the turns that it starts with are no news";
  driver.MakeTheMove();
  AwaitState("Set", "Trouble");

  game.RunUntil([&] { return driver.session->outcome.has_value(); });
  game.Run(1.3);
  EXPECT_EQ(Actor("Set").State(), "Lose");
  EXPECT_FALSE(game.player.Sees("BuyTurnsButton"));
  game.player.Tap("BuyTurnsButton");
  AwaitState("Set", "Idle");
  Tell(GeneralStageEvent::AllGoal, 1);
  AwaitState("Set", "Act2");
}

TEST_F(StageTest, ASkippedWinTakesItsBow) {
  LevelConfig level = OneMoveLevel();
  for (int x = 0; x < 8; x++) level.board[{x, x < 4 ? 6 : 7}] = {Dedoduva::SquareObjectKind::Blaster, 4};
  driver.Play(level);
  driver.MakeTheMove();
  game.RunUntil([&] { return game.app.Get<Text>("DedoduvaUI/Solved/SkipText").IsEnabled(); });
  driver.TapSquare({3, 3});
  game.Run(1.5);
  ASSERT_EQ(driver.session->outcome.value().type, Dedoduva::OutcomeType::WinWithSkipping);
  EXPECT_EQ(Actor("Goose").State(), "Bow");
  EXPECT_FALSE(game.player.Sees("PopupWinDedoduva")) << "it waits for the outro";
}

TEST_F(StageTest, NoReactionCutsAnOutroShortAndNoActorHoldsUpTheLevel) {
  game.app.content.Put("chart", ReadJson<AnimatorStates>(R"({
      "states": [{"name": "Start"}, {"name": "A"}, {"name": "B"}, {"name": "C"}, {"name": "End"}],
      "rules": [{"trigger": "t_c", "to": "C"}, {"trigger": "t_a", "to": "A"}, {"trigger": "t_b", "to": "B"},
                {"trigger": "outro_win", "to": "End"}, {"from": "Start", "trigger": "outro_lose", "to": "End"}]})"));
  const auto document = game.app.PutScene("actor", R"({"name": "Actor", "components": [
      {"is": "Animator", "states": "chart"}, {"is": "StageActorView"}]})");
  Object& object = Copy(*document);
  StageActorView& actor = *object.Get<StageActorView>();
  const Animator& animator = *object.Get<Animator>();
  EXPECT_TRUE(actor.PlayIntro().IsOver());

  actor.PlayProgress(5);
  game.Run(0.2);
  EXPECT_EQ(animator.State(), "Start");
  game.Run(0.1);
  EXPECT_EQ(animator.State(), "C");

  actor.PlayProgress(-1);
  game.Await(actor.PlayOutro(true));
  game.Run(1);
  EXPECT_EQ(animator.State(), "End");

  game.Await(actor.PlayOutro(false));
  EXPECT_THAT(Warnings().back(), HasSubstr("never began its \"outro_lose\""));
}

TEST_F(StageTest, AMissingStageIsReplacedAndABrokenOneStopsTheStart) {
  driver.SetStage("stage_nowhere");
  driver.Play(OneMoveLevel());
  EXPECT_THAT(Warnings(), testing::Contains("Couldn't locate stage with address 'stage_nowhere'!"));
  EXPECT_EQ(Backdrop(), "stage/backdrop");
  EXPECT_EQ(View().textsToLocalize.at(0)->GetText(), "It was a dark and papery night.");

  const auto start = [&](const std::string& config) -> std::string {
    game.app.content.Put<std::string>("stage_nowhere_config", config);
    driver.Prepare(OneMoveLevel());
    try {
      game.Await(driver.Puzzle().Init(driver.session));
    } catch (const Error& error) {
      return error.what();
    }
    return "";
  };
  EXPECT_EQ(start(R"({"Type": "Cutscene"})"), "There is no asset name in the configuration!");
  EXPECT_THAT(start(R"({"Type": "Clue", "Asset": "stage_ostrel"})"), HasSubstr("Clue"));
  EXPECT_THAT(start(R"({"Type": "Opera", "Asset": "stage_ostrel"})"), HasSubstr("Opera"));
  EXPECT_THAT(start(R"({"Type": 1, "Asset": "stage_ostrel", "ActorTriggers": [{"ActorName": "Romeo",
                        "TriggerEnum": {"Type": "StageCall", "Value": "Direct"}}]})"),
              IsEmpty());
  EXPECT_THAT(Warnings().back(), HasSubstr("no actor \"Romeo\""));
  EXPECT_THAT(start(R"({"Asset": "stage_ostrel"})"), IsEmpty());
  game.Run(0.1);
  EXPECT_EQ(Backdrop(), "sets/ostrel/backdrop");
  EXPECT_EQ(Actor("House").State(), "Open") << "a stage without a type is only scenery";
}

TEST_F(StageTest, FillsItsBandOfTheScreen) {
  driver.Play(OneMoveLevel());
  View().scaler->SetViewPortRect([] { return Rect{0, 0.6f, 1, 0.3f}; });
  game.app.Step();
  const Camera& camera = *driver.Puzzle().sceneRoot->camera;
  const std::array<Vec3, 4> corners = View().Owner().Find("Frame")->Corners();
  const Vec3 lowerLeft = camera.WorldToScreen(corners[0]), upperRight = camera.WorldToScreen(corners[2]);
  EXPECT_NEAR(lowerLeft.x, 0, 0.1);
  EXPECT_NEAR(upperRight.x, 1080, 0.1);
  EXPECT_NEAR(upperRight.y, 0.9 * 1920, 0.1);
  EXPECT_NEAR(upperRight.y - lowerLeft.y, 1.2 * 550, 0.1);
}

TEST_F(StageTest, ADeveloperLeafsThroughTheLocationsStages) {
  game.Get<AppInfo>()->SetDebugMode(true);
  driver.SetStage("stage_ostrel");
  Writable(game.Get<MapStateService>()->CurrentMapLevels().back()->config).stageId = "";
  driver.Play(OneMoveLevel());
  std::vector<std::string> seen;
  for (Key key : {Key::Left, Key::Right, Key::Right}) {
    game.app.device.phone.keys.Press(key);
    game.Run(0.1);
    seen.push_back(Backdrop());
  }
  // The list begins with the challenges, which have kept their stage.
  EXPECT_THAT(seen, ElementsAre("stage/backdrop", "sets/zandrel/backdrop", "sets/ostrel/backdrop"));
  driver.MakeTheMove();
  game.RunUntil([&] { return driver.FirstLevel().IsWon(); }, 20);
}

}  // namespace
}  // namespace Vexo::Pimlo
