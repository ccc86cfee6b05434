/*
 * Creates one square and one token and adds components step by step, to see which of the
 * conditions that the factory put on them turn true or false. GetValueWithout asks the same
 * question with the named component left out, which shows that this one alone stood in the way.
 */
#include "engine/frame/factory.h"

#include <gtest/gtest.h>

namespace Vexo::Dedoduva {

TEST(Factory, GivesSquaresAndTokensTheirIndicators) {
  Contexts contexts;
  DedoduvaEntity* square = CreateSquare(contexts.dedoduva, 3, 4);
  EXPECT_EQ(square->Position().VectorInt(), (Cell{3, 4}));
  EXPECT_TRUE(square->IsFree().Value());
  EXPECT_FALSE(square->SquareNotBusyIndicator().Value()) << "nothing stands on it";
  EXPECT_TRUE(square->SquareNotBusyIndicator().GetValueWithout({DedoduvaMatcher::Content}));

  DedoduvaEntity* token = CreateBaseToken(contexts.dedoduva);
  square->AddContent(token);
  EXPECT_FALSE(square->IsFree().Value());
  EXPECT_TRUE(square->SquareNotBusyIndicator().Value());
  // A running timer makes the square busy although it has content.
  square->AddMainTimer(1.f);
  EXPECT_FALSE(square->SquareNotBusyIndicator().Value());

  EXPECT_FALSE(token->MatchableIndicator().Value()) << "it has no colour yet";
  token->AddFace(FaceColor::Mental);
  EXPECT_TRUE(token->MatchableIndicator().Value());
  token->AddArrivalMatchDelay(0.1f);
  EXPECT_FALSE(token->TokenNotBusyIndicator().Value());
  EXPECT_TRUE(token->TokenNotBusyIndicator().GetValueWithout({DedoduvaMatcher::ArrivalMatchDelay}));
  token->SetIgnoreGravity(true);
  EXPECT_FALSE(token->TokenAdditionalFallableRequirements().Value());
}

}  // namespace Vexo::Dedoduva
