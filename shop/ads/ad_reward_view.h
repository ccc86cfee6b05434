#pragma once

#include <memory>
#include <string_view>

#include "platform/base/vector.h"
#include "platform/canvas/forward.h"
#include "platform/inject/forward.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

class CollectibleController;
class CollectibleView;
class Reward;
class RewardBundleService;
class RewardDisplay;

// AdRewardView shows what an advertisement or the daily gift pays: one reward, as a card or as a picture with
// an amount.
class AdRewardView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void Inject(Injector& i) override;

  // Shows the first reward of the bundle, or nothing for an empty id or bundle. A random card shows a
  // question mark.
  void Show(std::string_view bundleId);
  // Shows a reward that exists already. With `isSurprise`, a card shows the question mark.
  void Show(const Reward& shown, bool isSurprise = false);
  // A reward that is not available is greyed out and shows no amount.
  void SetAvailable(bool isAvailable);

 private:
  Handle<RewardDisplay> reward;
  Handle<CollectibleView> collectibleReward;
  Handle<Text> collectibleAmount;  // It may be missing.
  bool hidesCardPicture = false;   // Every card then shows the question mark.
  Colour collectedColor;

  Container* container = nullptr;
  RewardBundleService* rewardBundleService = nullptr;
  std::shared_ptr<CollectibleController> card;  // It is null unless a card is shown.
};

}  // namespace Vexo::Pimlo
