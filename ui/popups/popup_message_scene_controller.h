#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/canvas/forward.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupMessageSceneController is the popup that tells the player something or asks a simple question.

class LocalizationService;
class SceneControllerService;

class PopupMessageSceneRoot : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  std::vector<Handle<ClickButton>> buttons;  // used from the first one on
  ControlSprites lastButton, otherButtons;   // sprites; the last button in use is the main one
  Handle<Text> titleLabel, errorMessage, appInfo;
};

// All texts are given by their keys. While one message is open, the next one waits.
//
//   auto* popup = co_await sceneControllerService->OpenAsync<PopupMessageSceneController>();
//   co_await popup->ShowAndAwait(LocaKeys::PopupMessage_Title_Notice, LocaKeys::PopupMessage_Body_Offline);
class PopupMessageSceneController : public PopupSceneController<PopupMessageSceneRoot> {
 public:
  struct Choice {
    std::string key;
    std::function<void()> action;
  };

  void Inject(Injector& i) override;

  using PopupBehaviour::ShowAndAwait;
  // Shows a message with one button that closes it.
  Task<> ShowAndAwait(std::string_view titleKey, std::string_view bodyKey);
  // If `genericCloseButton` is true, the close button and the background answer Cancelled. The parameter must
  // be exactly a bool, so that a text passed here selects the next overload.
  Task<PopupResult> ShowAndAwait(std::string_view titleKey, std::string_view bodyKey,
                                 std::string_view confirmKey, std::same_as<bool> auto genericCloseButton) {
    return AskWith(titleKey, bodyKey, {ChoiceOf(confirmKey, PopupResult::Confirmed)}, genericCloseButton);
  }
  Task<PopupResult> ShowAndAwait(std::string_view titleKey, std::string_view bodyKey,
                                 std::string_view confirmKey, std::string_view cancelKey);
  // The popup stays until one of the actions calls `Close`.
  Task<> ShowAndAwait(std::string_view titleKey, std::string_view bodyKey, std::vector<Choice> choices);
  void Close() { Hide(); }

  void Dispose() override;

 protected:
  Task<PopupResult> AskWith(std::string_view titleKey, std::string_view bodyKey, std::vector<Choice> choices,
                            bool genericCloseButton);

  LocalizationService* localizationService = nullptr;

 private:
  Choice ChoiceOf(std::string_view key, PopupResult answer);
  void SetupButtons(const std::vector<Choice>& choices, bool genericCloseButton);
};

// Tells the player that there are no more levels. It has a scene of its own.
class PopupOutOfContentSceneController final : public PopupMessageSceneController {
 public:
  Task<> ShowMessage();
};

// These load the popup, show a message with one button, and end when the player has closed it. The wait
// throws `Cancelled` when another screen takes the popup away.
Task<> ShowMessage(SceneControllerService* sceneControllerService, std::string_view titleKey,
                   std::string_view bodyKey);
Task<> ShowOutOfContent(SceneControllerService* sceneControllerService);

}  // namespace Vexo::Pimlo
