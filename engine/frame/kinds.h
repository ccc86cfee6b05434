#pragma once

#include <array>

#include "engine/entities/vocabulary.h"

// How the kinds of pieces, blasters and goals belong together.
namespace Vexo::Dedoduva {

inline constexpr std::array faceColors{FaceColor::Mechanical, FaceColor::Mental,   FaceColor::Cunning,
                                       FaceColor::Clumsy,     FaceColor::Physical, FaceColor::Verbal,
                                       FaceColor::Turns};

// The goal that something counts for; 0 when there is none.
GoalType ToGoalType(FaceColor color);
GoalType ToGoalType(BlasterType blaster);
GoalType ToGoalType(DonutFace donut);
// The colour that a goal asks for; `None` when it asks for something else.
FaceColor ToColor(GoalType goal);

CombinableBlasterType ToCombinableBlasterType(BlasterType blaster);
// How a blaster fires on its own; `None` for plank stacks, which are not fired by the usual rules.
CheckResult ToCheckResult(BlasterType blaster);
// What two blasters become when they are swapped with each other.
CheckResult GetMergeType(BlasterType a, BlasterType b);

}  // namespace Vexo::Dedoduva
