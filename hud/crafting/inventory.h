#pragma once

#include <map>
#include <vector>

#include "app/config/currency.h"
#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "platform/inject/injector.h"
#include "platform/motion/tween.h"

namespace Vexo::Pimlo {

class DynamicTemplateContainer;
class InventorySlotView;
class InventoryView;
class LocalizationService;
class ResourcesStateService;
class Reward;
class RewardBundleService;
enum class RewardType;

// Drives the strip in the workshop that shows what the player owns. It changes only when it is told to, so
// that an amount goes up after its reward has been revealed.
class InventoryController {
 public:
  void Inject(Injector& i) { i(resourcesStateService, rewardBundleService, localizationService); }
  void Init(InventoryView& inventoryView);

  // Builds the slots again from what the player owns now.
  void UpdateView();
  // Counts a crafted reward into its slot. Collectibles have no slot.
  void PlayUpdateAnimation(const Reward& reward);

 private:
  template <class Kind>
  void AddSlot(RewardType type, Kind kind);

  ResourcesStateService* resourcesStateService = nullptr;
  RewardBundleService* rewardBundleService = nullptr;
  LocalizationService* localizationService = nullptr;

  Handle<InventoryView> view;
  std::map<EnumValue, Handle<InventorySlotView>> slots;
};

// Holds the parts of the strip. Its template is crafting/inventory.
class InventoryView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  std::vector<CurrencyType> currenciesToDisplay;  // They stand before the power-ups and the boosters.
  Asset<Sprite> coinSprite;
  Handle<DynamicTemplateContainer> inventoryTemplateContainer;
};

class InventorySlotView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  void Show(Asset<Sprite> icon, int newAmount, const LocalizationService& localizationService);
  // The amount jumps up, and "+2" floats away from it.
  void CountUp(int difference, const LocalizationService& localizationService);

 private:
  Handle<Image> resourceImage;
  Handle<Text> amountLabel, updateLabel;
  float rise = 0;  // how far the "+2" floats

  int amount = 0;
  Tween counting;
};

}  // namespace Vexo::Pimlo
