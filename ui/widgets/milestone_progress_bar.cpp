#include "ui/widgets/milestone_progress_bar.h"

#include <algorithm>

#include "app/config/notes_ab_test.h"
#include "platform/motion/moves.h"

namespace Vexo::Pimlo {

using IconType = ChallengeMileStone::IconType;

void ChallengeMileStone::Fields(FieldVisitor& f) {
  f.Each(NAMED(icon, checkMark, defaultIcons, noteIcons, giftIcons, lastIcon));
}

void ChallengeMileStone::Init(IconType type, bool isReached, float scale) {
  const Icons& icons = IconsOf(type);
  iconReached = icons.at(1);
  icon->SetSprite(isReached ? iconReached : icons.at(0));
  icon->SetOwnSize();
  icon->Owner().SetLocalScale(scale);
  // The check mark is a child of the icon. It is enlarged when the icon shrinks, so that it keeps most of its
  // size.
  checkMark->Owner().SetLocalScale(checkMark->Owner().LocalScale() * (2 - scale));
  checkMark->SetEnabled(isReached);
}

void ChallengeMileStone::SetCollected() {
  icon->SetSprite(iconReached);
  checkMark->SetEnabled(true);
  PunchScale(icon, 0.25f, 0.35f, 2);
}

const ChallengeMileStone::Icons& ChallengeMileStone::IconsOf(IconType type) const {
  switch (type) {
    case IconType::Default:
      return defaultIcons;
    case IconType::Key:
      return noteIcons;
    case IconType::Gift:
      return giftIcons;
    case IconType::Last:
      return lastIcon;
  }
  throw OutOfRange("type");
}

void MileStoneProgressBar::Fields(FieldVisitor& f) {
  f.Each(NAMED(bar, barFrontEmpty, barFrontFilled, mileStoneContainer, mileStoneScale));
}

void MileStoneProgressBar::Init(int count, int progress, int keyPosition) {
  Clean();
  if (count <= 0) return;
  currentProgress = std::clamp(progress, 0, count);
  for (int i = 0; i < count; i++) {
    auto& mileStone = mileStoneContainer->Spawn<ChallengeMileStone>();
    mileStone.Init(GetIconType(i + 1, count, keyPosition), i < progress, mileStoneScale);
    Rectangle place = mileStone.Owner().GetRectangle();
    place.anchorMin.x = place.anchorMax.x = static_cast<float>(i + 1) / static_cast<float>(count);
    mileStone.Owner().SetRectangle(place);
    mileStones.push_back(&mileStone);
  }
  bar->SetFilled(ShareOf(currentProgress));
  ShowBarFront();
}

Tween MileStoneProgressBar::PlayIncrementAnimation(float duration) {
  if (currentProgress >= std::ssize(mileStones)) return Sequence();
  const Handle<ChallengeMileStone> reached = mileStones[static_cast<std::size_t>(currentProgress++)];
  ShowBarFront();
  return Sequence()
      .AppendPause(0.5f)
      .Append(FillTo(bar, ShareOf(currentProgress), duration * 0.5f).Ease(Ease::OutBack))
      .AppendCall([reached] { reached->SetCollected(); })
      .On(reached.Get());
}

void MileStoneProgressBar::Clean() {
  mileStoneContainer->Clear();
  mileStones.clear();
}

IconType MileStoneProgressBar::GetIconType(int position, int count, int keyPosition) {
  if (position == keyPosition) return IsNotesABTestActive() ? IconType::Default : IconType::Key;
  if (position < count) return IconType::Default;
  return IsNotesABTestActive() ? IconType::Gift : IconType::Last;
}

float MileStoneProgressBar::ShareOf(int medals) const {
  return static_cast<float>(medals) / static_cast<float>(mileStones.size());
}

void MileStoneProgressBar::ShowBarFront() {
  if (barFrontEmpty) barFrontEmpty->SetEnabled(currentProgress == 0);
  if (barFrontFilled) barFrontFilled->SetEnabled(currentProgress > 0);
}

}  // namespace Vexo::Pimlo
