#pragma once

#include "debug/menu/debug_buttons.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupDebugSceneController is the debug menu. The commands behind its buttons are in debug/commands/.

class AlbumConfigService;
class AppInfo;
class GameStateInfoService;
class IAuthenticationService;
class IConfigService;
class ISegmentationService;
class MapStateService;
class RestedBonusStateService;

class PopupDebugSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  // The entries of the column are copies of these three, which are authored inactive.
  Handle<ClickButton> buttonTemplate;
  Handle<MultipleDebugButton> multiButtonTemplate;
  Handle<Object> textPanelTemplate;
  Colour resetColour, newPlayerColour;  // of the two buttons that destroy the saved game

  Handle<DioramaDebugButtons> dioramaDebugButtons;
  Handle<Text> appInfoLabel;
  Handle<ClickButton> exportButton;
};

// The menu of developers and testers, which the settings open in debug mode. It is built anew for every
// showing, so a new entry is one line in `RegisterButtons`. Its words are not translated.
class PopupDebugSceneController final : public PopupSceneController<PopupDebugSceneRoot> {
 public:
  void Inject(Injector& i) override;
  void Show() override;
  void Dispose() override;

 private:
  void AddListeners() override;

  void RegisterButtons();
  void RegisterTimeTravel();
  void RegisterDashboard();
  void RegisterTextPanels();
  void RegisterDioramaButtons();
  std::string InstanceIdText() const;

  void RegisterButton(std::string label, std::function<void()> onClick, Colour colorTint = {});
  void RegisterMultiButton(std::string label, int max, const MultipleDebugButton::Action& onClick,
                           const MultipleDebugButton::TextOf& textOf,
                           const MultipleDebugButton::ColourOf& colourOf = {});
  void RegisterTextPanel(std::string_view text);
  Object& AddEntry(const Object& original);
  void ClearEntries();

  Container* container = nullptr;
  AppInfo* appInfo = nullptr;
  IAuthenticationService* authenticationService = nullptr;
  AlbumConfigService* albumConfigService = nullptr;
  MapStateService* mapStateService = nullptr;
  ISegmentationService* segmentationService = nullptr;
  GameStateInfoService* gameStateInfoService = nullptr;
  IConfigService* configService = nullptr;
  RestedBonusStateService* restedBonusStateService = nullptr;

  std::vector<Handle<Object>> buttons;  // all entries of the column
};

}  // namespace Vexo::Pimlo
