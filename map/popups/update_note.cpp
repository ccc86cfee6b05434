/*
 * Decides whether the note of the configured version is due, shows it and hands over its gift.
 * CheckUpdateNoteCommand compares versions and normally stores the application's version itself,
 * which settles the check. When a due note has a gift, that step passes to the popup, which stores
 * the version in the transaction that claims the gift.
 */
#include "map/popups/update_note.h"

#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "app/error/crash_reporting.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "app/tracking/map_flow_timer.h"
#include "hud/rewards/reward_animation_scene_controller.h"
#include "state/maps/map_state_service.h"
#include "state/player/game_state_info_service.h"
#include "state/rewards/reward_bundle_service.h"
#include "state/saving/game_state_service.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

// The cut drops everything after the minor number. With a note for 2.3, a last check at 2.2.9 and
// the application at 2.3.1, 2.2 < 2.3 and 2.3 <= 2.3 hold, so the note is due from level 2 on.
// Once 2.3.1 is stored, 2.3 < 2.3 fails and the note stays away. A note for 2.4 waits until the
// application gets there.
bool IsUpdateNoteDue(const Version& note, const Version& lastChecked, const Version& application,
                     int globalLevelNumber) {
  const auto cut = [](const Version& version) { return Version(version.Major(), version.Minor()); };
  return cut(lastChecked) < cut(note) && cut(note) <= cut(application) && globalLevelNumber >= 2;
}

void CheckUpdateNoteCommand::Inject(Injector& i) {
  i(configService, appInfo, gameStateInfoService, gameStateService, mapStateService, sceneControllerService,
    mapFlowTimer);
}

Task<> CheckUpdateNoteCommand::ExecuteInternal() {
  const UpdateNoteConfig& note = configService->GetConfig().updateNote;
  const Version application = appInfo->GetVersion();
  // A configuration without a version has no note. A player on level 1 gets the version stored
  // below without seeing the note, so reaching level 2 later does not bring it up.
  const bool isDue =
      note.version && IsUpdateNoteDue(*note.version, gameStateInfoService->UpdatePopupShownVersion(),
                                      application, mapStateService->CurrentGlobalLevelNumber());
  // A note with a gift stores the version together with that gift, so that the gift is not lost if the
  // process ends while the note is open.
  if (!isDue || note.rewardId.empty())
    gameStateService->ExecuteTransaction(
        [&] { gameStateInfoService->SetUpdatePopupShownVersion(application); });
  mapFlowTimer->CheckSeconds("Update note checked");
  if (!isDue) co_return;

  auto* popup = co_await sceneControllerService->LoadAsync<PopupUpdateNoteSceneController>();
  // If no popup was loaded, a note with a gift remains due, because its version has not been
  // stored yet.
  if (popup) co_await popup->ShowAndAwait(note.rewardId);
  mapFlowTimer->ResetSeconds("Mapflow: Seconds reset for update note");
}

void PopupUpdateNoteSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(titleText, bodyText, okButton));
}

void PopupUpdateNoteSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(appInfo, localizationService, rewardBundleService, gameStateService, gameStateInfoService,
    sceneControllerService);
}

Task<> PopupUpdateNoteSceneController::ShowAndAwait(std::string rewardId) {
  const Task<PopupResult> closed = Ask([this, rewardId] {
    giftId = rewardId;
    sceneRoot->titleText->SetText(localizationService->GetText(LocaKeys::PopupUpdateNote_Header));
    sceneRoot->bodyText->SetText(localizationService->GetText(LocaKeys::PopupUpdateNote_Body));
    sceneRoot->okButton->SetText(localizationService->GetText(LocaKeys::General_Button_Ok));
  });
  co_await closed;
}

void PopupUpdateNoteSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  sceneRoot->okButton->clicked.Add(listeners, [this] { showing.Run(Confirm()); });
}

Task<> PopupUpdateNoteSceneController::Confirm() {
  // Confirm waits while the gift is revealed. Without its listener the button cannot start a
  // second Confirm, and so a second claim, in that time.
  RemoveListeners();
  if (!giftId.empty()) co_await GrantReward();
  Answer(PopupResult::Confirmed);
}

Task<> PopupUpdateNoteSceneController::GrantReward() {
  const bool isConfigured = rewardBundleService->HasBundle(giftId);
  // A gift that is not configured is logged and yields no rewards, but the version is still stored
  // below, so the note does not come back at every check.
  if (!isConfigured)
    CrashlyticsHelper::LogToCrashlytics("The gift of the update note is not configured: " + giftId);
  std::vector<Reward> rewards;
  gameStateService->ExecuteTransaction([&] {
    if (isConfigured) rewards = rewardBundleService->CreateAndClaimRewards(giftId);
    gameStateInfoService->SetUpdatePopupShownVersion(appInfo->GetVersion());
  });
  // The reveal comes after the transaction, so the claim does not depend on the animation reaching
  // its end.
  co_await RevealRewards(sceneControllerService, rewards, RevealStyle::Background::Darkened);
}

}  // namespace Vexo::Pimlo
