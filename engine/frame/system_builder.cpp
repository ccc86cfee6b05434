#include "engine/frame/system_builder.h"

#include "engine/frame/systems.h"

namespace Vexo::Dedoduva {

namespace {

struct Row {
  const MakeSystem& make;
  bool needsBoard;
};

#define SYSTEM(Name) {Systems::make##Name, false},
#define SHOWN(Name) {Systems::make##Name, true},
const Row logicRows[] = {DEDODUVA_LOGIC_SYSTEMS(SYSTEM)};
const Row reactiveRenderRows[] = {DEDODUVA_REACTIVE_RENDER_SYSTEMS(SYSTEM, SHOWN)};
const Row renderRows[] = {DEDODUVA_RENDER_SYSTEMS(SYSTEM, SHOWN)};
const Row soundRows[] = {DEDODUVA_SOUND_SYSTEMS(SYSTEM)};
#undef SYSTEM
#undef SHOWN

void Fill(DedoduvaFeature& feature, std::span<const Row> rows, const EngineParts& parts) {
  for (const Row& row : rows)
    if (parts.board || !row.needsBoard) feature.Add(row.make(parts));
}

}  // namespace

void DedoduvaSystemBuilder::Build(const EngineParts& parts) {
  Fill(logic, logicRows, parts);
  for (const MakeSystem& make : parts.additionalSystems) logic.Add(make(parts));
  Fill(reactiveRendering, reactiveRenderRows, parts);
  Fill(rendering, renderRows, parts);
  Fill(sound, soundRows, parts);
}

}  // namespace Vexo::Dedoduva
