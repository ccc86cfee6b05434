#include "puzzle/stage/stage_debug_tool.h"

#include <algorithm>

#include "platform/device/phone.h"
#include "state/maps/map_state_service.h"

namespace Vexo::Pimlo {

void StageDebugTool::Inject(Injector& i) { i(lifeCycleService, mapStateService, phone); }

void StageDebugTool::Init() {
  for (const BaseLevel* level : mapStateService->CurrentMapStateController().AllLevels())
    if (std::ranges::count(stages, level->StageId()) == 0) stages.push_back(level->StageId());
  if (!stages.empty()) lifeCycleService->Register(lifetime, *this);
}

void StageDebugTool::OnUpdate(float) {
  const bool goesBack = phone->keys.WentDown(Key::Left);
  if (!goesBack && !phone->keys.WentDown(Key::Right)) return;
  index = (index + (goesBack ? stages.size() - 1 : 1)) % stages.size();
  stageChosen.Raise(stages[index]);
}

}  // namespace Vexo::Pimlo
