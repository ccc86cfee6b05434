#pragma once

#include <optional>
#include <vector>

#include "engine/entities/vocabulary.h"
#include "platform/record/forward.h"

namespace Vexo::Dedoduva {

// What the player did in one tick. Input providers deliver these events, and recordings store them.
struct DedoduvaInputEvent {
  InputEventType inputType = InputEventType::Selection;
  Cell position;                                 // the tapped cell, or where the swipe began
  Direction direction = Direction::None;         // of the swipe
  int value = 0;                                 // turns to add, or the chosen power-up
  std::optional<std::vector<int>> turnsBonuses;  // blasters that come with the turns

  bool operator==(const DedoduvaInputEvent&) const = default;
  void Fields(FieldVisitor& f);
};

inline const DedoduvaInputEvent noInput{.inputType = InputEventType::None};

}  // namespace Vexo::Dedoduva
