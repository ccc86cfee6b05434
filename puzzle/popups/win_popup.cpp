/*
 * Turns a won session into a win screen that is first laid out in still poses, then performed, and
 * then left by a tap. `ShowRewards` stores the session and fills the scene before it starts
 * `Perform`, which opens the popup, plays the stars or the medals and waits for the player.
 * `stars` is worked out while filling and read again by the star and closing animations, so these
 * depend on that order. `winSequence` is shared with the map button, where it decides whether a
 * tap skips the animation or leaves.
 */
#include "puzzle/popups/win_popup.h"

#include <algorithm>

#include "app/config/app_info.h"
#include "app/sound/sound_keys.h"
#include "app/sound/sound_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "app/text/localized.h"
#include "engine/frame/level/level_config.h"
#include "hud/rewards/collectible_card.h"
#include "hud/rewards/reward_display.h"
#include "platform/async/run.h"
#include "puzzle/popups/info_popup.h"
#include "puzzle/screen/goals_panel.h"
#include "puzzle/screen/level_host.h"
#include "puzzle/screen/level_type_view.h"
#include "state/levels/dedoduva_session.h"
#include "ui/motion/animations.h"
#include "ui/widgets/milestone_progress_bar.h"

namespace Vexo::Pimlo {

using Fate = StarResult::Fate;

static Tween Play(TweenTarget target, const Asset<Clip>& clip) {
  return DoPlayAnimationWithEvents(target, clip, clip->length);
}

// Returns the card with this index among the rewards, or null when the win has brought fewer cards.
static const CollectibleConfig* WonCard(const DedoduvaSession& session, std::size_t index) {
  // The index counts cards only, because `&&` leaves it alone for other rewards. With coins, card
  // A and card B, index 1 passes the coins, drops to 0 at card A and returns card B.
  for (const Reward& reward : session.outcome->rewards)
    if (reward.collectibleConfig && index-- == 0) return reward.collectibleConfig;
  return nullptr;
}

// Compares the stars that the level has unlocked now with those from before the win, so the win
// must already be recorded in the level. The level must be a map level. A star that is still
// locked keeps the default result and gets no card from here.
std::array<StarResult, LevelConstants::maxStars> StarResult::Of(const DedoduvaSession& session) {
  const std::vector<StarType>& before = session.outcome->metaProgression.previousUnlockedStars;
  std::array<StarResult, LevelConstants::maxStars> results;
  std::size_t dealt = 0;
  for (const StarType star : {StarType::PuzzleSolved, StarType::Turns, StarType::Blasters}) {
    if (!session.level->AsMapLevel()->IsStarUnlocked(star)) continue;
    // The star's enum value is its slot. The scene's `starViews` are read with the same index and
    // must keep that order.
    StarResult& result = results[static_cast<std::size_t>(star)];
    result.fate = std::ranges::find(before, star) == before.end() ? Fate::Won : Fate::AlreadyWon;
    // Only newly won stars use up a card. If PuzzleSolved was won earlier and Turns and Blasters
    // are new, Turns gets card 0 and Blasters card 1.
    if (result.fate == Fate::Won) result.collectible = WonCard(session, dealt++);
  }
  return results;
}

void WinOverlayStarView::Fields(FieldVisitor& f) {
  f.Each(NAMED(winStarClip, alreadyWonStarClip, failedStarClip, hideClip, collectibleView));
}

const Asset<Clip>& WinOverlayStarView::ClipOf(Fate fate) const {
  return fate == Fate::Won ? winStarClip : fate == Fate::AlreadyWon ? alreadyWonStarClip : failedStarClip;
}

void PopupWinDedoduvaSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(curtainClip, genericIntroClip, medalChallengeIntro, highScoreClip, endTextClip,
               endTextIdleClip, levelTypeView, levelTitle, highScoreLabel, goToMapButton, exportButton,
               starsParent, starViews, starConditions, starInfoButtonView, medalsParent, challengeProgress,
               medalChallengeRewards, rewardsView, keyImage));
}

void PopupWinDedoduvaSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(container, appInfo, localizationService);
}

