#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "map/key_sights/key_sight_state.h"
#include "platform/async/completion.h"
#include "platform/async/lifetime.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"
#include "ui/popups/popup_stack_service.h"

namespace Vexo::Pimlo {

class BaseLevel;
class FloatingKeySightController;
class FloatingUiController;
class IEventSystemService;
class IKeySightHost;
class ISoundService;
class KeySightCameraFocus;
class KeySightGameView;
class LocalizationService;
class MapCameraSceneController;
class MapFlowTimer;
class MapStateService;
class SceneControllerService;
struct UnlockKeySightResult;

// KeySightController runs one key sight of the current location. It keeps the landmark and its floating
// button in step with the player's progress, and leads through the unlock: the popup, the painting and the
// rewards.
class KeySightController final : public IStackAddedListener, public IEmptyStackListener {
 public:
  void Inject(Injector& i);

  void Init(const KeySightConfig& keySightConfig, KeySightGameView& view, ChallengeLevel& challengeLevel);
  void SetFloatingUiController(FloatingKeySightController& floatingButton, IKeySightHost& mapUi);
  void Dispose();

  const KeySightConfig& Config() const { return *config; }
  ChallengeLevel& Challenge() const { return *challenge; }
  const KeySightCameraFocus& CameraFocus() const;
  KeySightState CurrentState() const { return state; }
  bool IsUnlocked() const { return state >= KeySightState::KeyAvailable; }
  bool NeedsNote() const { return state == KeySightState::KeyAvailable; }
  // True when the level just played has brought enough stars, and the floating button does not show that yet.
  // In spite of the name, the key sight is still locked.
  bool IsJustUnlocked() const { return isJustUnlocked; }

  // Does what a tap on the floating button does: it zooms in on an unlocked key sight, and opens the popup of
  // a locked one.
  void OnUiButtonClicked();
  // Returns the object of the floating button.
  Object& Button() const;
  Object& HighlightButton(bool highlight) const;
  // Turns the tag gold. Call it only while `IsJustUnlocked` is true.
  Tween PlayMeetRequirementAnimation(bool withSound);

  // These run between the painting and the rewards, the last one added first.
  void AddCommandToUnlockAnimation(std::function<Task<>()> command);
  // Ends when the player has unlocked the key sight and seen its rewards.
  Task<> WaitForRewardAnimationDone() const { return rewardAnimationDone.Wait(); }

 private:
  void OnAddedToStack(IPopupSceneController*) override { UpdateView(); }
  void OnEmptyStack() override;
  void UpdateState();
  void UpdateView();

  Task<> OpenKeysightPopup();
  Task<> PlayKeysightUnlockAnimation();
  Task<> ShowRewards(UnlockKeySightResult unlocked);

  Container* container = nullptr;
  MapStateService* mapStateService = nullptr;
  LocalizationService* localizationService = nullptr;
  PopupStackService* popupStackService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  ISoundService* soundService = nullptr;
  MapCameraSceneController* mapCamera = nullptr;

  const KeySightConfig* config = nullptr;
  ChallengeLevel* challenge = nullptr;
  Handle<KeySightGameView> gameView;
  // These two are null until the map's interface is set up.
  FloatingKeySightController* uiController = nullptr;
  IKeySightHost* host = nullptr;

  KeySightState state = KeySightState::Locked;
  bool isJustUnlocked = false;
  std::vector<std::function<Task<>()>> commands;
  Completion<> rewardAnimationDone;
  Lifetime lifetime;
};

// The key sights call the map's interface through this, because it stands in a higher folder.
class IKeySightHost {
 public:
  virtual ~IKeySightHost() = default;

  // The player wants a closer look at an unlocked key sight.
  virtual void ZoomIn(KeySightController& keySight) = 0;
  // The key sight has been unlocked, and the camera is on its way there. The interface is zoomed in from now
  // on, but shows nothing until `EndUnlock`, whatever popups come and go.
  virtual void ZoomIntoKeySight(KeySightController& keySight) = 0;
  // The rewards have been shown. It is time for the zoom-in view.
  virtual void EndUnlock() = 0;
};

// Holds a controller for each key sight of the current location, in the order of the configuration.
class KeySightControllerProvider {
 public:
  void Inject(Injector& i);

  // The controllers work until the map's lifetime ends. A key sight without a view is reported and left out,
  // and so are all of them in a location without challenges.
  void Init(Lifetime& mapLifetime, const std::vector<Handle<KeySightGameView>>& gameViews);
  void CreateFloatingButtons(FloatingUiController& floatingUi, IKeySightHost& host);

  const std::vector<std::shared_ptr<KeySightController>>& KeySightControllers() const { return controllers; }
  // These return null when there is no such key sight.
  KeySightController* GetController(std::string_view id) const;
  KeySightController* GetController(const BaseLevel& level) const;
  int GetUnlockCount() const;

  // Turns the tags gold, one after the other, of all key sights for which `IsJustUnlocked` is true.
  Tween PlayMeetRequirementAnimations();

 private:
  Container* container = nullptr;
  Content* content = nullptr;
  MapStateService* mapStateService = nullptr;
  MapFlowTimer* mapFlowTimer = nullptr;

  std::vector<std::shared_ptr<KeySightController>> controllers;
};

}  // namespace Vexo::Pimlo
