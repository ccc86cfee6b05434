#pragma once

#include "account/settings/settings_panel_controller.h"
#include "app/core/language.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

class AppInfo;
class LanguageButton;
class LanguagePanelView;
class LocalizationService;

// LanguagePanelController runs the second page of the settings, which has a button for each language. A tap
// asks the player in that language, and a yes restarts the game in it.
class LanguagePanelController final : public ISettingsPanelController {
 public:
  void Inject(Injector& i) { i(container, appInfo, localizationService, soundService); }
  void Init(LanguagePanelView& panel);

  Object& Panel() const override;
  void AddListeners(Lifetime& listeners) override;

 private:
  struct Entry {
    std::string label;
    Language language;
  };

  std::vector<Entry> ListLanguages() const;

  Container* container = nullptr;
  AppInfo* appInfo = nullptr;
  LocalizationService* localizationService = nullptr;
  ISoundService* soundService = nullptr;

  Handle<LanguagePanelView> view;
  std::vector<std::pair<Handle<ClickButton>, Language>> languageButtons;
};

class LanguagePanelView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Object> buttonGroup;
  Handle<LanguageButton> languageButtonTemplate;
};

// One entry of the list. It is a button, or a card with a tick for the current language.
class LanguageButton final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void SetText(const std::string& text);
  void Select(bool isSelected);

  Handle<ClickButton> selectButton;

 private:
  Handle<Object> selectedObject;
  Handle<Text> selectedLabel;
};

}  // namespace Vexo::Pimlo
