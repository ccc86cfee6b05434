#pragma once

namespace Vexo::Pimlo::AnimationConstants {

// How a counter of the heads-up display trembles when there isn't enough of what it counts.
inline constexpr float HudJiggleDuration = 0.5f;
inline constexpr float HudJiggleIntensity = 10;
inline constexpr int HudJiggleSteps = 7;

}  // namespace Vexo::Pimlo::AnimationConstants
