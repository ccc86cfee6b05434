#include "account/settings/language_panel.h"

#include "app/config/app_info.h"
#include "app/life/reload_application_command.h"
#include "app/scene/event_system_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "ui/lists/template_pool.h"
#include "ui/popups/popup_message_scene_controller.h"

namespace Vexo::Pimlo {

// Asks whether to switch the language. The question is in the chosen language, which the player understands.
class TrySwitchLanguageCommand final : public CommandAsync {
 public:
  void Inject(Injector& i) override {
    i(container, sceneControllerService, localizationService, eventSystemService);
  }
  TrySwitchLanguageCommand& Init(const Language& chosen) {
    language = chosen;
    return *this;
  }

 private:
  Task<> ExecuteInternal() override {
    const Language before = localizationService->CurrentLanguage();
    const bool isConfirmed = co_await Ask();
    const OnLeave blocked = eventSystemService->BlockInput();
    const Language& kept = isConfirmed ? language : before;
    co_await localizationService->SelectLanguage(kept, true);
    if (isConfirmed) container->Create<ReloadApplicationCommand>()->Execute();
  }

  Task<PopupMessageSceneController*> Prepare() {
    const OnLeave blocked = eventSystemService->BlockInput();
    co_await localizationService->SelectLanguage(language, false);
    co_return co_await sceneControllerService->OpenAsync<PopupMessageSceneController>();
  }

  // A question that is taken away counts as a no, since the language must be put back.
  Task<bool> Ask() {
    try {
      auto* popup = co_await Prepare();
      const PopupResult answer = co_await popup->ShowAndAwait(LocaKeys::PopupMessage_Title_SelectLanguage,
                                                              LocaKeys::PopupMessage_Body_SelectLanguage,
                                                              LocaKeys::General_Button_Yes, true);
      co_return answer == PopupResult::Confirmed;
    } catch (const Cancelled&) {
      co_return false;
    }
  }

  Container* container = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  LocalizationService* localizationService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  Language language{};
};

void LanguagePanelController::Init(LanguagePanelView& panel) {
  view = &panel;
  TemplatePool pool(*view->buttonGroup);  // The pool reuses the buttons of an earlier showing.
  pool.Register(*view->languageButtonTemplate, 1);
  for (const auto& [label, language] : ListLanguages()) {
    auto& button = pool.Spawn<LanguageButton>();
    button.selectButton->SetSoundService(*soundService);
    button.SetText(label);
    button.Select(language == localizationService->CurrentLanguage());
    button.Owner().SetLastSibling();
    button.Owner().SetActive(true);
    languageButtons.emplace_back(button.selectButton, language);
  }
}

// The labels are the same in every language, so that a player finds the way back from a foreign one.
std::vector<LanguagePanelController::Entry> LanguagePanelController::ListLanguages() const {
  std::vector<Entry> entries;
  for (const Language& language : LanguageConstants::supportedLanguages)
    entries.push_back({localizationService->GetUnlocalizedText(ToTextKey(language)), language});
  std::ranges::sort(entries, {}, &Entry::label);
  if (appInfo->IsDebugMode()) entries.push_back({"Textkeys", LanguageConstants::debug});
  return entries;
}

Object& LanguagePanelController::Panel() const { return view->Owner(); }

void LanguagePanelController::AddListeners(Lifetime& listeners) {
  for (const auto& [button, language] : languageButtons)
    button->clicked.Add(listeners, [this, language = language] {
      container->Create<TrySwitchLanguageCommand>()->Init(language).Execute().Detach();
    });
}

void LanguagePanelView::Fields(FieldVisitor& f) { f.Each(NAMED(buttonGroup, languageButtonTemplate)); }

void LanguageButton::Fields(FieldVisitor& f) { f.Each(NAMED(selectButton, selectedObject, selectedLabel)); }

void LanguageButton::SetText(const std::string& text) {
  selectButton->SetText(text);
  selectedLabel->SetText(text);
}

void LanguageButton::Select(bool isSelected) {
  selectedObject->SetActive(isSelected);
  selectButton->Owner().SetActive(!isSelected);
}

}  // namespace Vexo::Pimlo
