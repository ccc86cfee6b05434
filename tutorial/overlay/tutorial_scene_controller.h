#pragma once

#include <optional>
#include <string_view>

#include "app/life/back_button_service.h"
#include "app/scene/scene_controller.h"
#include "platform/canvas/controls.h"
#include "tutorial/overlay/overlay_views.h"

namespace Vexo::Pimlo {

// TutorialSceneController shows the steps of the tutorials over all screens, and decides which touches get
// through.

class IEventSystemService;
class ISoundService;
class LocalizationService;

// What moves a tutorial on.
enum class TutorialSteppingMode {
  None,           // a tap on the target, if there is one; the overlay takes no touches
  ScreenClick,    // a tap anywhere
  MaskClick,      // a tap on the target in the mask's hole; nothing else can be touched
  ArrowClick,     // a tap on the target at which the arrow points; nothing else can be touched
  Dedoduva,       // the tutorial's own test, after every tick of the engine
  CustomTrigger,  // further trigger data
};
// Whether the mode waits for a tap that the overlay reports.
inline bool IsTutorialControlled(TutorialSteppingMode mode) {
  return mode <= TutorialSteppingMode::ArrowClick;
}

// The shapes of the hole. Those that are in use have a sprite in content/libraries/tutorial/masks.json.
ENUMERATION(TutorialMask, ByName, BasicMatch, LineBlasterMatch, SmartBlasterMatch, BombBlasterMatch,
            ColorBombMatch, HorizontalSwap, UISmoothSquare, SingleSquare, AnyDirectionMatch, SecondStar,
            ThirdStar, Turns, Boxes, Donut, PowerUpBar, VerticalSwap, RoundSquare);
using MaskAssetsLib = EnumSpriteLibrary<TutorialMask>;

class TutorialSceneRoot final : public SceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Button> blockUI;  // over the whole screen
  Handle<TutorialClickAreaView> clickArea;
  Handle<TutorialArrowView> arrow;
  Handle<TutorialMaskView> mask;
  Handle<TutorialPanelView> panel;
  Handle<TutorialHandView> hand;
  Asset<MaskAssetsLib> maskAssetsLib;
};

// The overlay on which all tutorials draw. A step says what moves it on, adds its parts, and plays them:
//
//   overlay->SetStepMode(TutorialSteppingMode::ArrowClick)
//       .AddPanel(LocaKeys::Tutorial_NextMap_Body1, 0.35f)
//       .AddArrow(button, ArrowAnchor::UpperRight)
//       .Play();
//
// A part stays until it is replaced or removed. The *target* is the element that mask or arrow were last put
// on: a tap on its button does what it always does, and is then reported as `clicked`.
class TutorialSceneController final : public SceneController<TutorialSceneRoot>,
                                      public IDontDestroyOnLoad,
                                      public IBackButtonHandler {
 public:
  using Target = Handle<Object>;

  void Inject(Injector& i) override;
  void Init();

  void StartTutorial();
  // Takes all parts away, each with its animation.
  Task<> Hide();
  // Takes all parts away at once. A task that waits for `Hide` gets `Cancelled`.
  void Abort();

  TutorialSceneController& SetStepMode(TutorialSteppingMode newMode);
  TutorialSteppingMode StepMode() const { return mode; }
  // The click mask takes all touches but those on the target. The mode switches it, and these overrule that.
  TutorialSceneController& SetEnabledClickMask(bool isEnabled);
  // Until the next target is set, only touches near the spot get through.
  TutorialSceneController& SetClickMask(ScreenSpot spot);

  // `percentage` is the share of the screen's height that lies above the middle of the card.
  TutorialSceneController& AddPanel(std::string_view key, float percentage, std::string_view headerKey = {},
                                    std::vector<std::string> images = {});
  // Sizes, offsets and distances are in units of the canvas.
  TutorialSceneController& AddMask(const Target& newTarget, TutorialMask mask, Vec2 size, Vec2 offset = {});
  // The sprite is drawn in squares of the board, whose width is asked in every frame.
  TutorialSceneController& AddDedoduvaMask(ScreenSpot spot, TutorialMask mask,
                                           std::function<float()> squareWidth);
  TutorialSceneController& AddMaskBackground();
  // With a `distanceToCenter` of 1 the arrow's tip stands on the target's rim.
  TutorialSceneController& AddArrow(const Target& newTarget, ArrowAnchor anchor, float distanceToCenter = 1,
                                    Vec2 offset = {});
  // The tip stands on the spot, and there is no target any more.
  TutorialSceneController& AddArrow(ScreenSpot spot, ArrowAnchor anchor);
  TutorialSceneController& AddSwipeHand(ScreenSpot start, ScreenSpot end);
  TutorialSceneController& AddDoubleTapHand(ScreenSpot spot);
  TutorialSceneController& RemovePanel();
  TutorialSceneController& RemoveMask();
  TutorialSceneController& RemoveArrow();
  TutorialSceneController& RemoveHand();
  // Keeps the input gate closed until the parts that were added or removed have finished moving.
  void Play();

  // The size at which an element is seen, in units of the canvas.
  Vec2 SizeOf(const Target& element) const;

  Event<> clicked;
  // The step waits for a tap that the player cannot make: its target is gone, disabled or covered.
  Event<> targetLost;

 private:
  bool OnBackButtonPressed() override;

  Task<> AwaitParts();
  ScreenSpot SpotOf(const Target& element, Vec2 offset) const;
  TutorialSceneController& ShowArrow(ScreenSpot spot, ArrowAnchor anchor, Vec2 targetSize);
  void Hook(const Target& newTarget);
  Task<> WatchTarget();
  bool CanTargetBeTapped() const;
  bool WaitsForTarget() const;
  void DisableAllClickZones();

  IBackButtonService* backButtonService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  ISoundService* soundService = nullptr;
  LocalizationService* localizationService = nullptr;

  TutorialSteppingMode mode = TutorialSteppingMode::None;
  bool isStepShown = false;      // from `SetStepMode` until `Hide` or `Abort`
  std::vector<AnyTask> tasks;    // the animations that the next `Play` waits for
  Lifetime playing, targetHook;  // They end with `Abort`; the second also with the next target.
};

}  // namespace Vexo::Pimlo
