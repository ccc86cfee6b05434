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
  void Inject(Injector& i) override;

  // `session` is that of the level just played, or null. What it has won or opened is held back for the
  // animations.
  void Init(MapLevelButtonView& buttonView, MapLevel& level, const DedoduvaSession* session);

  void ExecuteButtonAction() override;
  // Shows the crown and the laurels, and then the new stars, which fly on to their counter. The tween is
  // empty when the win has brought nothing new.
  Tween PlayStarProgressAnimation(const MetaProgression& progression);

 private:
  Tween ShowFocusDetails(bool focused) override;
  void ShowPrizes(const MetaProgression& heldBack);
  Tween PlayStarUnlockAnimation(StarType star);

  Container* container = nullptr;
  MapStateService* mapStateService = nullptr;
  HudSceneController* hud = nullptr;

  Handle<MapLevelButtonView> view;
  MapLevel* mapLevel = nullptr;
  bool showSpeechBubble = false;
};

// One of the three places for a star on a level's button.
class StarView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  void SetStarUnlocked(bool isUnlocked);
  // The function is called when the star lands, which is at the first event of the clip.
  Tween PlayStarUnlockAnimation(std::function<void()> landed);

 private:
  Handle<Image> starImage;
  Asset<Sprite> lockedStarSprite, unlockedStarSprite;
  Asset<Clip> starUnlockClip;
};

// The template is `map/level_button`.
class MapLevelButtonView final : public LevelListButtonView {
 public:
  void Fields(FieldVisitor& f) override;

  // A level of a type that has no sprites keeps the authored ones.
  void SetButtonStateSprites(const MapLevel& level);
  StarView& GetStarView(StarType star) const { return *starViews.at(static_cast<std::size_t>(star)); }

  std::vector<Handle<StarView>> starViews;  // in the order of StarType
  Handle<Object> laurels, crown, introSpeechBubble;
  Handle<Text> introSpeechBubbleText;
  Asset<Clip> laurelsUnlockClip, crownUnlockClip;
  float speechScaleAnimationLength = 0.2f, unlockAnimationEndDelay = 0.35f;

 private:
  OrderedMap<MapLevelType, ControlSprites> backgrounds, solvedBackgrounds;
};

}  // namespace Vexo::Pimlo
