/*
 * Gives tests a context with a grid, tokens and goals, but no Engine, level or frames. The
 * constructor first makes the squares and then links them to their neighbours, after which a test
 * adds whatever else its rule reads.
 */
#pragma once

#include <string_view>
#include <vector>

#include "engine/frame/factory.h"

namespace Vexo::Dedoduva {

// A board for rules that look around, from rows of text with the top row first: a digit is a piece of that
// colour, "." an empty square and " " a hole.
struct SmallBoard {
  Contexts contexts;
  // Refers into contexts, which therefore has to be declared first.
  DedoduvaContext& context = contexts.dedoduva;

  explicit SmallBoard(const std::vector<std::string_view>& rows) {
    context.SetTick();
    context.SetAllGoals();
    Core::Grid& grid = context.SetGrid()->Grid();
    const int height = static_cast<int>(rows.size());
    // Rows are given from the top while y counts from the bottom: with {"12", "3"}, y = 0 reads
    // "3" and y = 1 reads "12".
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < static_cast<int>(rows[height - 1 - y].size()); ++x)
        if (const char cell = rows[height - 1 - y][x]; cell != ' ') grid.squares[x][y] = Fill(x, y, cell);
    // A second pass, because a square can only be linked once its neighbours exist. Holes and
    // edges give null links.
    for (int x = 0; x < 8; ++x)
      for (int y = 0; y < 8; ++y)
        if (DedoduvaEntity* square = At(x, y))
          square->AddNeighbourhood(At(x, y + 1), At(x - 1, y), At(x, y - 1), At(x + 1, y));
  }

  DedoduvaEntity* At(int x, int y) const {
    return x < 0 || y < 0 || x > 7 || y > 7 ? nullptr : context.Grid().squares[x][y];
  }
  // The square must exist and hold a token; unlike At, this does not test for holes.
  DedoduvaEntity* TokenAt(int x, int y) const { return At(x, y)->Content().sqob; }

  DedoduvaEntity* AddGoal(GoalType type, int amount) {
    DedoduvaEntity* goal = context.CreateEntity();
    goal->AddGoalDefinition(type);
    goal->AddGoalProgress(0, amount);
    context.AllGoals().goals.push_back(goal);
    return goal;
  }

 private:
  DedoduvaEntity* Fill(int x, int y, char cell) {
    DedoduvaEntity* square = CreateSquare(context, x, y);
    if (cell == '.') return square;
    DedoduvaEntity* token = CreateBaseToken(context);
    token->AddFace(static_cast<FaceColor>(cell - '0'));
    token->AddPosition(square->Position());
    // Token and square point at each other, so both links are set together.
    token->AddLocation(square);
    square->AddContent(token);
    return square;
  }
};

}  // namespace Vexo::Dedoduva
