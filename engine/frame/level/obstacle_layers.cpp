#include "engine/frame/level/obstacle_layers.h"

namespace Vexo::Dedoduva {

static constexpr DamageType byMatchBeside = DamageType::AdjacentMatch | DamageType::Blaster;
static constexpr DamageType byOwnMatch = DamageType::Match | DamageType::Blaster;

constexpr std::array<TokenParameterDefinition, 5> tokenParameterDefinitions{{
    {TokenParameterKind::PlankStack, 'P', "PlankStack", 4, 5, byMatchBeside, GoalType::BoardSpread, false,
     false},
    {TokenParameterKind::Oil, 'O', "Oil", 3, 5, byMatchBeside | DamageType::Shock, GoalType::OilObstacle,
     true, true},
    {TokenParameterKind::Ice, 'I', "Ice", 0, 5, byOwnMatch, GoalType::IceObstacle, false, false},
    {TokenParameterKind::Box, 'B', "Box", 2, 5, byMatchBeside, GoalType::BoxObstacle, true, true},
    {TokenParameterKind::Chain, 'C', "Chain", 1, 3, byOwnMatch, GoalType::RopeObstacle, true, false},
}};

const TokenParameterDefinition* FindTokenParameterDefinition(char symbol) {
  for (const TokenParameterDefinition& definition : tokenParameterDefinitions)
    if (definition.symbol == symbol) return &definition;
  return nullptr;
}

}  // namespace Vexo::Dedoduva
