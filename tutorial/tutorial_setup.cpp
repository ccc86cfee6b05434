#include "tutorial/tutorial_setup.h"

#include "platform/inject/injector.h"
#include "platform/scene/component.h"
#include "tutorial/tutorial_service.h"

namespace Vexo::Pimlo {

void BindTutorialServices(Platform::Container& container) {
  container.Bind<ITutorialService>().To<TutorialService>();
}

void RegisterTutorialComponents() {}

}  // namespace Vexo::Pimlo
