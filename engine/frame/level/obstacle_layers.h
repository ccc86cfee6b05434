#pragma once

#include <array>

#include "engine/entities/contexts.h"
#include "engine/frame/level/level_config.h"

// The obstacles that lie over tokens. A token may have several layers. Only the top one has an effect: it has
// the token's hit points and decides what hurts the token, what it counts for and whether it can move.
namespace Vexo::Dedoduva {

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

// In the order of TokenParameterKind, which is also the order in which a level's layers are stacked.
extern const std::array<TokenParameterDefinition, TokenParameterKinds> tokenParameterDefinitions;

// None when the letter stands for nothing.
const TokenParameterDefinition* FindTokenParameterDefinition(char symbol);

// Puts a layer on top, without its effect: a new token gets all its layers first, and then the last is
// applied.
void AddTokenParameter(DedoduvaEntity* token, const TokenParameterDefinition& definition, int hp);
void ApplyTopLayer(DedoduvaEntity* token);
// Takes the top layer away together with its effect. The layer below isn't applied, nor is anybody woken.
void RemoveTopLayer(DedoduvaContext& context, DedoduvaEntity* token);

// Whether kites fall back on the token when nothing better is left.
bool HasFallbackLayer(const DedoduvaEntity* token);
// The layers of a token with the hit points that are left to them.
TokenParameterConfigs DescribeLayers(const DedoduvaEntity* token);

}  // namespace Vexo::Dedoduva
