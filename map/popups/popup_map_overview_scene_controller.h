#pragma once

#include <string>
#include <vector>

#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "ui/helpers/asset_library.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Platform {
class ScrollView;
}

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
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<Platform::Text> titleText;
  Platform::Handle<DynamicTemplateContainer> entryList;
  Platform::Handle<Platform::ScrollView> scrollRect;
};

// The last entry of the list stands for the locations that are still to come.
class PopupMapOverviewSceneController final
    : public FullScreenPopupSceneController<PopupMapOverviewSceneRoot> {
 public:
  void Inject(Platform::Injector& i) override;
  void Show() override;
  void Dispose() override;

 private:
  struct Entry {
    Platform::Handle<ClickButton> button;
    std::string mapId;  // It is empty for the end of the content.
  };

  void AddListeners() override;
  void ClearViews();
  void RefreshViews();
  MapOverviewEntry& SpawnEntry();
  Platform::Task<> OnMapSelected(std::string mapId);

  LocalizationService* localizationService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  MapStateService* mapStateService = nullptr;
  INavigator* navigator = nullptr;

  std::vector<Entry> choices;  // the entries that answer a tap
};

// One row of the overview. It is made for one opening, and initialised once.
class MapOverviewEntry final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  void Init(const MapStateController& map, const LocalizationService& localizationService, bool isSelected);
  void InitLocked(const LocalizationService& localizationService);
  void InitLast(const LocalizationService& localizationService);

  Platform::Handle<ClickButton> button;

 private:
  void ShowTeaser(Platform::Asset<Platform::Sprite> sign, std::string text);

  Platform::Handle<Platform::Object> location, teaser;  // One of the two is shown.
  Platform::Handle<Platform::Image> frameBG, icon, teaserIcon;
  Platform::Handle<Platform::Text> mapNameText, statsText, teaserText;
  Platform::Asset<SpriteLibrary> iconLibrary;
  Platform::Asset<Platform::Sprite> iconLock, iconQuestionmark, frameBGSelected;
  Platform::ControlSprites buttonSelected, buttonLast;
};

}  // namespace Vexo::Pimlo
