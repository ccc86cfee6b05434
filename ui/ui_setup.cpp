/*
 * Connects the user interface to the rest of the program in two steps. BindUiServices tells the
 * container which classes stand behind the services, and RegisterUiComponents makes the component
 * types known to documents. The services then work with such components: the system sheets with
 * SystemSheet, the transitions with their views.
 */
#include "ui/ui_setup.h"

#include "app/text/localized.h"
#include "ui/lists/template_pool.h"
#include "ui/motion/behaviours.h"
#include "ui/popups/blocking_overlay_scene_controller.h"
#include "ui/popups/popup_message_scene_controller.h"
#include "ui/popups/popup_stack_service.h"
#include "ui/popups/popup_toast_scene_controller.h"
#include "ui/system/plain_system_sheets.h"
#include "ui/transitions/iris_fade.h"
#include "ui/transitions/transition_screen_controller.h"
#include "ui/widgets/click_button.h"
#include "ui/widgets/fitting.h"
#include "ui/widgets/milestone_progress_bar.h"
#include "ui/widgets/notification_display.h"
#include "ui/widgets/ui_themes.h"

namespace Vexo::Pimlo {

void BindUiServices(Container& container) {
  container.Bind<PopupStackService>();
  // Code that asks for SystemSheets gets the plain sheets, without knowing their class. The other
  // two services are bound under their own names.
  container.Bind<SystemSheets>().To<PlainSystemSheets>();
  container.Bind<TransitionScreenController>();
}

// Each call names one type, and the list is in alphabetical order, which makes a missing or
// doubled entry easy to see.
void RegisterUiComponents() {
  // PlainSystemSheets looks this up on the same object as the advertisement's SystemSheet, which
  // is registered further down.
  RegisterComponent<AdvertisementCountdown>();
  RegisterComponent<AnimationEventReceiver>();
  RegisterComponent<BlockingOverlaySceneRoot>();
  RegisterComponent<ChallengeMileStone>();
  RegisterComponent<ClickButton>();
  RegisterComponent<ClickSlider>();
  RegisterComponent<ClickToggle>();
  RegisterComponent<DeactivateAllChildrenWhenDisabled>();
  RegisterComponent<DynamicTemplateContainer>();
  RegisterComponent<FillBar>();
  RegisterComponent<FlexibleGridLayout>();
  RegisterComponent<FullScreenPopupSceneRoot>();
  // Of the transitions only the views are registered, here and in the next two calls. Their
  // controllers are ordinary objects that are given a view.
  RegisterComponent<GameplayHintView>();
  RegisterComponent<IrisFadeView>();
  RegisterComponent<LoadingScreenView>();
  RegisterComponent<LocalizedImage>();
  RegisterComponent<LocalizedText>();
  RegisterComponent<MaskRaycast>();
  RegisterComponent<MileStoneProgressBar>();
  RegisterComponent<NotificationDisplay>();
  RegisterComponent<ParallaxScrollRect>();
  RegisterComponent<ParticleAnimationEvent>();
  RegisterComponent<ParticleHighlight>();
  RegisterComponent<ParticleLoopRandomPause>();
  RegisterComponent<PauseAnimation>();
  RegisterComponent<PlayOnActivate>();
  RegisterComponent<PlayOtherAnimator>();
  RegisterComponent<PlaySoundFromListComponent>();
  RegisterComponent<PopupMessageSceneRoot>();
  RegisterComponent<PopupSceneRoot>();
  RegisterComponent<PopupToastSceneRoot>();
  RegisterComponent<RepeatSoundWhileActive>();
  RegisterComponent<SafeAnchor>();
  RegisterComponent<SafeZone>();
  RegisterComponent<SceneRoot>();
  RegisterComponent<ScreenShaker>();
  RegisterComponent<ScrollRectButton>();
  RegisterComponent<ShaderSetRotation>();
  RegisterComponent<SoundManager>();
  RegisterComponent<SystemSheet>();
  RegisterComponent<TextSizer>();
  RegisterComponent<UIScreenSceneRoot>();
  RegisterComponent<UIThemeView>();
}

}  // namespace Vexo::Pimlo
