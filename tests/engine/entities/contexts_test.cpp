/*
 * Checks the layer of named accessors over the component contexts: the numbering of components,
 * reading and writing on an entity, and the context's shortcuts for unique components. It also
 * checks that input events survive a round trip through compact JSON.
 */
#include "engine/entities/contexts.h"

#include <gtest/gtest.h>

#include "platform/base/error.h"
#include "platform/record/record.h"

namespace Vexo::Dedoduva {
namespace {

TEST(Contexts, NumberTheirComponentsAsFixed) {
  const Contexts contexts;
  EXPECT_EQ(contexts.dedoduva.TotalComponents(), 184);
  EXPECT_EQ(contexts.input.TotalComponents(), 6);
  // Samples from across the range, up to the last number, 183. A component put in or taken out
  // before one of them would shift it.
  const struct {
    int index;
    int expected;
    const char* name;
  } some[] = {{DedoduvaMatcher::FX, 36, "FX"},
              {DedoduvaMatcher::MatchTargetedByColorBomb, 66, "MatchTargetedByColorBomb"},
              {DedoduvaMatcher::StageEvents, 120, "StageEvents"},
              {DedoduvaMatcher::TokenNotBusyIndicator, 174, "TokenNotBusyIndicator"},
              {DedoduvaMatcher::Tick, 183, "Tick"}};
  for (const auto& [index, expected, name] : some) {
    EXPECT_EQ(index, expected);
    EXPECT_STREQ(contexts.dedoduva.Kind(index).name, name);
  }
}

TEST(DedoduvaEntity, ReadsAndWritesByName) {
  Contexts contexts;
  DedoduvaEntity* token = contexts.dedoduva.CreateEntity();
  token->AddFace(FaceColor::Verbal);
  token->AddSwap({.otherToken = token, .isForced = true});
  EXPECT_EQ(token->Face().color, FaceColor::Verbal);
  EXPECT_TRUE(token->Swap().isForced && token->HasSwap());
  token->SetNoShockDamage(true);
  EXPECT_TRUE(token->DoesNoShockDamage());
  // Cells are found by rounding down: 2.999 stays in 2, and -0.5 belongs to -1, where cutting off
  // the fraction would give 0.
  token->ReplacePosition(2.999f, -0.5f);
  EXPECT_EQ(token->Position().VectorInt(), (Cell{2, -1}));
  // A value may be replaced by what is read from it.
  token->AddParameters().layers.push_back({.hp = 3});
  // Both arguments are read from the component that is being replaced, and the layer with hp 3
  // must come through.
  token->ReplaceParameters(token->Parameters().flags, token->Parameters().layers);
  EXPECT_EQ(token->Parameters().layers.at(0).hp, 3);
}

TEST(DedoduvaContext, AnswersForTheHolderOfAUniqueComponent) {
  Contexts contexts;
  DedoduvaContext& context = contexts.dedoduva;
  EXPECT_FALSE(context.HasAllGoals());
  // Removing what nobody holds is allowed and does nothing.
  context.RemoveAllGoals();
  DedoduvaEntity* holder = context.SetAllGoals();
  // A holder exists already, so the value changes and the entity stays the same.
  context.ReplaceAllGoals(std::vector{holder});
  EXPECT_EQ(context.AllGoalsEntity(), holder);
  EXPECT_EQ(context.AllGoals().goals.size(), 1u);
  // Caught by hand because the whole text of the error is compared. FAIL returns from the test and
  // throws nothing, so the handler doesn't see it.
  try {
    context.SetAllGoals();
    FAIL() << "a second holder";
  } catch (const Error& error) {
    EXPECT_STREQ(
        error.what(),
        "Could not set AllGoals!\nDedoduva already has an entity with Vexo.Dedoduva.Core.AllGoals!\nYou "
        "should check if the context already has a allGoalsEntity before setting it or use "
        "context.ReplaceAllGoals().");
  }
  // The refused call must not leave a new entity behind.
  EXPECT_EQ(context.Count(), 1);

  context.SetBoardDirty(true);
  context.SetBoardDirty(true);
  // One entity holds the goals and one the flag; setting the flag twice adds no third. Clearing
  // the flag or removing the goals destroys the holder too, which brings the count down to 0.
  EXPECT_EQ(context.Count(), 2);
  context.SetBoardDirty(false);
  EXPECT_FALSE(context.IsBoardDirty());
  context.RemoveAllGoals();
  EXPECT_EQ(context.Count(), 0);
}

TEST(InputEvent, LeavesOutWhatIsUsual) {
  const struct {
    DedoduvaInputEvent event;
    const char* text;
  } events[] = {
      {{}, "{}"},
      {{.inputType = InputEventType::Swap, .position = {2, 5}, .direction = Direction::E},
       R"({"i":"Swap","p":{"x":2,"y":5},"d":"E"})"},
      {{.inputType = InputEventType::AddTurns, .value = 5, .turnsBonuses = std::vector{3, 1}},
       R"({"i":"AddTurns","v":5,"b":[3,1]})"},
      {{.inputType = InputEventType::AddTurns, .turnsBonuses = std::vector<int>{}},
       R"({"i":"AddTurns","b":[]})"},
  };
  // A field with its default value is not written, yet an empty list of bonuses is, because it
  // differs from having none. Reading the text back must give an equal event.
  for (const auto& [event, text] : events) {
    EXPECT_EQ(WriteJson(event), text);
    EXPECT_EQ(ReadJson<DedoduvaInputEvent>(text), event);
  }
}

}  // namespace
}  // namespace Vexo::Dedoduva
