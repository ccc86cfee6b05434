#pragma once

#include <string_view>
#include <vector>

#include "engine/entities/game_terms.h"
#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "ui/helpers/libraries.h"

namespace Vexo::Pimlo {

class DynamicTemplateContainer;
class Reward;

// Shows the picture of a reward with its amount, such as "x3". Its template is widgets/reward_display.
class RewardDisplay final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // A collectible gets the frame of its rarity.
  void SetReward(const Reward& reward);
  // If `icon` is empty, the present picture stays.
  void SetReward(const Asset<Sprite>& icon, std::string_view formattedAmount);
  void SetReward(const Asset<Sprite>& icon, int amount) { SetReward(icon, std::to_string(amount)); }
  // An empty sprite hides the frame.
  void SetCollectibleFrame(const Asset<Sprite>& frame);

  Handle<Image> resourceImage;
  Handle<Text> amountLabel;

 private:
  Handle<Image> frameImage;  // It may be missing.
  // These stand in for the rewards that bring no picture of their own.
  Asset<Sprite> keySprite, unknownCardSprite;
};

// Shows the icon of one power-up or booster, without an amount.
class RewardView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  void Show(Dedoduva::PowerUpType type) { ShowSprite(powerUpTypeLibrary->GetValue(type)); }
  void Show(Dedoduva::BoosterType type) { ShowSprite(boosterTypeLibrary->GetValue(type)); }

 private:
  void ShowSprite(const Asset<Sprite>& sprite);

  Handle<Image> rewardImage;
  Asset<PowerUpTypeLibrary> powerUpTypeLibrary;
  Asset<BoosterTypeLibrary> boosterTypeLibrary;
};

// Shows a row of RewardViews. It empties itself when it is hidden. Its template is rewards/power_up_row.
class RewardsView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void Show(const std::vector<Dedoduva::PowerUpType>& powerUps);

 private:
  void Disabled() override;

  Handle<DynamicTemplateContainer> rewardContainer;
};

}  // namespace Vexo::Pimlo
