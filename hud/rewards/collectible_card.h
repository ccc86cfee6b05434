#pragma once

#include <string>

#include "app/config/collectible_config.h"
#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "platform/inject/injector.h"
#include "ui/helpers/libraries.h"

namespace Vexo::Pimlo {

// CollectibleController shows a collectible on a card. CollectibleView holds the card's parts.

class CollectibleService;
class CollectibleStateService;
class LocalizationService;

// The card shows the collectible's picture in the frame of its rarity. Its template is
// widgets/collectible_card; a screen adds the labels that it wants.
class CollectibleView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Object> parent;  // the card itself, which an empty place hides
  Handle<Image> collectibleImage, frameImage;
  Handle<Image> multipleBackground;  // a second card behind the first
  Asset<CollectibleFrameLibrary> rewardCollectibleFrameLibrary;
  Asset<CollectibleRarityColorLibrary> colorLibrary;
  Asset<Sprite> randomCollectible;

  // Each of these may be missing.
  Handle<Text> nameLabel, rarityLabel, amountLabel;
  Handle<Image> amountBackground;  // It tells whether there are enough for a recipe.
  Asset<Sprite> backgroundReached, backgroundNotReached;
};

// The controller need not be kept after `Init`, unless the card is an ingredient whose count changes.
//
//   container->Create<CollectibleController>()->Init(*sceneRoot->card, reward.collectibleConfig);
class CollectibleController {
 public:
  enum class Face {
    Picture,
    Generic,  // A question mark stands for a card that is still to be drawn.
    Owned,    // The card stands for the player's copies: none is an empty place, several are a stack.
  };

  void Inject(Injector& i) { i(collectibleService, collectibleStateService, localizationService); }
  // If `collectible` is null, the card is shown as an empty place.
  void Init(CollectibleView& cardView, const CollectibleConfig* collectible, Face face = Face::Picture);

  // Shows "1/2", and greys the card out while the player has too few.
  void ShowIngredientLabel(int required);
  void UpdateGreyOutState(bool isGreyedOut);

 private:
  void ShowNameAndRarity();

  CollectibleService* collectibleService = nullptr;
  CollectibleStateService* collectibleStateService = nullptr;
  LocalizationService* localizationService = nullptr;

  Handle<CollectibleView> view;
  const CollectibleConfig* config = nullptr;
};

}  // namespace Vexo::Pimlo
