/*
 * Leads from the play popup into a level with a free booster. The constructor puts the gift into
 * the out data, and the steps point first at the booster's slot and then at the play button, each
 * ending with a click on its target. A second, simpler tutorial gives its gift with two plain
 * cards.
 */
#include "tutorial/lessons/booster_tutorials.h"

#include "app/text/loca_keys.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/maps/unlocking_service.h"

namespace Vexo::Pimlo {

using Dedoduva::BoosterType;

static Handle<Object> SlotOf(BoosterType type, const LevelPopupInData& popup) {
  if (type == BoosterType::Placement) return popup.placementButton;
  // Any type other than Placement and Smart ends at the turns button.
  return type == BoosterType::Smart ? popup.planesButton : popup.turnsButton;
}

BoosterTutorial::BoosterTutorial(BoosterType type, int levelNumber, std::string_view text)
    : type(type), levelNumber(levelNumber), text(text) {
  outData.sandboxBoosters = {type};
}

void BoosterTutorial::Inject(Injector& i) {
  Tutorial::Inject(i);
  i(restedBonusStateService, unlockingService);
}

// The gift would be lost if the level could not be started now.
bool BoosterTutorial::CanActivateInternal(const LevelPopupInData& inData) const {
  // Lives count only while the energy test is on. Outside it, a player who is not rested can still
  // start.
  const bool hasNoLife = restedBonusStateService->IsEnergyTest() && !restedBonusStateService->IsRested();
  return !IsInIntro() && inData.levelNumber == levelNumber && unlockingService->IsBoosterUnlocked(type) &&
         !hasNoLife;
}

Tutorial::Steps BoosterTutorial::BeginInternal(const LevelPopupInData& inData) {
  // The handles are copied into the steps, which run after this call has returned.
  return {[this, slot = SlotOf(type, inData)] {
            overlay->AddPanel(text, 0.15f, LocaKeys::Tutorial_GenericBooster_Header1);
            PointAt(slot, TutorialMask::AnyDirectionMatch, {275, 275});
          },
          [this, play = inData.playButton] {
            // The button is measured when the step begins. One of 200x100 gets a hole of 256x148.
            PointAt(play, TutorialMask::PowerUpBar, overlay->SizeOf(play) + Vec2{56, 48});
          }};
}

void BoosterTutorial::PointAt(const Handle<Object>& button, TutorialMask mask, Vec2 size) {
  overlay->SetStepMode(Mode::ArrowClick)
      .AddMask(button, mask, size)
      .AddArrow(button, ArrowAnchor::UpperLeft)
      .Play();
}

Tutorial::Steps SandboxBoosterTut::BeginInternal(const LevelPopupInData&) {
  return Steps(2, [this] { overlay->SetStepMode(Mode::ScreenClick).AddPanel("232", 0.5f).Play(); });
}

}  // namespace Vexo::Pimlo
