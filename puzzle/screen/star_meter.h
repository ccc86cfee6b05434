#pragma once

#include <optional>

#include "app/sound/sound_service.h"
#include "platform/async/lifetime.h"
#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "platform/motion/tween.h"
#include "puzzle/views/names.h"

namespace Vexo::Pimlo {

// StarMeterController runs the meter above the stage. StarsProgress shows a level's stars in the play popup.

class BaseLevel;
class MileStoneProgressBar;
struct DedoduvaSession;

// One of the two stars that ask for more than a solved level, with its icon and number.
class MeterStarView final : public Platform::Component {
 public:
  enum class State { Open, Won, Failed };

  void Fields(Platform::FieldVisitor& f) override;
  void Show(State state);
  // Lets a part of the star swell for a moment. The previous swelling is completed first.
  void Punch(const Platform::Component& part, float amount);

  Platform::Handle<Platform::Text> amountLabel;
  Platform::Handle<Platform::Image> starImage;

 private:
  Platform::Handle<Platform::Image> icon, checkmark, failedImage;
  Platform::Asset<Platform::Sprite> starFilled, starEmpty;
  Colour fulfilledColor;  // of the icon, once the star is won or lost
  Colour fulfilledTextColor, failedTextColor;
  Tween punch;
};

class StarMeterView final : public Platform::Component, public ISoundPlayer {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void SetSoundService(ISoundService& service) override { soundService = &service; }

  ISoundService* soundService = nullptr;
  Platform::Handle<Object> starBar, starParent;
  Platform::Handle<Object> mainStarTextParent, mainStar;  // The second takes the place of the first.
  Platform::Handle<MeterStarView> turnsStarView, blasterStarView;
  Platform::Handle<MileStoneProgressBar> challengeProgress;
};

// Shows during a level how its three stars stand, or the medals of a challenge. It only shows: the stars
// are judged by MapStateService when the level is won.
class StarMeterController {
 public:
  StarMeterController(StarMeterView& view, const DedoduvaSession& session);

  void UpdateTurns(int turns);
  void IncrementBlasters();
  // The stars are settled one after the other. Blasters that are left will still fire, so their star stays
  // open until `LevelEnd`.
  void GoalsFulfilled(bool hasBlastersOnBoard);
  void LevelEnd();
  void Hide();

 private:
  bool ShowsStars() const;
  bool HasEnoughTurns() const { return turnsLeft >= turnsThreshold; }
  int BlastersToFire() const { return blastersThreshold - blastersFired; }
  void ShowBlasters();
  void SettleTurnsStar();
  void SettleBlasterStar();

  StarMeterView& view;
  const BaseLevel& level;
  const int turnsThreshold, blastersThreshold;
  int turnsLeft = 0, blastersFired = 0;
  bool areGoalsFulfilled = false;
  bool isTurnsStarSettled = false, isBlasterStarSettled = false;
  Platform::Lifetime lifetime;
};

// The three stars that a level has given so far, for the play popup.
class StarsProgress final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Init(bool hasPuzzleSolvedStar, bool hasTurnsStar, bool hasBlastersStar);

 private:
  Platform::Handle<Platform::Image> puzzleSolvedStar, turnsStar, blastersStar;
  Platform::Handle<Object> puzzleSolvedCheckmark, turnsCheckmark, blastersCheckmark;
  Platform::Asset<Platform::Sprite> unlockedSprite, lockedSprite;
};

}  // namespace Vexo::Pimlo
