#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Platform {
class Text;
}

namespace Vexo::Pimlo {

class LocalizationService;

class PopupMessageSceneRoot : public PopupSceneRoot {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  std::vector<Platform::Handle<ClickButton>> buttons;  // used from the first one on
  Platform::ControlSprites lastButton, otherButtons;   // the last of those in use is the one to press
  Platform::Handle<Platform::Text> titleLabel, errorMessage, appInfo;
};

// Tells the player something, or asks a simple question. All texts are given by their keys. While it is open,
// the next message waits.
//
//   auto* popup = co_await sceneControllerService->LoadAsync<PopupMessageSceneController>();
//   co_await popup->ShowAndAwait(LocaKeys::PopupMessage_Title_Notice, LocaKeys::PopupMessage_Body_Offline);
class PopupMessageSceneController : public PopupSceneController<PopupMessageSceneRoot> {
 public:
  struct Choice {
    std::string key;
    std::function<void()> action;
  };

  void Inject(Platform::Injector& i) override;

  using PopupBehaviour::ShowAndAwait;
  // With one button that closes it.
  Platform::Task<> ShowAndAwait(std::string_view titleKey, std::string_view bodyKey);
  // With a close button and a background that answer Cancelled, if `genericCloseButton`; a text doesn't count
  // as true.
  Platform::Task<PopupResult> ShowAndAwait(std::string_view titleKey, std::string_view bodyKey,
                                           std::string_view confirmKey,
                                           std::same_as<bool> auto genericCloseButton) {
    return AskWith(titleKey, bodyKey, {ChoiceOf(confirmKey, PopupResult::Confirmed)}, genericCloseButton);
  }
  Platform::Task<PopupResult> ShowAndAwait(std::string_view titleKey, std::string_view bodyKey,
                                           std::string_view confirmKey, std::string_view cancelKey);
  // The popup stays until one of the actions calls `Close`.
  Platform::Task<> ShowAndAwait(std::string_view titleKey, std::string_view bodyKey,
                                std::vector<Choice> choices);
  void Close() { Hide(); }

  void Dispose() override;

 protected:
  Platform::Task<PopupResult> AskWith(std::string_view titleKey, std::string_view bodyKey,
                                      std::vector<Choice> choices, bool genericCloseButton);

  LocalizationService* localizationService = nullptr;

 private:
  Choice ChoiceOf(std::string_view key, PopupResult answer);
  void SetupButtons(const std::vector<Choice>& choices, bool genericCloseButton);
};

// The player has played everything there is. Its scene is one of its own.
class PopupOutOfContentSceneController final : public PopupMessageSceneController {
 public:
  Platform::Task<> ShowMessage();
};

}  // namespace Vexo::Pimlo
