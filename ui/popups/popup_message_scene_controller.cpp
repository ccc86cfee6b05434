#include "ui/popups/popup_message_scene_controller.h"

#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/canvas/text.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

void PopupMessageSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(buttons, lastButton, otherButtons, titleLabel, errorMessage, appInfo));
}

void PopupMessageSceneController::Inject(Injector& i) {
  PopupSceneController::Inject(i);
  i(localizationService);
}

PopupMessageSceneController::Choice PopupMessageSceneController::ChoiceOf(std::string_view key,
                                                                          PopupResult answer) {
  return {std::string(key), [this, answer] { Answer(answer); }};
}

Task<> PopupMessageSceneController::ShowAndAwait(std::string_view titleKey, std::string_view bodyKey) {
  return ShowAndAwait(titleKey, bodyKey, {{std::string(LocaKeys::General_Button_Ok), [this] { Close(); }}});
}

Task<PopupResult> PopupMessageSceneController::ShowAndAwait(std::string_view titleKey,
                                                            std::string_view bodyKey,
                                                            std::string_view confirmKey,
                                                            std::string_view cancelKey) {
  return AskWith(titleKey, bodyKey,
                 {ChoiceOf(cancelKey, PopupResult::Cancelled), ChoiceOf(confirmKey, PopupResult::Confirmed)},
                 false);
}

Task<> PopupMessageSceneController::ShowAndAwait(std::string_view titleKey, std::string_view bodyKey,
                                                 std::vector<Choice> choices) {
  co_await AskWith(titleKey, bodyKey, std::move(choices), false);
}

Task<PopupResult> PopupMessageSceneController::AskWith(std::string_view titleKey, std::string_view bodyKey,
                                                       std::vector<Choice> choices, bool genericCloseButton) {
  return Ask([this, title = std::string(titleKey), body = std::string(bodyKey), choices = std::move(choices),
              genericCloseButton] {
    SetupButtons(choices, genericCloseButton);
    if (sceneRoot->appInfo) sceneRoot->appInfo->SetText("");
    sceneRoot->titleLabel->SetText(localizationService->GetText(title));
    sceneRoot->errorMessage->SetText(localizationService->GetText(body));
  });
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
    button.clicked.Add(listeners, choices[i].action);
  }
}

void PopupMessageSceneController::Dispose() {
  PopupSceneController::Dispose();
  for (const Handle<ClickButton>& button : sceneRoot->buttons) button->Owner().SetActive(false);
}

Task<> PopupOutOfContentSceneController::ShowMessage() {
  return ShowAndAwait(LocaKeys::PopupMessage_Title_OutOfContent, LocaKeys::PopupMessage_Body_OutOfContent);
}

Task<> ShowMessage(SceneControllerService* sceneControllerService, std::string_view titleKey,
                   std::string_view bodyKey) {
  const std::string title(titleKey), body(bodyKey);
  auto* popup = co_await sceneControllerService->OpenAsync<PopupMessageSceneController>();
  co_await popup->ShowAndAwait(title, body);
}

Task<> ShowOutOfContent(SceneControllerService* sceneControllerService) {
  auto* popup = co_await sceneControllerService->OpenAsync<PopupOutOfContentSceneController>();
  co_await popup->ShowMessage();
}

}  // namespace Vexo::Pimlo
