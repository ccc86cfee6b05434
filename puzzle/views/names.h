#pragma once

#include <cmath>
#include <numbers>

#include "engine/entities/vocabulary.h"
#include "platform/base/vector.h"
#include "platform/motion/forward.h"
#include "platform/scene/forward.h"
#include "platform/world/forward.h"

// This header brings in the names from the engine and the platform that all views of the board use.

namespace Vexo::Dedoduva {
class DedoduvaEntity;
class IDedoduvaSoundService;
class IDedoduvaUI;
}  // namespace Vexo::Dedoduva

namespace Vexo::Pimlo {

using Dedoduva::BlasterType;
using Dedoduva::CheckResult;
using Dedoduva::DedoduvaEntity;
using Dedoduva::Direction;
using Dedoduva::DonutFace;
using Dedoduva::FaceColor;
using Dedoduva::GoalType;
using Dedoduva::IDedoduvaSoundService;
using Dedoduva::IDedoduvaUI;
using Dedoduva::JewelFace;

inline constexpr Colour clear{1, 1, 1, 0};

// Returns the degrees by which a sprite that points east must be turned to point along `way`.
inline float AngleOf(Vec2 way) { return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>; }

}  // namespace Vexo::Pimlo
