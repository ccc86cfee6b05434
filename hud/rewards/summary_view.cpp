#include "hud/rewards/summary_view.h"

#include "app/sound/sound_keys.h"
#include "app/sound/sound_service.h"
#include "hud/rewards/reward_display.h"
#include "platform/canvas/scroll_view.h"
#include "platform/motion/moves.h"
#include "state/player/reward.h"
#include "ui/lists/template_pool.h"
#include "ui/motion/animator_helpers.h"

namespace Vexo::Pimlo {

static constexpr std::size_t entriesInARow = 4, entriesInView = 8;
static constexpr float entryInterval = 0.25f;

void SummaryView::Fields(FieldVisitor& f) {
  f.Each(NAMED(title, animator, scrollRect, entries, deltaYFor2, deltaYFor3));
}

Task<> SummaryView::Show(std::vector<Reward> rewards, ISoundService* soundService) {
  Owner().SetActive(true);
  Owner().SetSize({Owner().Size().x, rewards.size() <= entriesInARow ? deltaYFor2 : deltaYFor3});
  entries->Clear();
  std::vector<Handle<SummaryEntryView>> shown;
  for (const Reward& reward : rewards)
    shown.emplace_back(&entries->Spawn<SummaryEntryView>())->Prepare(reward);
  scrollRect->SetVerticalPosition(1);

  soundService->Play(UiSoundKeys::RewardsSummaryJingle);
  co_await PlayAnimationAndAwait(animator, "Intro");

  const Tween sequence = Sequence().On(this);
  float start = 0;
  for (const Handle<SummaryEntryView>& entry : shown) {
    sequence.Insert(start, entry->PopIn());
    sequence.InsertCall(start,
                        [soundService] { soundService->Play(UiSoundKeys::RewardsUIElementTransition); });
    start += entryInterval;
  }
  if (shown.size() > entriesInView) {
    const float firstHidden = (entriesInView - 0.5f) * entryInterval;
    sequence.Insert(firstHidden, ScrollYTo(scrollRect, 0, start - firstHidden).Ease(Ease::InOutSine));
  }
  co_await sequence;
}

Task<> SummaryView::Hide() {
  co_await PlayAnimationAndAwait(animator, "Outro");
  Owner().SetActive(false);
}

void SummaryEntryView::Fields(FieldVisitor& f) { f.Each(NAMED(canvasGroup, rewardDisplay, showScaleCurve)); }

void SummaryEntryView::Prepare(const Reward& reward) {
  rewardDisplay->SetReward(reward);
  canvasGroup->SetAlpha(0);
}

Tween SummaryEntryView::PopIn() {
  const auto fade = [this](float alpha) { canvasGroup->SetAlpha(std::min(alpha, 1.0f)); };
  const auto scale = [this](float factor) { Owner().SetLocalScale({factor, factor, 1}); };
  return Sequence()
      .Append(TweenBetween(0.7f, 1.1f, 0.4f, fade))
      .Join(TweenBetween(0.7f, 1, 0.4f, scale).Ease(showScaleCurve))
      .On(this);
}

}  // namespace Vexo::Pimlo
