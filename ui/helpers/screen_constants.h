#pragma once

namespace Vexo::Pimlo::ScreenConstants {

// Screens are designed for a canvas of this size. A real canvas has the same height, but may be narrower or
// wider.
inline constexpr float ReferenceWidth = 1080;
inline constexpr float ReferenceMinWidth = 886;
inline constexpr float ReferenceHeight = 1920;
inline constexpr float ReferenceAspect = 0.5625f;
inline constexpr float ReferenceMaxAspect = 0.75f;
// These describe the board's camera: half of the height that it shows, and the world units per canvas unit.
inline constexpr float ReferenceOrthographicSize = 8;
inline constexpr float ReferenceScale = 0.008333334f;

// Returns the current width of the screen in units of the canvas.
float CanvasWidth();
inline constexpr float CanvasHeight = ReferenceHeight;

}  // namespace Vexo::Pimlo::ScreenConstants
