#pragma once

#include <vector>

#include "map/strip/level_list_button.h"
#include "state/levels/level.h"

namespace Vexo::Pimlo {

class HudSceneController;
class MapLevelButtonView;
class MapStateService;
struct DedoduvaSession;

// MapLevelButtonController drives the button of a normal level. It shows the number, the difficulty and what
// the player has won there.
class MapLevelButtonController final : public LevelListButtonController {
 public:
  void Inject(Platform::Injector& i) override;

  // `session` is that of the level just played, or null. What it has won or opened is held back for the
  // animations.
  void Init(MapLevelButtonView& buttonView, MapLevel& level, const DedoduvaSession* session);

  void ExecuteButtonAction() override;
  // Shows the crown and the laurels, and then the new stars, which fly on to their counter. The tween is
  // empty when the win has brought nothing new.
  Platform::Tween PlayStarProgressAnimation(const MetaProgression& progression);

 private:
  Platform::Tween ShowFocusDetails(bool focused) override;
  void ShowPrizes(const MetaProgression& heldBack);
  Platform::Tween PlayStarUnlockAnimation(StarType star);

  Platform::Container* container = nullptr;
  MapStateService* mapStateService = nullptr;
  HudSceneController* hud = nullptr;

  Platform::Handle<MapLevelButtonView> view;
  MapLevel* mapLevel = nullptr;
  bool showSpeechBubble = false;
};

// One of the three places for a star on a level's button.
class StarView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  void SetStarUnlocked(bool isUnlocked);
  // The function is called when the star lands, which is at the first event of the clip.
  Platform::Tween PlayStarUnlockAnimation(std::function<void()> landed);

 private:
  Platform::Handle<Platform::Image> starImage;
  Platform::Asset<Platform::Sprite> lockedStarSprite, unlockedStarSprite;
  Platform::Asset<Platform::Clip> starUnlockClip;
};

// The template is `map/level_button`.
class MapLevelButtonView final : public LevelListButtonView {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  // A level of a type that has no sprites keeps the authored ones.
  void SetButtonStateSprites(const MapLevel& level);
  StarView& GetStarView(StarType star) const { return *starViews.at(static_cast<std::size_t>(star)); }

  std::vector<Platform::Handle<StarView>> starViews;  // in the order of StarType
  Platform::Handle<Platform::Object> laurels, crown, introSpeechBubble;
  Platform::Handle<Platform::Text> introSpeechBubbleText;
  Platform::Asset<Platform::Clip> laurelsUnlockClip, crownUnlockClip;
  float speechScaleAnimationLength = 0.2f, unlockAnimationEndDelay = 0.35f;

 private:
  Platform::OrderedMap<MapLevelType, Platform::ControlSprites> backgrounds, solvedBackgrounds;
};

}  // namespace Vexo::Pimlo
