#pragma once

#include <string>

#include "app/core/command.h"
#include "platform/base/version.h"
#include "platform/canvas/text.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

class AppInfo;
class GameStateInfoService;
class IConfigService;
class IGameStateService;
class LocalizationService;
class MapFlowTimer;
class MapStateService;
class RewardBundleService;
class SceneControllerService;

// CheckUpdateNoteCommand shows the note about a new version of the application, at the first check after the
// update.
class CheckUpdateNoteCommand final : public CommandAsync {
 public:
  void Inject(Injector& i) override;

 private:
  Task<> ExecuteInternal() override;

  IConfigService* configService = nullptr;
  AppInfo* appInfo = nullptr;
  GameStateInfoService* gameStateInfoService = nullptr;
  IGameStateService* gameStateService = nullptr;
  MapStateService* mapStateService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  MapFlowTimer* mapFlowTimer = nullptr;
};

// Tells whether the application has reached the note's version since the last check. Only the major and minor
// numbers count. A player on the first level is new, and gets no note.
bool IsUpdateNoteDue(const Version& note, const Version& lastChecked, const Version& application,
                     int globalLevelNumber);

class PopupUpdateNoteSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> titleText, bodyText;
  Handle<ClickButton> okButton;
};

// This popup shows the note. Only its button closes it, and that grants the gift. A note with a gift stays
// due until then.
class PopupUpdateNoteSceneController final : public PopupSceneController<PopupUpdateNoteSceneRoot> {
 public:
  void Inject(Injector& i) override;

  // Ends when the popup is hidden again. An empty id stands for a note without a gift.
  Task<> ShowAndAwait(std::string rewardId);
  using PopupBehaviour::ShowAndAwait;

 private:
  void AddListeners() override;
  Task<> Confirm();
  Task<> GrantReward();

  AppInfo* appInfo = nullptr;
  LocalizationService* localizationService = nullptr;
  RewardBundleService* rewardBundleService = nullptr;
  IGameStateService* gameStateService = nullptr;
  GameStateInfoService* gameStateInfoService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;

  std::string giftId;
};

}  // namespace Vexo::Pimlo
