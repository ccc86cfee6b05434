#include "ui/popups/popup_message_scene_controller.h"

#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/async/run.h"
#include "platform/canvas/text.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

using namespace Platform;

void PopupMessageSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f("buttons", buttons);
  f("lastButton", lastButton);
  f("otherButtons", otherButtons);
  f("titleLabel", titleLabel);
  f("errorMessage", errorMessage);
  f("appInfo", appInfo);
}

void PopupMessageSceneController::Inject(Injector& i) {
  PopupSceneController::Inject(i);
  i(localizationService);
}

PopupMessageSceneController::Choice PopupMessageSceneController::Answer(std::string_view key,
                                                                        PopupResult answer) {
  return {std::string(key), [this, answer] {
            result = answer;
            Close();
          }};
}

Task<> PopupMessageSceneController::ShowAndAwait(std::string_view titleKey, std::string_view bodyKey) {
  return ShowAndAwait(titleKey, bodyKey, {{std::string(LocaKeys::General_Button_Ok), [this] { Close(); }}});
}

Task<PopupResult> PopupMessageSceneController::ShowWithCloseButton(std::string_view titleKey,
                                                                   std::string_view bodyKey,
                                                                   std::string_view confirmKey,
                                                                   bool genericCloseButton) {
  return AskForResult(std::string(titleKey), std::string(bodyKey),
                      {Answer(confirmKey, PopupResult::Confirmed)}, genericCloseButton);
}

Task<PopupResult> PopupMessageSceneController::ShowAndAwait(std::string_view titleKey,
                                                            std::string_view bodyKey,
                                                            std::string_view confirmKey,
                                                            std::string_view cancelKey) {
  return AskForResult(std::string(titleKey), std::string(bodyKey),
                      {Answer(cancelKey, PopupResult::Cancelled), Answer(confirmKey, PopupResult::Confirmed)},
                      false);
}

Task<> PopupMessageSceneController::ShowAndAwait(std::string_view titleKey, std::string_view bodyKey,
                                                 std::vector<Choice> choices) {
  return Ask(std::string(titleKey), std::string(bodyKey), std::move(choices), false);
}

Task<PopupResult> PopupMessageSceneController::AskForResult(std::string titleKey, std::string bodyKey,
                                                            std::vector<Choice> choices,
                                                            bool genericCloseButton) {
  co_await Ask(std::move(titleKey), std::move(bodyKey), std::move(choices), genericCloseButton);
  co_return result;
}

Task<> PopupMessageSceneController::Ask(std::string titleKey, std::string bodyKey,
                                        std::vector<Choice> choices, bool genericCloseButton) {
  while (popupStackService->IsOnStack(*this)) co_await NextFrame();
  answered = Completion<>();
  SetupButtons(choices, genericCloseButton);
  if (sceneRoot->appInfo) sceneRoot->appInfo->SetText("");
  sceneRoot->titleLabel->SetText(localizationService->GetText(titleKey));
  sceneRoot->errorMessage->SetText(localizationService->GetText(bodyKey));
  Show();
  co_await answered;
  co_await HideAndAwait();
}

void PopupMessageSceneController::SetupButtons(const std::vector<Choice>& choices, bool genericCloseButton) {
  if (sceneRoot->closeButton) sceneRoot->closeButton->Owner().SetActive(genericCloseButton);
  if (sceneRoot->backgroundButton) sceneRoot->backgroundButton->SetEnabled(genericCloseButton);
  for (std::size_t i = 0; i < choices.size(); i++) {
    if (i >= sceneRoot->buttons.size()) throw OutOfRange("buttons of a message popup");
    ClickButton& button = *sceneRoot->buttons[i];
    button.SetSprites(i + 1 == choices.size() ? sceneRoot->lastButton : sceneRoot->otherButtons);
    button.Owner().SetActive(true);
    button.SetText(localizationService->GetText(choices[i].key));
    button.clicked.Add(choices[i].action);
  }
}

// Without its listeners a second click, on this button or another, does nothing.
void PopupMessageSceneController::Close() {
  RemoveListeners();
  answered.TrySet();
}

// The one who asked hides the popup.
void PopupMessageSceneController::OnClosePopup() {
  result = PopupResult::Cancelled;
  Close();
}

void PopupMessageSceneController::Dispose() {
  PopupSceneController::Dispose();
  for (const Handle<ClickButton>& button : sceneRoot->buttons) button->Owner().SetActive(false);
}

void PopupMessageSceneController::RemoveListeners() {
  PopupSceneController::RemoveListeners();
  for (const Handle<ClickButton>& button : sceneRoot->buttons) button->clicked.Clear();
}

Task<> PopupOutOfContentSceneController::ShowMessage() {
  return ShowAndAwait(LocaKeys::PopupMessage_Title_OutOfContent, LocaKeys::PopupMessage_Body_OutOfContent);
}

}  // namespace Vexo::Pimlo
