#pragma once

#include <memory>

#include "platform/base/vector.h"
#include "platform/scene/component.h"

namespace Vexo::Platform {
class Container;
class Text;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

class CollectibleController;
class CollectibleView;
class Reward;
class RewardDisplay;

// One reward that can be had for nothing: a collectible as its card, anything else as its icon. Its template
// is widgets/reward_or_card.
class RewardOrCardView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Inject(Platform::Injector& i) override;

  void Show(const Reward& shown);
  // A reward that cannot be had now is grey and has no amount.
  void SetSpent(bool isSpent);

 private:
  Platform::Handle<RewardDisplay> reward;
  Platform::Handle<CollectibleView> collectibleReward;
  Platform::Handle<Platform::Text> collectibleAmount;
  Platform::Handle<Platform::Object> collectibleAmountTag;
  Platform::Colour collectedColor;

  Platform::Container* container = nullptr;
  std::shared_ptr<CollectibleController> card;  // It is null while an icon is shown.
};

}  // namespace Vexo::Pimlo
