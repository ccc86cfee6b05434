#pragma once

#include <vector>

#include "app/config/currency.h"
#include "engine/entities/game_terms.h"
#include "platform/canvas/forward.h"
#include "platform/motion/forward.h"
#include "platform/record/containers.h"
#include "state/player/reward.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// RewardAnimationSceneController is the reveal: the popup that presents rewards to the player.

class CollectibleView;
class IEventSystemService;
class LocalizationService;
class SceneControllerService;
class SummaryView;
class TransitionScreenController;

// What the rewards come out of. Without a chest it is a gift box.
ENUMERATION(RewardAnimationIntroType, Plain, None, Chest);

// How a reveal is staged.
struct RevealStyle {
  enum class Background {
    Theatre,   // It covers the screen. Only this background has a summary of several rewards.
    Darkened,  // The present screen is seen through a dark cover.
    Clear,
  };

  Background background = Background::Theatre;
  RewardAnimationIntroType introType = RewardAnimationIntroType::None;
  bool skipSummary = false;
  // The coin counter goes back to its value before the claim, and counts up as the coins fly in.
  bool updateCurrencyDisplay = true;
  // A crown is shown above the rewards, and the reveal ends behind the closed iris, which the caller opens.
  bool isCrownRewards = false;
};

class RewardAnimationSceneRoot final : public PopupSceneRoot {
 public:
  using Animator = Handle<Vexo::Animator>;

  void Fields(FieldVisitor& f) override;
  // Returns the animator that shows this kind of reward. It is null for a reward without a picture, such as
  // an unknown card.
  Animator AnimatorOf(const Reward& reward) const;

  Handle<Object> transparentBackground, opaqueBackground, chest, gift;
  Handle<Button> continueButton;
  Animator introAnimator;  // It sets the stage up and takes it down.
  Animator houseAnimator;  // It throws each reward out of the box, and lets puppets and audience cheer.

  Handle<Object> prizes;  // the parent of all rewards
  float prizeScaleBelowCrown = 1;
  Handle<Image> coinPile;
  Handle<CollectibleView> collectibleView;
  std::vector<Handle<Text>> rewardCountLabels;

  Handle<Object> totalRewardParent, crown;
  Handle<Text> totalRewardCountLabel, tapLabel, rewardDescription;
  Handle<SummaryView> summaryView;

 private:
  OrderedMap<CurrencyType, Animator> currencyAnimators;
  OrderedMap<Dedoduva::PowerUpType, Animator> powerUpAnimators;
  OrderedMap<Dedoduva::BoosterType, Animator> boosterAnimators;
  Animator collectibleAnimator;
};

// Shows rewards that are claimed already, one after the other. A tap skips the present step. RevealRewards
// is the usual way to use it.
class RewardAnimationSceneController final : public PopupSceneController<RewardAnimationSceneRoot> {
 public:
  void Inject(Injector& i) override;

  // Ends when the popup is hidden again. The summary waits for a tap, so the caller must not block the input.
  Task<> ShowAndAwait(std::vector<Reward> rewards, RevealStyle style = RevealStyle());
  using PopupBehaviour::ShowAndAwait;

  Pimlo::HudGroupType HudGroupType() const override { return HudGroupType::CoinsOverlay; }
  bool ShouldUpdateHud() const override { return false; }
  // The shop would open over the rewards, and go with them.
  bool LeadsToShop() const override { return false; }

 private:
  Tween OpenAnimation() override { return {}; }
  Tween CloseAnimation() override { return {}; }

  void SetStage(const RevealStyle& style);
  void UpdateCoinCounter();
  void ShowCount(std::size_t current, std::size_t total);

  Task<> Perform(std::vector<Reward> rewards, RevealStyle style);
  Task<> PlayIntro(RewardAnimationIntroType introType);
  Task<> PlayReward(Reward reward);
  Task<> PlayCurrency(Reward reward, Handle<Animator> animator);
  Tween FlyToCounter(const Reward& reward, const Object& from);
  Task<> PlaySummary(std::vector<Reward> rewards);

  Container* container = nullptr;
  LocalizationService* localizationService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  TransitionScreenController* transitionScreenController = nullptr;

  CancelSource skip;    // A tap cancels it. Each step has a new one.
  int coinsToCome = 0;  // These coins are claimed, but the counter must not show them yet.
};

// Loads the reveal and shows the rewards, if there are any. Like every question to a popup, the wait throws
// `Cancelled` when another screen takes the reveal away.
Task<> RevealRewards(SceneControllerService* sceneControllerService, std::vector<Reward> rewards,
                     RevealStyle::Background background = RevealStyle::Background::Theatre);

}  // namespace Vexo::Pimlo
