#pragma once

#include <vector>

#include "engine/entities/game_terms.h"
#include "platform/base/event.h"

namespace Vexo::Pimlo {

// ITutorialService is how the screens talk to the tutorials, which live in a higher folder.

// What a screen tells the tutorials about the present moment. Each sender derives a record of its own; the
// exact type selects the tutorials that are asked.
struct BaseTutorialInData {
  virtual ~BaseTutorialInData() = default;
};

// What a running tutorial offers to the screens.
struct BaseTutorialOutData {
  virtual ~BaseTutorialOutData() = default;
};
// These boosters are free for this attempt.
struct SandBoxBoosterData final : BaseTutorialOutData {
  std::vector<Dedoduva::BoosterType> sandboxBoosters;
};
// These power-ups are free and unlimited for this attempt.
struct SandBoxPowerUpData final : BaseTutorialOutData {
  std::vector<Dedoduva::PowerUpType> sandBoxPowerUps;
};

// At most one tutorial runs at a time.
class ITutorialService {
 public:
  virtual ~ITutorialService() = default;

  // Starts the first tutorial that fits. While one runs, that one gets the data instead; nothing is queued.
  // A tutorial copies what it wants to keep.
  virtual void TriggerTutorial(const BaseTutorialInData& inData) = 0;
  virtual bool HasCurrentTutorial() const = 0;

  // These do nothing while no tutorial runs. An aborted tutorial comes again after the next start.
  virtual void AbortCurrentTutorial() = 0;
  virtual void SetHiddenCurrentTutorial(bool hidden) = 0;
  // The puzzle calls it after every tick of the engine.
  virtual void ExecuteDedoduvaTick() = 0;

  // Returns null unless the running tutorial offers this kind of data. It is valid until that tutorial ends.
  template <class OutData>
  const OutData* QueryCurrentTutorialOutData() const {
    return dynamic_cast<const OutData*>(CurrentOutData());
  }

  // Both are raised before `HasCurrentTutorial` changes.
  Event<> tutorialStarted, tutorialEnded;

 private:
  virtual const BaseTutorialOutData* CurrentOutData() const = 0;
};

}  // namespace Vexo::Pimlo
