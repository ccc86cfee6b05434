#pragma once

#include <optional>
#include <vector>

#include "map/key_sights/challenge_level_button_controller.h"
#include "state/seams/tutorial_service.h"

namespace Vexo::Pimlo {

// ZoomInUIController runs the view that is shown while the camera is zoomed in on an unlocked key sight. It
// has the name, the challenge, and arrows to the other unlocked key sights.

class IEventSystemService;
class KeySightController;
class KeySightControllerProvider;
class MapCameraSceneController;
class MapInputReceiver;
class MileStoneProgressBar;

// The tutorials get this when the zoom-in view has opened.
struct KeysightTutorialInData final : BaseTutorialInData {
  const ChallengeLevel* challengeLevel = nullptr;
};

// The template is `map/zoom_in_view`. Its parts are authored where they are shown. To hide, each slides to
// the mirror image of that place on the other side of its anchor.
class ZoomInUIView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<Platform::Object> root;  // is active while the view is open
  Platform::Handle<MapInputReceiver> inputReceiver;
  Platform::Handle<ClickButton> closeButton, arrowLeft, arrowRight;
  Platform::Handle<Platform::Object> arrowParent, labelParent;
  Platform::Handle<Platform::Text> label;
  Platform::Handle<Platform::Group> topBackground, bottomBackground;
  Platform::Handle<ChallengeLevelButtonView> challengeButton;
  Platform::Handle<MileStoneProgressBar> challengeProgress;
};

class ZoomInUIController {
 public:
  void Inject(Platform::Injector& i);

  void Init(ZoomInUIView& zoomInView);
  void Dispose();

  // `session` is that of the level just played, or null. A medal that it has won is shown at the next
  // opening.
  void SetKeySight(KeySightController& keySight, bool isJustUnlocked, const DedoduvaSession* session);
  // Returns null before the first key sight is set.
  KeySightController* CurrentKeySight() const { return current; }
  // True when the view was opened by an unlock, until the player moves on to another key sight.
  bool JustUnlocked() const { return justUnlocked; }

  // The input gate is closed until the view is open.
  void Show(float delay);
  Platform::Tween Hide();

  Platform::Event<> closing;   // The player has pressed the close button.
  Platform::Event<> zoomedIn;  // The view has opened.

 private:
  // A part that slides between its place and the mirror image of that.
  struct Sliding {
    Platform::Handle<Platform::Object> object;
    Platform::Vec2 shown, hidden;

    Platform::Tween In() const;
    Platform::Tween Out() const;
  };

  Platform::Task<> Open(float delay);
  Platform::Tween OpenAnimation(float delay);
  void AddListeners();
  void UpdateLabelAndArrows();
  // Returns the next unlocked key sight in the direction -1 or 1, or null.
  KeySightController* Neighbour(int direction) const;
  void OnMove(Platform::Vec2 from, Platform::Vec2 to);
  void MoveToNeighbour(int direction);

  MapCameraSceneController* mapCamera = nullptr;
  KeySightControllerProvider* keySightControllerProvider = nullptr;
  LocalizationService* localizationService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  ITutorialService* tutorialService = nullptr;

  Platform::Handle<ZoomInUIView> view;
  Sliding label, closeButton, top, bottom, arrowLeft, arrowRight;
  ChallengeLevelButtonController challengeButton;
  KeySightController* current = nullptr;
  bool justUnlocked = false, hasNewMedal = false;
  std::optional<float> swipeStart;  // the x at which the present drag began
  Platform::Lifetime listeners;
  Platform::Lifetime transition;  // Owns the opening, the closing or the move to a neighbour.
};

}  // namespace Vexo::Pimlo
