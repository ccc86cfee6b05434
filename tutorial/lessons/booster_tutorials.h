#pragma once

#include "puzzle/popups/play_popup.h"
#include "tutorial/stepping/tutorial.h"

namespace Vexo::Pimlo {

class RestedBonusStateService;
class UnlockingService;

// Asks the player to pick a booster in the play popup, and then to start the level. The booster is free this
// once. The tutorial knows only the level's number, so a challenge with that number starts it too.
class BoosterTutorial final : public BaseTutorial<LevelPopupInData> {
 public:
  BoosterTutorial(Dedoduva::BoosterType type, int levelNumber, std::string_view text);
  void Inject(Injector& i) override;
  const BaseTutorialOutData* QueryTutorialOutData() const override { return &outData; }

 private:
  bool CanActivateInternal(const LevelPopupInData& inData) const override;
  Steps BeginInternal(const LevelPopupInData& inData) override;
  void PointAt(const TutorialSceneController::Target& button, TutorialMask mask, Vec2 size);

  const Dedoduva::BoosterType type;
  const int levelNumber;
  const std::string_view text;
  SandBoxBoosterData outData;
  RestedBonusStateService* restedBonusStateService = nullptr;
  UnlockingService* unlockingService = nullptr;
};

// Gives the turns booster for free at level 11. It is not in the service's table, and has no text of its own.
class SandboxBoosterTut final : public BaseTutorial<LevelPopupInData> {
 public:
  SandboxBoosterTut() { outData.sandboxBoosters = {Dedoduva::BoosterType::Turns}; }
  const BaseTutorialOutData* QueryTutorialOutData() const override { return &outData; }

 private:
  bool CanActivateInternal(const LevelPopupInData& inData) const override { return inData.levelNumber == 11; }
  Steps BeginInternal(const LevelPopupInData& inData) override;

  SandBoxBoosterData outData;
};

}  // namespace Vexo::Pimlo
