#pragma once

#include <string>

#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Platform {
class Animator;
class Text;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

class LocalizationService;
class SceneControllerService;

// Its animator shows it on the trigger "Start", turns it over when "SecondText" is set, and calls
// "AnimationFinished" when it has left.
class PopupToastSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void ReceiveClipEvent(const Platform::ClipEvent& event) override;

  Platform::Handle<Platform::Text> text, text2;
  Platform::Handle<Platform::Animator> animator;
  Platform::Event<> animationFinished;
};

// A few words in passing. Nobody has to answer; until it has left, it keeps the back key to itself.
//
// One that comes before the last has left takes its place. Each was put on the stack, and all of them leave
// it together.
class PopupToastSceneController final : public PopupSceneController<PopupToastSceneRoot> {
 public:
  void Inject(Platform::Injector& i) override;

  using PopupBehaviour::ShowAndAwait;
  // Ends when the toast begins to show. The second text follows the first.
  Platform::Task<> ShowAndAwait(std::string textKey, std::string textKey2 = {});

 protected:
  Platform::Tween OpenAnimation() override;

 private:
  void OnAnimationFinished();

  LocalizationService* localizationService = nullptr;
};

// Loads the toast and shows one text. It ends when the toast begins to show.
Platform::Task<> ShowToast(SceneControllerService* sceneControllerService, std::string_view textKey);

}  // namespace Vexo::Pimlo
