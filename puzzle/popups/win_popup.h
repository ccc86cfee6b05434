#pragma once

#include <array>
#include <memory>
#include <vector>

#include "platform/canvas/text.h"
#include "state/levels/level.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupWinDedoduvaSceneController is the popup that follows a won level. StarResult decides what it shows of
// each star.

class AppInfo;
class CollectibleView;
class DedoduvaRequirementPanelView;
class ILevelHost;
class InfoButtonView;
class LevelTypeView;
class LocalizationService;
class MileStoneProgressBar;
class RewardsView;
struct CollectibleConfig;
struct DedoduvaSession;

// What the win popup shows of one of a level's three stars.
struct StarResult {
  enum class Fate { Won, AlreadyWon, Failed };

  Fate fate = Fate::Failed;
  const CollectibleConfig* collectible = nullptr;  // the card below it, if any

  // Returns the stars in the order of `StarType`. The cards are dealt to the new stars, from the first one
  // on.
  static std::array<StarResult, LevelConstants::maxStars> Of(const DedoduvaSession& session);
};

// One star on the stage of the win popup. Its template is level/win_star.
class WinOverlayStarView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  const Asset<Clip>& ClipOf(StarResult::Fate fate) const;

  Asset<Clip> hideClip;
  Handle<CollectibleView> collectibleView;

 private:
  Asset<Clip> winStarClip, alreadyWonStarClip, failedStarClip;
};

class PopupWinDedoduvaSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  // These clips are played on the root's object. The curtain plays together with one of the two intros.
  Asset<Clip> curtainClip, genericIntroClip, medalChallengeIntro;
  Asset<Clip> highScoreClip, endTextClip, endTextIdleClip;

  Handle<LevelTypeView> levelTypeView;
  Handle<Text> levelTitle, highScoreLabel;
  Handle<Button> goToMapButton, exportButton;

  Handle<Object> starsParent;
  std::vector<Handle<WinOverlayStarView>> starViews;  // in the order of `StarType`
  Handle<DedoduvaRequirementPanelView> starConditions;
  Handle<InfoButtonView> starInfoButtonView;

  Handle<Object> medalsParent;
  Handle<MileStoneProgressBar> challengeProgress;
  std::vector<Handle<CollectibleView>> medalChallengeRewards;
  Handle<RewardsView> rewardsView;
  Handle<Object> keyImage;
};

// The curtain call after a won level: the curtain opens on the puppets, the stars or the medal arrive with
// their prizes, and the puppets bow until the player goes on. The popup changes no progress, which is saved
// already.
class PopupWinDedoduvaSceneController final : public PopupSceneController<PopupWinDedoduvaSceneRoot> {
 public:
  void Inject(Injector& i) override;

  // Ends with the tap that goes on; an earlier tap skips the movements. The popup stays until `Close`.
  Task<> ShowRewards(std::shared_ptr<const DedoduvaSession> wonSession, ILevelHost& host);
  Task<> Close() { return HideAndAwait(); }

 private:
  void Fill();
  void FillStars();
  void FillMedals(const ChallengeLevel& challenge);
  void ShowCard(CollectibleView& view, const CollectibleConfig* collectible);
  void ShowKey();

  Task<> Perform();
  Tween OpenAnimation() override;
  Tween StarsAnimation();
  Tween MedalAnimation();
  Tween CloseAnimation() override;
  void AddListeners() override;

  Container* container = nullptr;
  AppInfo* appInfo = nullptr;
  LocalizationService* localizationService = nullptr;

  std::shared_ptr<const DedoduvaSession> session;
  ILevelHost* puzzle = nullptr;
  std::array<StarResult, LevelConstants::maxStars> stars;
  Tween winSequence;
};

}  // namespace Vexo::Pimlo
