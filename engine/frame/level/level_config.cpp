#include "engine/frame/level/level_config.h"

#include "engine/frame/level/cell_strings.h"
#include "platform/record/fields.h"

namespace Vexo::Dedoduva {

void StarsConfig::Fields(FieldVisitor& f) {
  f("BlasterAmount", blasterAmount);
  f("Turns", turns);
}

void GoalConfig::Fields(FieldVisitor& f) {
  f("Type", type);
  f("Amount", amount);
}

void TokenTypeConfig::Fields(FieldVisitor& f) {
  f("Type", type, Declared(SquareObjectType::TokenSpecific));
  f("SubType", subType);
  f("Amount", amount);
}

void ParameterWeightConfig::Fields(FieldVisitor& f) {
  f("ObstacleSymbol", obstacleSymbol);
  f("HP", hp);
  f("Probability", probability);
}

void TokenWeightConfig::Fields(FieldVisitor& f) {
  f("Symbol", symbol);
  f("Index", index);
}

void SpecialTokenWeightConfig::Fields(FieldVisitor& f) {
  f("First", first);
  f("Second", second);
  f("Probability", probability);
  f("Balance", balance, Declared(0.5f));
}

void DonutWeightConfig::Fields(FieldVisitor& f) {
  f("DonutFace", donutFace);
  f("FillUpValue", fillUpValue);
}

void DonutWeightsConfig::Fields(FieldVisitor& f) { f("DonutConfigs", donutConfigs); }

void Weights::Fields(FieldVisitor& f) {
  f("RefillAmount", refillAmount);
  f("Pool", pool);
  f("ParameterWeight", parameterWeight);
  f("SpecialTokenWeight", specialTokenWeight);
  f("DonutsWeigh", donutsWeigh);
}

void LevelConfig::Fields(FieldVisitor& f) {
  f("Turns", turns);
  f("StarsConfig", starsConfig);
  f("GenericColors", genericColors);
  f("Goals", goals);
  f("Weights", weights);

  if (f.Fills() && !f.Present({.name = "Board"}, false)) f.Fail("missing");
  f("Board", board, TextForm(&WriteBoard, &ReadBoard));
  if (f.Fills()) {  // the other layers may be absent
    squares = CellLayer<SquareConfig>(board.Height());
    tokenParams = CellLayer<TokenParameterConfigs>(board.Height());
  }
  f("Squares", squares, TextForm(&WriteSquares, &ReadSquares));
  f("TokenParams", tokenParams, TextForm(&WriteTokenParams, &ReadTokenParams));
}

}  // namespace Vexo::Dedoduva
