#pragma once

// These functions are the rules of the level strip. A `place` on the strip counts buttons: at 0 the first one
// stands in the middle of the screen, and at 2.5 the middle lies between the third and the fourth.
namespace Vexo::Pimlo {

// Returns the index of the nearest button. Exactly between two, it is the even one.
int FindClosestLevelButtonIndex(float place, int count);
// Returns the next button that will pass the middle. A positive velocity moves the strip to the right, and so
// leads to earlier buttons.
int FindClosestLevelButtonInDirection(float place, float velocity, int count);

// These facts decide whether the player may travel to the next location.
struct RoadAhead {
  bool isLastLevelWon = false;
  bool isLatestLocation = false;  // Keys are required only to leave the latest location.
  int keys = 0, requiredKeys = 0;

  bool IsOpen() const { return isLastLevelWon && (!isLatestLocation || keys >= requiredKeys); }
};

}  // namespace Vexo::Pimlo
