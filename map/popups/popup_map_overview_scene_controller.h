#pragma once

#include <string>
#include <vector>

#include "platform/canvas/forward.h"
#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "ui/helpers/asset_library.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupMapOverviewSceneController lists the unlocked locations with their stars and crowns. A tap on one
// travels there.

class DynamicTemplateContainer;
class INavigator;
class LocalizationService;
class MapOverviewEntry;
class MapStateController;
class MapStateService;
class SceneControllerService;

class PopupMapOverviewSceneRoot final : public FullScreenPopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> titleText;
  Handle<DynamicTemplateContainer> entryList;
  Handle<ScrollView> scrollRect;
};

// The last entry of the list stands for the locations that are still to come.
class PopupMapOverviewSceneController final
    : public FullScreenPopupSceneController<PopupMapOverviewSceneRoot> {
 public:
  void Inject(Injector& i) override;
  void Show() override;
  void Dispose() override;

 private:
  struct Entry {
    Handle<ClickButton> button;
    std::string mapId;  // It is empty for the end of the content.
  };

  void AddListeners() override;
  void ClearViews();
  void RefreshViews();
  MapOverviewEntry& SpawnEntry();
  Task<> OnMapSelected(std::string mapId);

  LocalizationService* localizationService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  MapStateService* mapStateService = nullptr;
  INavigator* navigator = nullptr;

  std::vector<Entry> choices;  // the entries that answer a tap
};

// One row of the overview. It is made for one opening, and initialised once.
class MapOverviewEntry final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  void Init(const MapStateController& map, const LocalizationService& localizationService, bool isSelected);
  void InitLocked(const LocalizationService& localizationService);
  void InitLast(const LocalizationService& localizationService);

  Handle<ClickButton> button;

 private:
  void ShowTeaser(Asset<Sprite> sign, std::string text);

  Handle<Object> location, teaser;  // One of the two is shown.
  Handle<Image> frameBG, icon, teaserIcon;
  Handle<Text> mapNameText, statsText, teaserText;
  Asset<SpriteLibrary> iconLibrary;
  Asset<Sprite> iconLock, iconQuestionmark, frameBGSelected;
  ControlSprites buttonSelected, buttonLast;
};

}  // namespace Vexo::Pimlo
