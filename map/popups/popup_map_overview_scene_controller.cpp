#include "map/popups/popup_map_overview_scene_controller.h"

#include <fmt/format.h>

#include "app/error/crash_reporting.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/canvas/layout.h"
#include "platform/canvas/scroll_view.h"
#include "state/maps/map_state_service.h"
#include "state/seams/navigator.h"
#include "ui/lists/template_pool.h"
#include "ui/popups/popup_message_scene_controller.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

void PopupMapOverviewSceneRoot::Fields(FieldVisitor& f) {
  FullScreenPopupSceneRoot::Fields(f);
  f.Each(NAMED(titleText, entryList, scrollRect));
}

void PopupMapOverviewSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(localizationService, sceneControllerService, mapStateService, navigator);
}

void PopupMapOverviewSceneController::Show() {
  RemoveListeners();
  SetSceneRootActive(true);
  RefreshViews();
  PopupSceneController::Show();
}

void PopupMapOverviewSceneController::Dispose() {
  PopupSceneController::Dispose();
  ClearViews();
}

void PopupMapOverviewSceneController::ClearViews() {
  choices.clear();
  sceneRoot->entryList->Clear();
}

MapOverviewEntry& PopupMapOverviewSceneController::SpawnEntry() {
  auto& entry = sceneRoot->entryList->Spawn<MapOverviewEntry>();
  entry.button->SetSoundService(*soundService);
  return entry;
}

void PopupMapOverviewSceneController::RefreshViews() {
  ClearViews();
  sceneRoot->titleText->SetText(localizationService->GetText(LocaKeys::Popup_MapOverview_Header));
  float locations = 0, selected = 0;
  for (const MapStateController* map : mapStateService->MapStateControllers()) {
    if (map->Config().isIntro) continue;
    const bool isSelected = map->MapId() == mapStateService->CurrentMapId();
    MapOverviewEntry& entry = SpawnEntry();
    entry.Init(*map, *localizationService, isSelected);
    if (isSelected)
      selected = locations;
    else
      choices.push_back({entry.button, map->MapId()});
    locations++;
  }

  MapOverviewEntry& last = SpawnEntry();
  if (mapStateService->PlayerReachedLastMap()) {
    last.InitLast(*localizationService);
    choices.push_back({last.button, ""});
  } else {
    last.InitLocked(*localizationService);
  }
  LayoutNow(sceneRoot->Owner());
  sceneRoot->scrollRect->SetVerticalPosition(locations > 0 ? 1 - selected / locations : 1);
}

void PopupMapOverviewSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  for (const Entry& choice : choices)
    choice.button->clicked.Add(listeners, [this, mapId = choice.mapId] {
      lifetime.Run(mapId.empty() ? ShowOutOfContent(sceneControllerService) : OnMapSelected(mapId));
    });
}

Task<> PopupMapOverviewSceneController::OnMapSelected(std::string mapId) {
  co_await HideAndAwait();
  co_await navigator->TravelTo(mapId);
}

void MapOverviewEntry::Fields(FieldVisitor& f) {
  f.Each(NAMED(button, location, teaser, frameBG, icon, teaserIcon, mapNameText, statsText, teaserText,
               iconLibrary, iconLock, iconQuestionmark, frameBGSelected, buttonSelected, buttonLast));
}

void MapOverviewEntry::Init(const MapStateController& map, const LocalizationService& localizationService,
                            bool isSelected) {
  if (const Asset<Sprite>* postcard = iconLibrary->GetValue(map.MapId()))
    icon->SetSprite(*postcard);
  else
    CrashlyticsHelper::LogToCrashlytics("No icon found for id: " + map.MapId());
  mapNameText->SetText(localizationService.GetText(map.MapId()));
  const std::size_t levels = map.MapLevels().size();
  statsText->SetText(fmt::format(R"(<sprite name="Stars"> : {}/{}       <sprite name="Crowns"> : {}/{})",
                                 map.GetStarAmount(), 3 * levels, map.GetCrownsAmount(), levels));
  if (!isSelected) return;
  frameBG->SetSprite(frameBGSelected);
  button->SetSprites(buttonSelected);
  button->SetInteractable(false);
}

void MapOverviewEntry::InitLocked(const LocalizationService& localizationService) {
  ShowTeaser(iconLock, localizationService.GetText(LocaKeys::PopupMapRequirements_Header));
  button->LockView(true);
}

void MapOverviewEntry::InitLast(const LocalizationService& localizationService) {
  ShowTeaser(iconQuestionmark, localizationService.GetText(LocaKeys::ButtonInfo_ComingSoon));
  button->SetSprites(buttonLast);
}

void MapOverviewEntry::ShowTeaser(Asset<Sprite> sign, std::string text) {
  location->SetActive(false);
  teaser->SetActive(true);
  teaserIcon->SetSprite(std::move(sign));
  teaserText->SetText(std::move(text));
}

}  // namespace Vexo::Pimlo
