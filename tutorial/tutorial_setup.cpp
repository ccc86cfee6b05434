/*
 * Connects the tutorials to the rest of the program: one function binds their service, the other
 * registers the components of the overlay.
 */
#include "tutorial/tutorial_setup.h"

#include "tutorial/overlay/tutorial_scene_controller.h"
#include "tutorial/tutorial_service.h"

namespace Vexo::Pimlo {

void BindTutorialServices(Container& container) {
  // Both the interface and the class are bound, so either can be asked for.
  container.Bind<ITutorialService, TutorialService>().To<TutorialService>();
}

void RegisterTutorialComponents() {
  RegisterComponent<TutorialSceneRoot>();
  RegisterComponent<TutorialPanelView>();
  RegisterComponent<TutorialMaskView>();
  RegisterComponent<TutorialArrowView>();
  RegisterComponent<TutorialHandView>();
  RegisterComponent<TutorialClickAreaView>();
}

}  // namespace Vexo::Pimlo
