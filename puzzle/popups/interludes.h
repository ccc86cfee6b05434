#pragma once

#include <memory>

#include "app/core/command.h"
#include "platform/canvas/text.h"
#include "ui/popups/popup_scene_controller.h"

// Two short scenes that tell what an attempt has cost. Both end by themselves.
namespace Vexo::Pimlo {

class LocalizationService;
class ResourcesStateService;
class RestedBonusStateService;
class RestedPanelView;
class SceneControllerService;
struct DedoduvaSession;

class RestedBonusTransitionSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  float maxShowTime = 2;  // in seconds, from the end of the opening
  Handle<RestedPanelView> rbsView;
  Handle<Text> description;
  Handle<Button> button;
};

// The last stamina is spent, and the troupe falls asleep. A tap skips it.
class RestedBonusTransitionSceneController final
    : public PopupSceneController<RestedBonusTransitionSceneRoot> {
 public:
  void Inject(Injector& i) override;

  // Ends when it has closed.
  Task<PopupResult> SayGoodNight();

 private:
  void Fill();
  void AddListeners() override;
  Task<> FallAsleep();

  Container* container = nullptr;
  LocalizationService* localizationService = nullptr;
  RestedBonusStateService* restedBonusStateService = nullptr;
};

// Shows that scene if the bound attempt took the last stamina, and none has come back since.
class TryShowRestedBonusTransitionCommandAsync final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(sceneControllerService, resourcesStateService, session); }

 private:
  Task<> ExecuteInternal() override;

  SceneControllerService* sceneControllerService = nullptr;
  ResourcesStateService* resourcesStateService = nullptr;
  std::shared_ptr<DedoduvaSession> session;
};

class BrokenBoneSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Asset<Clip> brokenBoneAnimation;  // It is played on the root's object.
};

// In the lives test, a life is lost: its bolt snaps, and the goose swoons.
class BrokenBoneSceneController final : public PopupSceneController<BrokenBoneSceneRoot> {
 public:
  // Ends when it has closed.
  Task<PopupResult> PlayBrokenBoneAnimation();

 private:
  void AddListeners() override;
};

}  // namespace Vexo::Pimlo
