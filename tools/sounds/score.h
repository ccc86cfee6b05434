#pragma once

#include <string>
#include <string_view>
#include <vector>

// What the descriptions in content/sounds say, with all times in seconds. docs/sounds.md explains how to
// write them.

struct Note {
  double at, length;
  double hz, toHz;  // the pitch glides from one to the other
};

struct Layer {
  std::string instrument;
  double loudness = 1;
  double side = 0;  // from -1, left, to 1, right
  std::vector<Note> notes;
};

struct Sound {
  std::string name;
  bool loop = false;
  double length = 0;     // of a loop; other sounds end when they have died away
  double level = 0;      // decibels above what is usual
  double variation = 0;  // how far the pitch may differ from one time to the next, as a share
  double fadeIn = 0, fadeOut = 0;
  double spacing = 0;  // the shortest time between two plays
  double cascadeStep = 0,
         cascadeMost = 0;  // how much higher the pitch gets when it is played in a row, as shares
  std::vector<Layer> layers;
};

// Throws an error that names `source`, the line and the reason.
std::vector<Sound> ReadSounds(std::string_view text, const std::string& source);
