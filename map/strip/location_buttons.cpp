#include "map/strip/location_buttons.h"

#include <fmt/format.h>

#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/seams/navigator.h"
#include "ui/motion/animations.h"
#include "ui/popups/popup_message_scene_controller.h"

namespace Vexo::Pimlo {

static constexpr float popUpSeconds = 0.2f;

void SwitchLocationRequirementsView::Fields(FieldVisitor& f) {
  f.Each(NAMED(amountLabel, meetRequirement, notMeetRequirement));
}

void SwitchLocationRequirementsView::UpdateAmount(int amount, int required) {
  amountLabel->SetText(fmt::format("{}/{}", amount, required));
  amountLabel->SetLook(amount < required ? notMeetRequirement : meetRequirement);
}

void SwitchLocationButtonView::Fields(FieldVisitor& f) {
  LevelListButtonView::Fields(f);
  f.Each(NAMED(unlockedImage, requirements));
}

void SwitchLocationButtonController::Inject(Injector& i) {
  LevelListButtonController::Inject(i);
  i(mapStateService, navigator);
}

void SwitchLocationButtonController::Init(SwitchLocationButtonView& buttonView, std::string mapId,
                                          std::string_view labelKey) {
  LevelListButtonController::Init(buttonView);
  view = &buttonView;
  switchToMapId = std::move(mapId);
  view->text->SetText(localizationService->GetText(labelKey));
  view->debugButton->clicked.Add(lifetime, [this] { SwitchLocation(true); });
}

void SwitchLocationButtonController::InitPrevious(SwitchLocationButtonView& buttonView) {
  Init(buttonView, mapStateService->GetPreviousMapId().value(), LocaKeys::MapUI_LevelList_PrevMapButton);
  view->Owner().SetName("PreviousLocation");
  view->unlockedImage->SetLocalScale({-1, 1, 1});
  SetButtonLocked(false);
}

void SwitchLocationButtonController::InitNext(SwitchLocationButtonView& buttonView,
                                              const DedoduvaSession* session) {
  Init(buttonView, mapStateService->GetNextMapId().value(), LocaKeys::MapUI_LevelList_NextMapButton);
  view->Owner().SetName("NextLocation");
  road = {.isLastLevelWon = mapStateService->IsCurrentLastLevelWon(),
          .isLatestLocation = mapStateService->CurrentMapId() == mapStateService->LatestMapId(),
          .keys = mapStateService->CurrentMapKeys(),
          .requiredKeys = mapStateService->NextMapRequirements().keys};
  view->requirements->UpdateAmount(road.keys, road.requiredKeys);
  needsUnlockAnimation =
      road.IsOpen() && session && session->IsNewMap() && !mapStateService->IsMapUnlocked(switchToMapId);
  isNextStep = road.isLatestLocation;
  SetButtonLocked(!road.IsOpen() || needsUnlockAnimation);
}

Tween SwitchLocationButtonController::ShowFocusDetails(bool focused) {
  const bool showRequirementIcons = focused && road.requiredKeys > 0 && !road.IsOpen();
  view->requirements->Owner().SetActive(showRequirementIcons);
  return showRequirementIcons ? DoShow(view->requirements, popUpSeconds) : Tween();
}

void SwitchLocationButtonController::ExecuteButtonAction() {
  if (!isLocked) return SwitchLocation(false);
  Refuse();
  TryShowRequirementOverlay();
}

Tween SwitchLocationButtonController::PlayButtonUnlockAnimation() {
  return std::exchange(needsUnlockAnimation, false) ? LevelListButtonController::PlayButtonUnlockAnimation()
                                                    : Tween();
}

Task<bool> SwitchLocationButtonController::CompleteUnlock() { co_return TryShowRequirementOverlay(); }

bool SwitchLocationButtonController::TryShowRequirementOverlay() {
  if (road.IsOpen() || !road.isLastLevelWon) return false;
  keysMissing.Raise(road.keys, road.requiredKeys);
  return true;
}

void SwitchLocationButtonController::SwitchLocation(bool debug) {
  navigator->TravelTo(switchToMapId, debug).Detach();
}

void EndOfContentButtonView::Fields(FieldVisitor& f) {
  LevelListButtonView::Fields(f);
  f.Each(NAMED(comingSoonPanel));
}

void EndOfContentButtonController::Inject(Injector& i) {
  LevelListButtonController::Inject(i);
  i(mapStateService, sceneControllerService);
}

void EndOfContentButtonController::Init(EndOfContentButtonView& buttonView, const DedoduvaSession* session) {
  LevelListButtonController::Init(buttonView);
  view = &buttonView;
  view->text->SetText(localizationService->GetText(LocaKeys::ButtonInfo_ComingSoon));
  const bool isJustReached = session && session->ListProgression() == LevelListProgressionType::OutOfContent;
  SetButtonLocked(!mapStateService->IsCurrentLastLevelWon() || isJustReached);
}

Tween EndOfContentButtonController::ShowFocusDetails(bool) {
  view->comingSoonPanel->SetActive(false);
  return {};
}

void EndOfContentButtonController::ExecuteButtonAction() {
  if (!isLocked) return lifetime.Run(ShowOutOfContent(sceneControllerService));
  Refuse();
  if (view->comingSoonPanel->IsActiveSelf()) return;
  view->comingSoonPanel->SetActive(true);
  DoShow(view->comingSoonPanel, popUpSeconds);
}

Task<bool> EndOfContentButtonController::CompleteUnlock() {
  co_await ShowOutOfContent(sceneControllerService);
  co_return true;
}

}  // namespace Vexo::Pimlo
