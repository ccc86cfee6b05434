#pragma once

#include <vector>

#include "platform/canvas/image.h"
#include "platform/motion/tween.h"
#include "ui/lists/template_pool.h"

namespace Vexo::Pimlo {

// MileStoneProgressBar shows how many medals of a challenge are won.

// One medal on the bar. It is plain until it is won.
class ChallengeMileStone final : public Component {
 public:
  enum class IconType { Default, Key, Gift, Last };

  void Fields(FieldVisitor& f) override;

  void Init(IconType type, bool isReached, float scale);
  void SetCollected();

 private:
  using Icons = std::vector<Asset<Sprite>>;  // the plain one, then the one that is won

  const Icons& IconsOf(IconType type) const;

  Handle<Image> icon, checkMark;
  Icons defaultIcons, noteIcons, giftIcons, lastIcon;
  Asset<Sprite> iconReached;
};

// The bar is authored as `widgets/medal_bar`, and spreads its milestones evenly over its width.
class MileStoneProgressBar final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // `keyPosition` is the medal that brings a key, counted from 1.
  void Init(int count, int progress, int keyPosition);
  // The bar grows by one medal, which then gets its colours. A full bar stays as it is.
  Tween PlayIncrementAnimation(float duration);
  void Clean();

  static ChallengeMileStone::IconType GetIconType(int position, int count, int keyPosition);

 private:
  float ShareOf(int medals) const;
  void ShowBarFront();

  Handle<Image> bar;
  Handle<Image> barFrontEmpty, barFrontFilled;  // optional caps of the bar's left end
  Handle<DynamicTemplateContainer> mileStoneContainer;
  float mileStoneScale = 1;

  std::vector<Handle<ChallengeMileStone>> mileStones;
  int currentProgress = 0;
};

}  // namespace Vexo::Pimlo
