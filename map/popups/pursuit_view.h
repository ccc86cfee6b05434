#pragma once

#include <string>

#include "app/config/pursuit_config.h"
#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "platform/motion/clip.h"
#include "platform/record/containers.h"

namespace Vexo::Pimlo {

class ClickButton;
class LocalizationService;
class PursuitAssets;
class SlicedProgressBar;
struct PursuitController;

// PursuitView is the row of one pursuit. It shows the task with its progress, or with a button to claim the
// reward.
class PursuitView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // The row of an empty or a claimed slot hides itself.
  void Init(const PursuitController& pursuit, const LocalizationService& localizationService);
  // Lets the row shrink away, so that the rows below move up. `Init` undoes that.
  Tween PlayLeave();

  Handle<ClickButton> claimButton;

 private:
  Handle<Image> icon, background;
  Handle<Text> text;
  Handle<SlicedProgressBar> progress;
  Asset<Sprite> bgNormal, bgClaimable;
  Asset<PursuitAssets> assets;
  Asset<Clip> leaveClip;
};

// Returns the task in the player's language. The name of what is counted always comes from the English table,
// where it is an icon.
std::string DescribePursuit(const PursuitConfig& pursuit, const LocalizationService& localizationService);

// Holds the icons of pursuits, by their type and by what they count.
class PursuitAssets {
 public:
  void Fields(FieldVisitor& f) { f.Each(NAMED(entries)); }
  // Sends a report and returns an empty asset when the library has no such icon.
  Asset<Sprite> GetSprite(PursuitType type, const std::string& subDefinition) const;

 private:
  struct Entry {
    OrderedMap<std::string, Asset<Sprite>> sprites;
    Asset<Sprite> genericSprite;  // is used when a type has no `sprites`
    void Fields(FieldVisitor& f);
  };

  OrderedMap<PursuitType, Entry> entries;
};

// A bar with "3 / 10" on it. The bar is stretched over its object, and its right end is moved.
class SlicedProgressBar final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  void Init(int newGoal, int amount, const LocalizationService& localization);
  void UpdateProcess(int amount);

 private:
  Handle<Object> bar;
  Handle<Text> text;
  float minWidth = 0;  // In a shorter bar the round ends would lose their shape.
  int goal = 0;
  const LocalizationService* localizationService = nullptr;
};

}  // namespace Vexo::Pimlo