Task<> PopupWinDedoduvaSceneController::ShowRewards(std::shared_ptr<const DedoduvaSession> wonSession,
                                                    ILevelHost& host) {
  session = std::move(wonSession);
  // Only the address is kept, so the host must outlive the time in which the export button can be
  // tapped.
  puzzle = &host;
  // A `Confirmed` left from an earlier showing would end the wait in `Perform` at once.
  result = PopupResult::Undefined;
  Fill();
  return showing.Own(Perform());
}

// Before the curtain opens. Whatever appears later is put into the first pose of its clip.

void PopupWinDedoduvaSceneController::Fill() {
  SetSceneRootActive(true);
  LocalizeTexts(sceneRoot->Owner(), *localizationService);
  const PopupWinDedoduvaSceneRoot& root = *sceneRoot;
  const BaseLevel& level = *session->level;
  root.levelTypeView->Show(level.LevelType(), *localizationService);
  root.levelTitle->SetText(level.title);
  root.exportButton->Owner().SetActive(appInfo->IsDebugMode());
  for (const Asset<Clip>& clip : {root.highScoreClip, root.endTextClip, root.endTextIdleClip})
    ShowClip(sceneRoot, clip, 0);

  const ChallengeLevel* challenge = level.AsChallengeLevel();
  root.starsParent->SetActive(challenge == nullptr);
  root.medalsParent->SetActive(challenge != nullptr);
  challenge ? FillMedals(*challenge) : FillStars();
}

void PopupWinDedoduvaSceneController::FillStars() {
  const PopupWinDedoduvaSceneRoot& root = *sceneRoot;
  root.starConditions->Show(session->levelConfig->starsConfig);
  // Only a delta of 1 needs the singular text. For other values the label keeps the text it has.
  if (session->ProgressDelta() == 1)
    root.highScoreLabel->SetText(
        localizationService->GetText(LocaKeys::PopupWinDedoduva_HighscoreLabel_Single));
  stars = StarResult::Of(*session);
  for (std::size_t i = 0; i < stars.size(); i++) {
    WinOverlayStarView& view = *root.starViews.at(i);
    ShowCard(*view.collectibleView, stars[i].collectible);
    // The order matters where both clips move the same property: the pose of the star's own clip
    // is applied last and wins.
    ShowClip(view, view.hideClip, 0);
    ShowClip(view, view.ClipOf(stars[i].fate), 0);
  }
}

void PopupWinDedoduvaSceneController::FillMedals(const ChallengeLevel& challenge) {
  const PopupWinDedoduvaSceneRoot& root = *sceneRoot;
  // The bar starts at the medals held before the win, and `MedalAnimation` moves it on from there.
  root.challengeProgress->Init(challenge.MaxMedals(), session->outcome->metaProgression.previousMedalsAmount,
                               challenge.GetKeyNumber());
  // Slots beyond the number of cards get null and are hidden: with one card and three slots, the
  // last two disappear.
  for (std::size_t i = 0; i < root.medalChallengeRewards.size(); i++)
    ShowCard(*root.medalChallengeRewards[i], WonCard(*session, i));

  std::vector<Dedoduva::PowerUpType> powerUps;
  for (const Reward& reward : session->outcome->rewards)
    if (const auto type = reward.kind.As<Dedoduva::PowerUpType>()) powerUps.push_back(*type);
  root.rewardsView->Owner().SetActive(!powerUps.empty());
  root.rewardsView->Show(powerUps);
  ShowKey();
}

void PopupWinDedoduvaSceneController::ShowCard(CollectibleView& view, const CollectibleConfig* collectible) {
  view.Owner().SetActive(collectible != nullptr);
  if (collectible) container->Create<CollectibleController>()->Init(view, collectible);
}

void PopupWinDedoduvaSceneController::ShowKey() {
  const bool hasKey = std::ranges::any_of(
      session->outcome->rewards, [](const Reward& reward) { return reward.kind == CurrencyType::Keys; });
  sceneRoot->keyImage->SetActive(hasKey);
  if (!hasKey) return;
  // The delay here and the pause below are both 1, so that the sound falls together with the key's
  // appearance. Change them together.
  DoShow(sceneRoot->keyImage, 0.4f).Delay(1).On(showing);
  Sequence()
      .AppendPause(1)
      .AppendCall([this] { soundService->Play(UiSoundKeys::LevelListButtonSpecialUnlock); })
      .On(showing);
}

