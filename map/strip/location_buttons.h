#pragma once

#include <string>

#include "map/strip/level_list_button.h"
#include "map/strip/strip_rules.h"

// SwitchLocationButtonController and EndOfContentButtonController drive the buttons at the ends of the level
// strip.
namespace Vexo::Pimlo {

class INavigator;
class MapStateService;
class SceneControllerService;
struct DedoduvaSession;

// Shows how many keys the player has and needs, as in "2/3".
class SwitchLocationRequirementsView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void UpdateAmount(int amount, int required);

 private:
  Handle<Text> amountLabel;
  Asset<TextLook> meetRequirement, notMeetRequirement;
};

// The template is `map/switch_location_button`.
class SwitchLocationButtonView final : public LevelListButtonView {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Object> unlockedImage;  // an arrow that points to the right
  Handle<SwitchLocationRequirementsView> requirements;
};

// Leads back to the previous location, which is always open, or on to the next one.
class SwitchLocationButtonController final : public LevelListButtonController {
 public:
  void Inject(Injector& i) override;

  void InitPrevious(SwitchLocationButtonView& buttonView);
  // `session` is that of the level just played, or null.
  void InitNext(SwitchLocationButtonView& buttonView, const DedoduvaSession* session);

  void ExecuteButtonAction() override;
  Tween PlayButtonUnlockAnimation() override;
  Task<bool> CompleteUnlock() override;

  // Is raised when only keys are missing for the next location. The arguments are the keys held and the keys
  // required.
  Event<int, int> keysMissing;

 private:
  void Init(SwitchLocationButtonView& buttonView, std::string mapId, std::string_view labelKey);
  Tween ShowFocusDetails(bool focused) override;
  bool TryShowRequirementOverlay();
  void SwitchLocation(bool debug);

  MapStateService* mapStateService = nullptr;
  INavigator* navigator = nullptr;

  Handle<SwitchLocationButtonView> view;
  std::string switchToMapId;
  RoadAhead road;
  // True while the next location has just opened and the button still looks locked.
  bool needsUnlockAnimation = false;
};

// The template is `map/end_of_content_button`.
class EndOfContentButtonView final : public LevelListButtonView {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Object> comingSoonPanel;
};

// This button stands after the last level of the game, and says that more is coming.
class EndOfContentButtonController final : public LevelListButtonController {
 public:
  void Inject(Injector& i) override;
  // `session` is that of the level just played, or null.
  void Init(EndOfContentButtonView& buttonView, const DedoduvaSession* session);

  void ExecuteButtonAction() override;
  Task<bool> CompleteUnlock() override;

 private:
  Tween ShowFocusDetails(bool focused) override;

  MapStateService* mapStateService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;

  Handle<EndOfContentButtonView> view;
};

}  // namespace Vexo::Pimlo
