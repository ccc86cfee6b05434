#include "tutorial/tutorial_setup.h"

#include "tutorial/overlay/tutorial_scene_controller.h"
#include "tutorial/tutorial_service.h"

namespace Vexo::Pimlo {

void BindTutorialServices(Platform::Container& container) {
  container.Bind<ITutorialService, TutorialService>().To<TutorialService>();
}

void RegisterTutorialComponents() {
  Platform::RegisterComponent<TutorialSceneRoot>();
  Platform::RegisterComponent<TutorialPanelView>();
  Platform::RegisterComponent<TutorialMaskView>();
  Platform::RegisterComponent<TutorialArrowView>();
  Platform::RegisterComponent<TutorialHandView>();
  Platform::RegisterComponent<TutorialClickAreaView>();
}

}  // namespace Vexo::Pimlo
