#pragma once

#include <string>

#include "platform/canvas/forward.h"
#include "platform/motion/forward.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// A toast shows a few words for a moment and needs no answer. ShowToast is the simplest way to show one.

class LocalizationService;
class SceneControllerService;

// The root's animator shows the toast on the trigger "Start", turns it over when "SecondText" is set, and
// sends the event "AnimationFinished" when it has left.
class PopupToastSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;
  void ReceiveClipEvent(const ClipEvent& event) override;

  Handle<Text> text, text2;
  Handle<Animator> animator;
  Event<> animationFinished;
};

// A toast swallows the back key until it has left. A new toast replaces one that is still shown; each is put
// on the popup stack, and they all leave it together.
class PopupToastSceneController final : public PopupSceneController<PopupToastSceneRoot> {
 public:
  void Inject(Injector& i) override;

  using PopupBehaviour::ShowAndAwait;
  // Ends when the toast begins to show. The second text follows the first.
  Task<> ShowAndAwait(std::string textKey, std::string textKey2 = {});

 protected:
  Tween OpenAnimation() override;

 private:
  void OnAnimationFinished();

  LocalizationService* localizationService = nullptr;
};

// Loads the toast and shows one text. It ends when the toast begins to show.
Task<> ShowToast(SceneControllerService* sceneControllerService, std::string_view textKey);

}  // namespace Vexo::Pimlo
