#pragma once

#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// What level definitions may say of a kind of square object.
struct SquareObjectDefinition {
  SquareObjectKind kind;
  const char* name;
  int maxValue = -1;         // -1: it has no value
  bool needsValue = false;   // otherwise 0 is meant
  bool canBePlaced = true;   // on the board of a level
  bool canBeSpecial = true;  // among the special tokens of a spawner

  char Symbol() const { return static_cast<char>(kind); }
  bool HasValue() const { return maxValue >= 0; }
  bool Allows(int value) const { return !HasValue() || (value >= 0 && value <= maxValue); }
};

const SquareObjectDefinition& DefinitionOf(SquareObjectKind kind);
// None when the letter stands for nothing.
const SquareObjectDefinition* FindSquareObjectDefinition(char symbol);

}  // namespace Vexo::Dedoduva
