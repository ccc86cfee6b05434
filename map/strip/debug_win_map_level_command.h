#pragma once

#include "app/core/command.h"
#include "state/commands/cheats.h"
#include "state/seams/navigator.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

// DebugWinMapLevelCommand wins all levels of the current location before the given one, and reloads the map.
class DebugWinMapLevelCommand final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(container, navigator); }
  DebugWinMapLevelCommand& Init(int levelNumber) {
    localLevelNumber = levelNumber;
    return *this;
  }

 private:
  Task<> ExecuteInternal() override {
    container->Create<ProgressCheats>()->DebugSetCurrentLevel(localLevelNumber);
    return navigator->LoadMap(TransitionScreenType::IrisFade);
  }

  Container* container = nullptr;
  INavigator* navigator = nullptr;
  int localLevelNumber = 0;
};

}  // namespace Vexo::Pimlo
