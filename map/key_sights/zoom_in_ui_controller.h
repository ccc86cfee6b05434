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
class ZoomInUIView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Object> root;  // is active while the view is open
  Handle<MapInputReceiver> inputReceiver;
  Handle<ClickButton> closeButton, arrowLeft, arrowRight;
  Handle<Object> arrowParent, labelParent;
  Handle<Text> label;
  Handle<Group> topBackground, bottomBackground;
  Handle<ChallengeLevelButtonView> challengeButton;
  Handle<MileStoneProgressBar> challengeProgress;
};

class ZoomInUIController {
 public:
  void Inject(Injector& i);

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
  Tween Hide();

  Event<> closing;   // The player has pressed the close button.
  Event<> zoomedIn;  // The view has opened.

 private:
  // A part that slides between its place and the mirror image of that.
  struct Sliding {
    Handle<Object> object;
    Vec2 shown, hidden;

    Tween In() const;
    Tween Out() const;
  };

  Task<> Open(float delay);
  Tween OpenAnimation(float delay);
  void AddListeners();
  void UpdateLabelAndArrows();
  // Returns the next unlocked key sight in the direction -1 or 1, or null.
  KeySightController* Neighbour(int direction) const;
  void OnMove(Vec2 from, Vec2 to);
  void MoveToNeighbour(int direction);

  MapCameraSceneController* mapCamera = nullptr;
  KeySightControllerProvider* keySightControllerProvider = nullptr;
  LocalizationService* localizationService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  ITutorialService* tutorialService = nullptr;

  Handle<ZoomInUIView> view;
  Sliding label, closeButton, top, bottom, arrowLeft, arrowRight;
  ChallengeLevelButtonController challengeButton;
  KeySightController* current = nullptr;
  bool justUnlocked = false, hasNewMedal = false;
  std::optional<float> swipeStart;  // the x at which the present drag began
  Lifetime listeners;
  Lifetime transition;  // Owns the opening, the closing or the move to a neighbour.
};

}  // namespace Vexo::Pimlo
