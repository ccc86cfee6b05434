#pragma once

#include <array>

#include "engine/entities/vocabulary.h"

// These functions convert between the kinds of pieces, blasters and goals.
namespace Vexo::Dedoduva {

inline constexpr std::array faceColors{FaceColor::Mechanical, FaceColor::Mental,   FaceColor::Cunning,
                                       FaceColor::Clumsy,     FaceColor::Physical, FaceColor::Verbal,
                                       FaceColor::Turns};

// These return the goal that something counts for, or 0 when there is none.
GoalType ToGoalType(FaceColor color);
GoalType ToGoalType(BlasterType blaster);
GoalType ToGoalType(DonutFace donut);
// Returns the colour that a goal asks for, or `None` when it asks for something else.
FaceColor ToColor(GoalType goal);

CombinableBlasterType ToCombinableBlasterType(BlasterType blaster);
// Returns how a blaster fires on its own. That is `None` for plank stacks, which the usual rules do not fire.
CheckResult ToCheckResult(BlasterType blaster);
// Returns the combination that two blasters make when they are swapped with each other.
CheckResult GetMergeType(BlasterType a, BlasterType b);
// Tells whether that combination is fired by the partner, which stood still, and not by the blaster that the
// player has moved.
bool IsFiredByPartner(CheckResult result, BlasterType partner);

}  // namespace Vexo::Dedoduva
