#include "debug/debug_setup.h"

#include "debug/commands/activate_debug_controller.h"
#include "debug/commands/debug_level_config_service.h"
#include "debug/commands/test_components.h"
#include "debug/device/test_lab_service.h"
#include "debug/menu/popup_debug_scene_controller.h"
#include "platform/device/phone.h"

namespace Vexo::Pimlo {

void BindDebugServices(Container& container) {
  container.Bind<ActivateDebugController>();
  container.Bind<TestLabService>();
  if (container.Get<Phone>()->facts.IsInEditor())
    container.Bind<IDedoduvaLevelConfigService>().To<DebugDedoduvaLevelConfigService>();
}

void RegisterDebugComponents() {
  RegisterComponent<DioramaDebugButtons>();
  RegisterComponent<InputTest>();
  RegisterComponent<MultipleDebugButton>();
  RegisterComponent<PopupDebugSceneRoot>();
  RegisterComponent<ThrowTestErrorBehaviour>();
}

}  // namespace Vexo::Pimlo
