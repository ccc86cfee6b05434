#include "engine/frame/color_mapping.h"

#include "engine/frame/kinds.h"
#include "engine/frame/lists.h"

namespace Vexo::Dedoduva {

std::vector<FaceColor> MapColors(const std::vector<FaceColor>& genericColors, int seed) {
  std::vector<FaceColor> faces = genericColors;
  // This generator is a separate one, so the rules' own draws stay the same.
  SeededRandom random(seed);
  Shuffle(faces, random);

  std::vector<FaceColor> mapping;
  for (FaceColor color : faceColors) {
    if (Includes(genericColors, color)) {
      mapping.push_back(faces.back());
      faces.pop_back();
    } else {
      mapping.push_back(color);
    }
  }
  return mapping;
}

std::vector<GoalConfig> MapGoals(const LevelConfig& level, const std::vector<FaceColor>& colorMapping) {
  std::vector<GoalConfig> goals = level.goals;
  for (GoalConfig& goal : goals) {
    const FaceColor color = ToColor(goal.type);
    if (color != FaceColor::None && Includes(level.genericColors, color))
      goal.type = ToGoalType(colorMapping[static_cast<std::size_t>(color)]);
  }
  return goals;
}

}  // namespace Vexo::Dedoduva
