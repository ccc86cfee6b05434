#include "engine/frame/token_helpers.h"

#include <gtest/gtest.h>

#include "tests/engine/frame/small_board.h"

namespace Vexo::Dedoduva {

TEST(Tokens, KnowTheirMatches) {
  const SmallBoard board({"00.11",  //
                          "00.22",  //
                          "111.3"});
  EXPECT_TRUE(TokenHasMatch(board.TokenAt(0, 0)));
  EXPECT_TRUE(TokenHasMatch(board.TokenAt(1, 2))) << "a block of four";
  EXPECT_FALSE(TokenHasMatch(board.TokenAt(3, 2))) << "two in a row";
  board.TokenAt(1, 0)->AddMatchBufferTimer(0.1f);
  EXPECT_EQ(GetHorizontalMatchingTokens(board.TokenAt(0, 0)), 2) << "those still waiting count";
  board.TokenAt(1, 0)->AddMotion();
  EXPECT_EQ(GetHorizontalMatchingTokens(board.TokenAt(0, 0)), 0);
}

TEST(Tokens, KnowWhetherASwapWouldSetThemOff) {
  const SmallBoard board({"0.2",  //
                          "100",  //
                          "3 1"});
  EXPECT_TRUE(TokenHasPotentialMatchInNeighbour(board.TokenAt(0, 2)));
  EXPECT_FALSE(TokenHasPotentialMatchInNeighbour(board.TokenAt(2, 2)));

  DedoduvaEntity* blaster = board.TokenAt(0, 0);
  blaster->RemoveFace();
  blaster->AddBlaster(BlasterType::Color);
  EXPECT_TRUE(TokenHasPotentialMatchInNeighbour(blaster));
  board.TokenAt(0, 1)->AddMotion();
  EXPECT_FALSE(TokenHasPotentialMatchInNeighbour(blaster)) << "its only neighbour is falling";
  blaster->ReplaceBlaster(BlasterType::Bomb);
  EXPECT_TRUE(TokenHasPotentialMatchInNeighbour(blaster)) << "a double tap is enough";
}

TEST(Tokens, TakeOneHitOfAKindThatHurtsThem) {
  SmallBoard board({"000"});
  DedoduvaEntity* token = board.TokenAt(0, 0);
  EXPECT_FALSE(TryApplyDamage(token, DamageType::Reveal, DestructionType::Default));
  EXPECT_TRUE(TryApplyDamage(token, DamageType::Match, DestructionType::Match));
  EXPECT_FALSE(TryApplyDamage(token, DamageType::Blaster, DestructionType::Bomb));
  EXPECT_EQ(token->Damage().destruction, DestructionType::Match);

  DedoduvaEntity* falling = board.TokenAt(1, 0);
  falling->AddMotion();
  ReceiveBlasterDamage(falling, DestructionType::Bomb, true);
  EXPECT_TRUE(falling->HasDamage() && falling->NeedsArrivalForResolve() && falling->IsBoardsSpreader());

  DedoduvaEntity* protectedToken = board.TokenAt(2, 0);
  protectedToken->AddSpawnProtectedBlaster(0.5f);
  ReceiveBlasterDamage(protectedToken, DestructionType::Bomb, false);
  EXPECT_FALSE(protectedToken->HasDamage());
  EXPECT_TRUE(board.At(2, 0)->NeedsBlasterMark()) << "the square shows the blast";
}

TEST(Tokens, AreHitAgainWhereAnotherWasHitJustBefore) {
  SmallBoard board({"0"});
  board.At(0, 0)->AddLineProtectionTimer(0.01f);
  ReceiveBlasterDamage(board.TokenAt(0, 0), DestructionType::Bomb, false);
  EXPECT_GT(board.At(0, 0)->LineProtectionTimer().secondsLeft, 0.04f);
}

TEST(Tokens, AttractKitesWhileTheirGoalIsOpen) {
  SmallBoard board({"1"});
  DedoduvaEntity* token = board.TokenAt(0, 0);
  token->AddGoalTarget(GoalType::Mental);
  DedoduvaEntity* mental = board.AddGoal(GoalType::Mental, 1);
  DedoduvaEntity* any = board.AddGoal(GoalType::AnyPiece, 2);
  board.AddGoal(GoalType::Verbal, 1);
  ApplySmartBlasterPreferredGoals(token, board.context, false);
  EXPECT_EQ(token->SmartBlasterPreferredTarget().goals, GoalType::Mental | GoalType::AnyPiece);
  EXPECT_TRUE(MatchesGoal(token, any));

  mental->ReplaceGoalProgress(1, 1);
  any->ReplaceGoalProgress(2, 2);
  ApplySmartBlasterPreferredGoals(token, board.context, false);
  EXPECT_FALSE(token->HasSmartBlasterPreferredTarget());

  token->ReplaceGoalTarget(GoalType::Mental | GoalType::Physical);
  EXPECT_FALSE(MatchesGoal(token, mental));
  EXPECT_TRUE(MatchesAnyGoal(token, mental));
  token->ReplaceGoalTarget(GoalType{});
  EXPECT_FALSE(MatchesGoal(token, any)) << "what counts for nothing is no goal";
}

}  // namespace Vexo::Dedoduva
