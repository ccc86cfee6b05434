/*
 * Fills in the challenge button and animates its medal ribbon. An update binds the controller to a
 * view and a level and draws the medals without those the current session has just won. The medal
 * animation then redraws the ribbon with the full count, so an update has to come before any
 * animation.
 */
#include "map/key_sights/challenge_level_button_controller.h"

#include "app/sound/sound_keys.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "puzzle/flow/level_commands.h"
#include "state/levels/dedoduva_session.h"
#include "ui/motion/animations.h"

namespace Vexo::Pimlo {

void ChallengeLevelButtonView::Fields(FieldVisitor& f) {
  f.Each(NAMED(button, challengeRibbon, challengeRibbonSprites, unlockAnimationStartDelay,
               unlockAnimationEndDelay, fadeDuration, scaleUpDuration, medalPunchScale));
}

void ChallengeLevelButtonController::Inject(Injector& i) { i(container, soundService, localizationService); }

void ChallengeLevelButtonController::UpdateButton(ChallengeLevelButtonView& buttonView, ChallengeLevel& level,
                                                  const DedoduvaSession* session) {
  // Ending the lifetime first removes the click handler of the last update and stops a medal
  // animation still running. Without this, a second update would leave two handlers on the button.
  lifetime.End();
  view = &buttonView;
  challengeLevel = &level;
  view->Owner().SetActive(!level.IsMastered());
  view->button->SetText(localizationService->GetText(LocaKeys::MapLevel_Challenge));
  view->button->clicked.Add(lifetime, [this] {
    lifetime.Run(container->Create<LoadPlayDedoduvaPopupCommandAsync>()->Init(*challengeLevel).Execute());
  });
  // A medal animation that was cut short can leave the ribbon transparent or scaled, so both
  // values are reset.
  view->challengeRibbon->SetAlpha(1);
  view->challengeRibbon->Owner().SetLocalScale(1);
  // With 3 medals, 1 of them from this session on this level, the ribbon shows 2 until the
  // animation shows 3.
  DisplayMedals(level.Medals() - (session && session->level == &level ? session->ProgressDelta() : 0));
}

void ChallengeLevelButtonController::DisplayMedals(int medals) const {
  view->challengeRibbon->SetEnabled(medals > 0);
  // The count is capped at the number of sprites: with 3 sprites, 5 medals show the sprite at
  // index 2. The check for medals above zero keeps the index from wrapping around.
  const std::size_t shown = std::min(static_cast<std::size_t>(medals), view->challengeRibbonSprites.size());
  if (medals > 0) view->challengeRibbon->SetSprite(view->challengeRibbonSprites[shown - 1]);
}

Tween ChallengeLevelButtonController::PlayMedalsAnimation() {
  const auto showMedal = [this] {
    soundService->Play(UiSoundKeys::LevelListButtonMedalTransition);
    DisplayMedals(challengeLevel->Medals());
    view->challengeRibbon->SetAlpha(0);
  };
  return Sequence()
      .AppendPause(view->unlockAnimationStartDelay)
      .AppendCall(showMedal)
      .Append(FadeTo(view->challengeRibbon, 1, view->fadeDuration))
      .Append(PunchScale(view->challengeRibbon, view->medalPunchScale, view->scaleUpDuration, 0, 0))
      .AppendPause(view->unlockAnimationEndDelay)
      .On(lifetime);
}

Tween ChallengeLevelButtonController::PlayShowAnimation() const { return DoShow(view, 0.2f); }

Tween ChallengeLevelButtonController::PlayHideAnimation() const { return DoHide(view, 0.1f); }

}  // namespace Vexo::Pimlo
