#pragma once

// The decisions of the level strip. A `place` on the strip counts buttons: at 0 the first one stands in the
// middle of the screen, and at 2.5 the middle lies between the third and the fourth.
namespace Vexo::Pimlo {

// Halves go to the even index.
int FindClosestButton(float place, int count);
// The next button that will pass the middle. A positive velocity moves the strip to the right, and so leads
// to earlier buttons.
int FindClosestButtonInDirection(float place, float velocity, int count);

// What decides whether the player may travel on.
struct RoadAhead {
  bool isLastLevelWon = false;
  bool isLatestLocation = false;  // Only there are keys asked for.
  int keys = 0, requiredKeys = 0;

  bool IsOpen() const { return isLastLevelWon && (!isLatestLocation || keys >= requiredKeys); }
};

}  // namespace Vexo::Pimlo
