#pragma once

#include <string_view>
#include <vector>

#include "engine/entities/vocabulary.h"
#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "ui/helpers/libraries.h"

namespace Vexo::Pimlo {

class DynamicTemplateContainer;
class Reward;

// Shows the picture of a reward with its amount, such as "x3". Its template is widgets/reward_display.
class RewardDisplay final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  // A collectible gets the frame of its rarity.
  void SetReward(const Reward& reward);
  // If `icon` is empty, the present picture stays.
  void SetReward(const Platform::Asset<Platform::Sprite>& icon, std::string_view formattedAmount);
  void SetReward(const Platform::Asset<Platform::Sprite>& icon, int amount) {
    SetReward(icon, std::to_string(amount));
  }
  // An empty sprite hides the frame.
  void SetCollectibleFrame(const Platform::Asset<Platform::Sprite>& frame);

  Platform::Handle<Platform::Image> resourceImage;
  Platform::Handle<Platform::Text> amountLabel;

 private:
  Platform::Handle<Platform::Image> frameImage;  // It may be missing.
  // These stand in for the rewards that bring no picture of their own.
  Platform::Asset<Platform::Sprite> keySprite, unknownCardSprite;
};

// Shows the icon of one power-up or booster, without an amount.
class RewardView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  void Show(Dedoduva::PowerUpType type) { ShowSprite(powerUpTypeLibrary->GetValue(type)); }
  void Show(Dedoduva::BoosterType type) { ShowSprite(boosterTypeLibrary->GetValue(type)); }

 private:
  void ShowSprite(const Platform::Asset<Platform::Sprite>& sprite);

  Platform::Handle<Platform::Image> rewardImage;
  Platform::Asset<PowerUpTypeLibrary> powerUpTypeLibrary;
  Platform::Asset<BoosterTypeLibrary> boosterTypeLibrary;
};

// Shows a row of RewardViews. It empties itself when it is hidden. Its template is rewards/power_up_row.
class RewardsView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Show(const std::vector<Dedoduva::PowerUpType>& powerUps);

 private:
  void Disabled() override;

  Platform::Handle<DynamicTemplateContainer> rewardContainer;
};

}  // namespace Vexo::Pimlo
