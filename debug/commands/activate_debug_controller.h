#pragma once

#include "app/life/life_cycle_service.h"
#include "platform/canvas/forward.h"

namespace Vexo::Pimlo {

class AppInfo;
class SceneControllerService;

// The hidden gesture: three fingers, or the key D, switch debug mode on or off. It then offers a restart,
// because services and open screens have read the mode already.
class ActivateDebugController final : public IUpdateHandler {
 public:
  void Inject(Injector& i) {
    i(container, lifeCycleService, sceneControllerService, appInfo, phone, touches);
  }
  // The gesture is for the editor, and for staging builds that don't block it.
  bool IsAllowed() const;
  void Init();

 private:
  void OnUpdate(float) override;
  Task<> AskForReload();

  Container* container = nullptr;
  LifeCycleService* lifeCycleService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  AppInfo* appInfo = nullptr;
  Phone* phone = nullptr;
  Touches* touches = nullptr;

  bool isShowingPopup = false;
  bool isTouching = false;  // from the gesture until all fingers are lifted
};

}  // namespace Vexo::Pimlo