// The performance.

Task<> PopupWinDedoduvaSceneController::Perform() {
  co_await ShowAndAwait();
  // Kept in a member so that the map button can complete it. The end text is appended to the same
  // sequence, and one tap therefore skips both.
  winSequence = session->level->AsMapLevel() ? StarsAnimation() : MedalAnimation();
  co_await winSequence.Append(Play(sceneRoot, sceneRoot->endTextClip)).On(showing);
  TweenClip(sceneRoot, sceneRoot->endTextIdleClip).Loops(endless).On(showing);
  // A tap that skips the animation leaves `result` alone, so the player needs another one to get
  // past this wait.
  co_await Until([this] { return result == PopupResult::Confirmed; });
  RemoveListeners();
}

Tween PopupWinDedoduvaSceneController::OpenAnimation() {
  const PopupWinDedoduvaSceneRoot& root = *sceneRoot;
  // The intro is joined, not appended, and so runs while the curtain moves.
  return Sequence()
      .Append(Play(sceneRoot, root.curtainClip))
      .Join(Play(sceneRoot, session->level->AsMapLevel() ? root.genericIntroClip : root.medalChallengeIntro));
}

// Each star begins a little before the last one has ended.
Tween PopupWinDedoduvaSceneController::StarsAnimation() {
  constexpr float overlap = 1.2f;
  const Tween sequence = Sequence();
  float start = 0;
  for (std::size_t i = 0; i < stars.size(); i++) {
    WinOverlayStarView& view = *sceneRoot->starViews[i];
    const Asset<Clip>& clip = view.ClipOf(stars[i].fate);
    sequence.Insert(start, Play(view, clip));
    // Dividing by the overlap starts the next star early. With clips of 1.2 seconds the stars
    // start at 0, 1 and 2 seconds, and each covers the last 0.2 seconds of the one before.
    start += clip->length / overlap;
  }
  // Appended at the end of the sequence, so it waits for the star clips to finish. Without
  // progress it is left out, and the label stays in the first pose that `Fill` gave it.
  if (session->ProgressDelta() > 0) sequence.Append(Play(sceneRoot, sceneRoot->highScoreClip));
  return sequence;
}

Tween PopupWinDedoduvaSceneController::MedalAnimation() {
  // The sound is appended after the bar's movement, and is heard only when the win has brought
  // progress.
  const Tween sequence = Sequence().Append(sceneRoot->challengeProgress->PlayIncrementAnimation(1));
  if (session->ProgressDelta() > 0)
    sequence.AppendCall([this] { soundService->Play(UiSoundKeys::WinOverlayMedalTransitionIn); });
  return sequence;
}

Tween PopupWinDedoduvaSceneController::CloseAnimation() {
  const Tween sequence = Sequence();
  // `stars` is not filled for a challenge, so the method returns an empty sequence before the loop
  // can read it.
  if (!session->level->AsMapLevel()) return sequence;
  for (std::size_t i = 0; i < stars.size(); i++) {
    WinOverlayStarView& view = *sceneRoot->starViews[i];
    // Each star starts a quarter of a clip after the one before. With a clip of 0.8 seconds the
    // first three start at 0, 0.2 and 0.4 seconds.
    sequence.Insert(view.hideClip->length * static_cast<float>(i) / 4, TweenClip(view, view.hideClip));
  }
  return sequence;
}

void PopupWinDedoduvaSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  sceneRoot->goToMapButton->clicked.Add(listeners, [this] {
    if (winSequence.Active())
      winSequence.Complete();
    else
      result = PopupResult::Confirmed;
  });
  sceneRoot->exportButton->clicked.Add(listeners, [this] { puzzle->ExportSessionRecordings(); });
  sceneRoot->starInfoButtonView->AddListeners(listeners);
}

}  // namespace Vexo::Pimlo
