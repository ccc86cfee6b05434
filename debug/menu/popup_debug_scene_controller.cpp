#include "debug/menu/popup_debug_scene_controller.h"

#include <fmt/format.h>

#include "account/clear_account_command.h"
#include "account/reset_game_state_command.h"
#include "app/account/authentication_service.h"
#include "app/config/album_config_service.h"
#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "app/config/segmentation_service.h"
#include "app/content/content_configuration.h"
#include "app/core/enum_helpers.h"
#include "app/life/reload_application_command.h"
#include "debug/commands/debug_commands.h"
#include "platform/base/log.h"
#include "platform/content/content.h"
#include "platform/device/files.h"
#include "platform/device/phone.h"
#include "platform/scene/scenes.h"
#include "state/levels/dedoduva_debug_utility.h"
#include "state/maps/map_state_service.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/player/game_state_info_service.h"

namespace Vexo::Pimlo {

void PopupDebugSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(buttonTemplate, multiButtonTemplate, textPanelTemplate, resetColour, newPlayerColour,
               dioramaDebugButtons, appInfoLabel, exportButton));
}

void PopupDebugSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(container, appInfo, authenticationService, albumConfigService, mapStateService, segmentationService,
    gameStateInfoService, configService, restedBonusStateService);
}

void PopupDebugSceneController::Show() {
  SetSceneRootActive(true);  // The strip can scroll only once it has been laid out.
  ClearEntries();
  RegisterButtons();
  RegisterTextPanels();
  RegisterDioramaButtons();
  SetSoundServiceOnThisAndInChildren(sceneRoot->Owner(), *soundService);
  sceneRoot->appInfoLabel->SetText(appInfo->GetFullInfoString());
  PopupSceneController::Show();
}

void PopupDebugSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  sceneRoot->exportButton->clicked.Add(listeners, [this] { appInfo->NativeShare(InstanceIdText()); });
}

void PopupDebugSceneController::Dispose() {
  PopupSceneController::Dispose();
  ClearEntries();
}

// What the menu offers, from top to bottom.

void PopupDebugSceneController::RegisterButtons() {
  const auto reload = [this] { container->Create<ReloadApplicationCommand>()->Execute(); };
  const auto keepStamina = [this](int keep) {
    return [this, keep] { container->Create<EmptyStaminaDebugCommand>()->Init(keep).Execute(); };
  };
  const auto recordings = container->Create<DedoduvaDebugUtility>();

  RegisterButton(
      "Reset GameState", [this] { container->Create<ResetGameStateCommandAsync>()->Execute().Detach(); },
      sceneRoot->resetColour);
  RegisterButton(
      "New game with new ID", [this] { container->Create<ClearAccountCommand>()->Execute(); },
      sceneRoot->newPlayerColour);
  RegisterButton("Hard reload", reload);
  RegisterButton("Get Random Collectible",
                 [this] { container->Create<RandomCollectibleDebugCommand>()->Execute(); });
  RegisterButton("Increment Stamina", [this] { restedBonusStateService->IncrementStamina(); });
  RegisterButton("Decrement Stamina", [this] { restedBonusStateService->TryDecrementStamina(); });
  RegisterButton("1 Stamina", keepStamina(1));
  RegisterButton("Deplete Stamina", keepStamina(0));
  if (container->Get<Files>()->Exists(recordings->RecordingFilePath()))
    RegisterButton("Export last Dedoduva Recording", [recordings] { recordings->ExportSessionRecordings(); });
  RegisterTimeTravel();
  RegisterButton("Clear Tutorials", [this, reload] {
    gameStateInfoService->ClearTutorials();
    reload();
  });
  RegisterButton("Throw Exception", [] { throw Error("Debug Menu Test"); });
  RegisterButton("Log Error", [] { LogError("Log Debug Menu Error"); });
  RegisterDashboard();
}

void PopupDebugSceneController::RegisterTimeTravel() {
  // The day is four minutes longer than its label says.
  static constexpr std::array minutes{1, 5, 10, 30, 60, 360, 1444};
  const auto travel = [this](int i) {
    container->Create<ChangeTimeDebugCommand>()->Init(minutes[i]).Execute();
  };
  const auto label = [](int i) {
    return minutes[i] < 60 ? fmt::format("{} m", minutes[i]) : fmt::format("{} h", minutes[i] / 60);
  };
  RegisterMultiButton("Time Travel", minutes.size(), travel, label);
}

void PopupDebugSceneController::RegisterDashboard() {
  const std::string userId = authenticationService->GetUserId();
  if (userId.empty()) return;
  const std::string page =
      fmt::format("{}/player/{}/{}", ContentConfiguration::Load(*container->Get<Content>()).dashboard,
                  ToLower(NameOf(appInfo->Instance().buildEnvironment)), userId);
  RegisterButton("Dashboard", [this, page] { container->Get<Phone>()->OpenUrl(page); });
}

void PopupDebugSceneController::RegisterTextPanels() {
  std::string tests = "AB Tests:\n";
  for (const ABTestConfig& test : configService->GetConfig().abTests)
    tests += fmt::format("{}: {}\n", test.id, segmentationService->GetABGroup(test.id));
  RegisterTextPanel(tests);

  std::string segments = "Segments:\n";
  for (const Segment segment : GetPositiveValues<Segment>())
    segments +=
        fmt::format("{}: {}\n", NameOf(segment), segmentationService->IsSegment(segment) ? "True" : "False");
  RegisterTextPanel(segments);

  RegisterTextPanel(InstanceIdText());
}

void PopupDebugSceneController::RegisterDioramaButtons() {
  sceneRoot->dioramaDebugButtons->Show(
      albumConfigService->GetAvailableMapConfigs(), mapStateService->CurrentMapConfig(),
      [this](const std::string& mapId) { container->Create<GoToMapDebugCommand>()->Init(mapId).Execute(); });
}

std::string PopupDebugSceneController::InstanceIdText() const {
  return "Instance ID Token:\n" + segmentationService->InstanceIdToken();
}

// The three kinds of entries.

void PopupDebugSceneController::RegisterButton(std::string label, std::function<void()> onClick,
                                               Colour colorTint) {
  ClickButton& button = *AddEntry(sceneRoot->buttonTemplate->Owner()).Get<ClickButton>();
  button.SetText(std::move(label));
  button.GetImage()->SetColour(colorTint);
  button.clicked.Add(std::move(onClick));
}

void PopupDebugSceneController::RegisterMultiButton(std::string label, int max,
                                                    const MultipleDebugButton::Action& onClick,
                                                    const MultipleDebugButton::TextOf& textOf,
                                                    const MultipleDebugButton::ColourOf& colourOf) {
  MultipleDebugButton& row = *AddEntry(sceneRoot->multiButtonTemplate->Owner()).Get<MultipleDebugButton>();
  row.InitView(std::move(label), max, textOf, colourOf);
  row.Register(onClick);
}

// A panel is as high as its lines, so a line break at the end would leave it half empty.
void PopupDebugSceneController::RegisterTextPanel(std::string_view text) {
  AddEntry(*sceneRoot->textPanelTemplate).FindBelow<Text>()->SetText(std::string(Trim(text)));
}

Object& PopupDebugSceneController::AddEntry(const Object& original) {
  Object& entry = Copy(original, original.Parent());
  entry.SetActive(true);
  buttons.push_back(&entry);
  return entry;
}

void PopupDebugSceneController::ClearEntries() {
  for (const Handle<Object>& entry : std::exchange(buttons, {}))
    if (entry) Destroy(*entry);
}

}  // namespace Vexo::Pimlo
