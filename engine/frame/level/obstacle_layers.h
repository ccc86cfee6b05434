#pragma once

#include <array>

#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// A kind of obstacle that lies over a token, and what becomes of the token while it is the top one.
struct TokenParameterDefinition {
  TokenParameterKind kind;
  char symbol;  // in level definitions
  const char* name;
  int assetIndex;  // of its pictures and particles
  int maxHp;       // the most that can be shown
  DamageType vulnerabilities;
  GoalType goal;
  bool stopsFall;
  bool hidesToken;  // which then takes no part in matches

  int Index() const { return static_cast<int>(kind); }
};

// In the order of TokenParameterKind, which is also the order in which layers are stacked.
extern const std::array<TokenParameterDefinition, 5> tokenParameterDefinitions;

// None when the letter stands for nothing.
const TokenParameterDefinition* FindTokenParameterDefinition(char symbol);

}  // namespace Vexo::Dedoduva
