#pragma once

namespace Vexo::Pimlo::AnimationConstants {

// These say how a counter of the HUD shakes when the player does not have enough of what it counts.
inline constexpr float HudJiggleDuration = 0.5f;
inline constexpr float HudJiggleIntensity = 10;
inline constexpr int HudJiggleSteps = 7;

}  // namespace Vexo::Pimlo::AnimationConstants
