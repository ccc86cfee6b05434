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

// One key sight of the location that the map shows. It keeps the landmark and its floating button in step
// with the player's progress, and leads through the unlock: the popup, the painting and the rewards.
class KeySightController final : public IStackAddedListener, public IEmptyStackListener {
 public:
  void Inject(Platform::Injector& i);

  void Init(const KeySightConfig& keySightConfig, KeySightGameView& view, ChallengeLevel& challengeLevel);
  void SetFloatingUiController(FloatingKeySightController& floatingButton, IKeySightHost& mapUi);
  void Dispose();

  const KeySightConfig& Config() const { return *config; }
  ChallengeLevel& Challenge() const { return *challenge; }
  const KeySightCameraFocus& CameraFocus() const;
  KeySightState CurrentState() const { return state; }
  bool IsUnlocked() const { return state >= KeySightState::KeyAvailable; }
  bool NeedsNote() const { return state == KeySightState::KeyAvailable; }
  // The level that was just played has brought the stars, and the floating button has yet to show that.
  bool IsJustUnlocked() const { return isJustUnlocked; }

  // What a tap on the floating button does: it zooms in on an unlocked key sight, and opens the popup of
  // another.
  void Click();
  // The floating button's object.
  Platform::Object& Button() const;
  Platform::Object& HighlightButton(bool highlight) const;
  // For a key sight that `IsJustUnlocked`.
  Platform::Tween PlayMeetRequirementAnimation(bool withSound);

  // These run between the painting and the rewards, the last one added first.
  void AddCommandToUnlockAnimation(std::function<Platform::Task<>()> command);
  // Ends when the player has unlocked the key sight and seen its rewards.
  Platform::Task<> WaitForRewardAnimationDone() const { return rewardAnimationDone.Wait(); }

 private:
  void OnAddedToStack(IPopupSceneController*) override { UpdateView(); }
  void OnEmptyStack() override;
  void UpdateState();
  void UpdateView();

  Platform::Task<> OpenKeySightPopup();
  Platform::Task<> PlayUnlockAnimation();
  Platform::Task<> ShowRewards(UnlockKeySightResult unlocked);

  Platform::Container* container = nullptr;
  MapStateService* mapStateService = nullptr;
  LocalizationService* localizationService = nullptr;
  PopupStackService* popupStackService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  ISoundService* soundService = nullptr;
  MapCameraSceneController* mapCamera = nullptr;

  const KeySightConfig* config = nullptr;
  ChallengeLevel* challenge = nullptr;
  Platform::Handle<KeySightGameView> gameView;
  // These two are null until the map's interface is set up.
  FloatingKeySightController* uiController = nullptr;
  IKeySightHost* host = nullptr;

  KeySightState state = KeySightState::Locked;
  bool isJustUnlocked = false;
  std::vector<std::function<Platform::Task<>()>> commands;
  Platform::Completion<> rewardAnimationDone;
  Platform::Lifetime lifetime;
};

// What the key sights need of the map's interface.
class IKeySightHost {
 public:
  virtual ~IKeySightHost() = default;

  // The player wants a closer look at an unlocked key sight.
  virtual void ZoomIn(KeySightController& keySight) = 0;
  // The key sight has been unlocked, and the camera is on its way there. The interface is zoomed in from now
  // on, but shows nothing until `EndUnlock`, whatever popups come and go.
  virtual void BeginUnlock(KeySightController& keySight) = 0;
  // The rewards have been shown. It is time for the zoom-in view.
  virtual void EndUnlock() = 0;
};

// Has a controller for each key sight of the location that the map shows, in the order of the configuration.
class KeySightControllerProvider {
 public:
  void Inject(Platform::Injector& i);

  // The controllers work until the map's lifetime ends. A key sight that lacks its view, or any challenge, is
  // reported and left out.
  void Init(Platform::Lifetime& mapLifetime,
            const std::vector<Platform::Handle<KeySightGameView>>& gameViews);
  void CreateFloatingButtons(FloatingUiController& floatingUi, IKeySightHost& host);

  const std::vector<std::shared_ptr<KeySightController>>& KeySightControllers() const { return controllers; }
  // These give null when there is no such key sight.
  KeySightController* GetController(std::string_view id) const;
  KeySightController* GetController(const BaseLevel& level) const;
  int GetUnlockCount() const;

  // The floating buttons of those that are just unlocked turn gold, one after the other.
  Platform::Tween PlayMeetRequirementAnimations();

 private:
  Platform::Container* container = nullptr;
  Platform::Content* content = nullptr;
  MapStateService* mapStateService = nullptr;
  MapFlowTimer* mapFlowTimer = nullptr;

  std::vector<std::shared_ptr<KeySightController>> controllers;
};

}  // namespace Vexo::Pimlo
