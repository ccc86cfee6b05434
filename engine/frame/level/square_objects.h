#pragma once

#include "engine/entities/contexts.h"
#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// What may be said of a kind of square object in a level definition.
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

// Makes the object, not yet placed anywhere; none for SquareObjectKind::Null. Random kinds take one draw. A
// board stack has its planks as an obstacle layer, which is applied together with others that the caller
// adds.
DedoduvaEntity* CreateSquareObject(DedoduvaContext& context, const SquareObjectConfig& config);

// What stands on a square now, as a level would say it.
SquareObjectConfig DescribeSquareObject(const DedoduvaEntity* square);

}  // namespace Vexo::Dedoduva
