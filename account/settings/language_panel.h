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
  void Inject(Platform::Injector& i) { i(container, appInfo, localizationService, soundService); }
  void Init(LanguagePanelView& panel);

  Platform::Object& Panel() const override;
  void AddListeners(Platform::Lifetime& listeners) override;

 private:
  struct Entry {
    std::string label;
    Language language;
  };

  std::vector<Entry> ListLanguages() const;

  Platform::Container* container = nullptr;
  AppInfo* appInfo = nullptr;
  LocalizationService* localizationService = nullptr;
  ISoundService* soundService = nullptr;

  Platform::Handle<LanguagePanelView> view;
  std::vector<std::pair<Platform::Handle<ClickButton>, Language>> languageButtons;
};

class LanguagePanelView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<Platform::Object> buttonGroup;
  Platform::Handle<LanguageButton> languageButtonTemplate;
};

// One entry of the list. It is a button, or a card with a tick for the current language.
class LanguageButton final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void SetText(const std::string& text);
  void Select(bool isSelected);

  Platform::Handle<ClickButton> selectButton;

 private:
  Platform::Handle<Platform::Object> selectedObject;
  Platform::Handle<Platform::Text> selectedLabel;
};

}  // namespace Vexo::Pimlo
