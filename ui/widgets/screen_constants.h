#pragma once

namespace Vexo::Pimlo::ScreenConstants {

// Screens are laid out on a canvas of this size; a real one is always as high, and narrower or wider.
inline constexpr float ReferenceWidth = 1080;
inline constexpr float ReferenceMinWidth = 886;
inline constexpr float ReferenceHeight = 1920;
inline constexpr float ReferenceAspect = 0.5625f;
inline constexpr float ReferenceMaxAspect = 0.75f;
// Of the board's camera: half the height that it shows, and world units for one of the canvas.
inline constexpr float ReferenceOrthographicSize = 8;
inline constexpr float ReferenceScale = 0.008333334f;

// Of the screen as it is now, in units of the canvas.
float CanvasWidth();
inline constexpr float CanvasHeight = ReferenceHeight;

}  // namespace Vexo::Pimlo::ScreenConstants
