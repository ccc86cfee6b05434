#pragma once

#include <filesystem>
#include <string>

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

// The games that `faults` starts, each in a process of its own. They keep their data in `folder`, and write
// to the standard output what the player sees.

// What the player has seen to be theirs, one line of JSON each time.
struct Seen {
  int coins = 0, stars = 0, cards = 0;
  // What is under way may have happened, or not, when the process ends.
  int coinsUnderWay = 0;
  bool isWinUnderWay = false;

  void Fields(FieldVisitor& f) { f.Each(NAMED(coins, stars, cards, coinsUnderWay, isWinUnderWay)); }
};

// Makes a saved game on the map that has its first minutes behind it.
void Prepare(const std::filesystem::path& folder);
// Buys coins, wins a level and buys coins again.
void Play(const std::filesystem::path& folder);
// Starts the game and looks at what there is.
void Look(const std::filesystem::path& folder);

}  // namespace Vexo::Pimlo
