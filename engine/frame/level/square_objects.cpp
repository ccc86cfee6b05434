#include "engine/frame/level/square_objects.h"

namespace Vexo::Dedoduva {

static constexpr SquareObjectDefinition definitions[] = {
    {.kind = SquareObjectKind::Null, .name = "Null", .canBeSpecial = false},
    {.kind = SquareObjectKind::Wall, .name = "Wall", .canBeSpecial = false},
    {.kind = SquareObjectKind::Piece, .name = "Token", .maxValue = 6, .needsValue = true},
    {.kind = SquareObjectKind::GenericPiece,
     .name = "Generic Token",
     .maxValue = 6,
     .needsValue = true,
     .canBeSpecial = false},
    {.kind = SquareObjectKind::RandomPiece, .name = "Random Token", .canBeSpecial = false},
    {.kind = SquareObjectKind::Blaster, .name = "Blaster", .maxValue = 5, .needsValue = true},
    {.kind = SquareObjectKind::RandomBlaster, .name = "Random Blaster"},
    {.kind = SquareObjectKind::Jewel, .name = "Jewel", .maxValue = 1},
    {.kind = SquareObjectKind::Donut, .name = "Donut", .maxValue = 1},
    {.kind = SquareObjectKind::BoardStack, .name = "BoardStack", .canBePlaced = false},
};

const SquareObjectDefinition& DefinitionOf(SquareObjectKind kind) {
  return *FindSquareObjectDefinition(static_cast<char>(kind));
}

const SquareObjectDefinition* FindSquareObjectDefinition(char symbol) {
  for (const SquareObjectDefinition& definition : definitions)
    if (definition.Symbol() == symbol) return &definition;
  return nullptr;
}

}  // namespace Vexo::Dedoduva
