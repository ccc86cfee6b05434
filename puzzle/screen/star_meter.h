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
class MeterStarView final : public Component {
 public:
  enum class State { Open, Won, Failed };

  void Fields(FieldVisitor& f) override;
  void Show(State state);
  // Lets a part of the star swell for a moment. The previous swelling is completed first.
  void Punch(const Component& part, float amount);

  Handle<Text> amountLabel;
  Handle<Image> starImage;

 private:
  Handle<Image> icon, checkmark, failedImage;
  Asset<Sprite> starFilled, starEmpty;
  Colour fulfilledColor;  // of the icon, once the star is won or lost
  Colour fulfilledTextColor, failedTextColor;
  Tween punch;
};

class StarMeterView final : public Component, public ISoundPlayer {
 public:
  void Fields(FieldVisitor& f) override;
  void SetSoundService(ISoundService& service) override { soundService = &service; }

  ISoundService* soundService = nullptr;
  Handle<Object> starBar, starParent;
  Handle<Object> mainStarTextParent, mainStar;  // The second takes the place of the first.
  Handle<MeterStarView> turnsStarView, blasterStarView;
  Handle<MileStoneProgressBar> challengeProgress;
};

// Shows during a level how its three stars stand, or the medals of a challenge. It only shows: the stars
// are judged by MapStateService when the level is won.
class StarMeterController {
 public:
  StarMeterController(StarMeterView& view, const DedoduvaSession& session);

  void UpdateTurns(int turns);
  void IncrementBlasters();
  // Wins the star at once if so many blasters are enough for it.
  void ForeseeBlasters(int amount);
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
  void CelebrateAllStars();

  StarMeterView& view;
  const BaseLevel& level;
  const int turnsThreshold, blastersThreshold;
  const bool wasMastered;  // The win is saved before the meter shows it.
  int turnsLeft = 0, blastersFired = 0;
  bool areGoalsFulfilled = false;
  bool isTurnsStarSettled = false, isBlasterStarSettled = false;
  Lifetime lifetime;
};

// The three stars that a level has given so far, for the play popup.
class StarsProgress final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void Init(bool hasPuzzleSolvedStar, bool hasTurnsStar, bool hasBlastersStar);

 private:
  Handle<Image> puzzleSolvedStar, turnsStar, blastersStar;
  Handle<Object> puzzleSolvedCheckmark, turnsCheckmark, blastersCheckmark;
  Asset<Sprite> unlockedSprite, lockedSprite;
};

}  // namespace Vexo::Pimlo
