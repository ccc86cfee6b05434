#pragma once

#include "engine/entities/components.h"
#include "puzzle/flow/tutorial_triggers.h"
#include "tutorial/stepping/tutorial.h"

// The tutorials that run on the board.
namespace Vexo::Pimlo {

class UnlockingService;

// One move in a level of the introduction. The hand shows it, and no other move is allowed.
struct GuidedSwap {
  int level = 0;
  Cell hint;
  Cell upper;  // It is swapped with the square below it.
  bool isSwipedUpwards = false;
  TutorialMask mask = TutorialMask::BasicMatch;
  Cell maskCell;
  std::string_view header, body;
  std::vector<std::string> images;
};

// Leads through a guided swap. It steers the engine only with the two overrides, of the input and of the
// hint, and each step takes its own away when it ends.
class DedoduvaTutorial : public BaseTutorial<DedoduvaTutorialInData> {
 public:
  // A swap may be made from either of its squares, by a swipe or by two taps. `None` allows a tap.
  static std::vector<Dedoduva::DedoduvaInputEvent> GetAllowedSwipeInputs(
      Cell position, const std::vector<Dedoduva::Direction>& directions);

 protected:
  explicit DedoduvaTutorial(GuidedSwap guided) : guided(std::move(guided)) {}

  Steps BeginInternal(const DedoduvaTutorialInData& inData) override;
  // Steps on as soon as a token is cleared.
  void DedoduvaTickInternal() override;

  void OverrideInput(Dedoduva::Input::OverrideInput allowed);
  void OverrideHint(Cell position);
  ScreenSpot GetScreenPosition(Cell cell) const;

  Dedoduva::Contexts* contexts = nullptr;  // valid while the tutorial runs
  std::function<float()> squareWidth;

 private:
  bool CanActivateInternal(const DedoduvaTutorialInData& inData) const override;
  void ShowSwap();

  const GuidedSwap guided;
  Handle<Camera> dedoduvaCamera;
};

class FirstLevelTutorial final : public DedoduvaTutorial {
 public:
  FirstLevelTutorial();
};

class ColorBombTutorial final : public DedoduvaTutorial {
 public:
  ColorBombTutorial();
};

// Leads through the swap that makes a kite, waits for the board to settle, and then asks the player to fire
// the kite.
class SmartBlasterTutorial final : public DedoduvaTutorial {
 public:
  SmartBlasterTutorial();

 private:
  Steps BeginInternal(const DedoduvaTutorialInData& inData) override;
  void DedoduvaTickInternal() override;
  void WaitForCalm();
  void ShowDoubleTap();
  bool CanKiteBeFired() const;
};

// Makes the power-ups free in the first level after the introduction, and shows them until one is chosen. It
// begins before the board is there, since the bottom bar asks for what is free when it is set up.
class PowerUpTutorial final : public BaseTutorial<DedoduvaTutorialInitInData> {
 public:
  PowerUpTutorial();
  void Inject(Injector& i) override;
  const BaseTutorialOutData* QueryTutorialOutData() const override { return &outData; }

 private:
  bool CanActivateInternal(const DedoduvaTutorialInitInData& inData) const override;
  Steps BeginInternal(const DedoduvaTutorialInitInData& inData) override;
  void TriggerInternal(const BaseTutorialInData& inData) override;
  void DedoduvaTickInternal() override;
  void ShowBar();

  UnlockingService* unlockingService = nullptr;
  SandBoxPowerUpData outData;
  Dedoduva::Contexts* contexts = nullptr;  // valid from the second step on
  Handle<Object> powerUpTransform;
};

// Introduces an obstacle or a special piece with a text and three pictures, in the first level that has it.
class DedoduvaFeatureTutorial final : public BaseTutorial<DedoduvaTutorialInData> {
 public:
  using Feature = bool Dedoduva::Core::LevelFeatures::*;

  DedoduvaFeatureTutorial(Feature feature, std::string_view tutorialBodyText,
                          std::vector<std::string> imageIDs)
      : feature(feature), tutorialBodyText(tutorialBodyText), imageIDs(std::move(imageIDs)) {}

 private:
  bool CanActivateInternal(const DedoduvaTutorialInData& inData) const override;
  Steps BeginInternal(const DedoduvaTutorialInData& inData) override;

  const Feature feature;
  const std::string_view tutorialBodyText;
  const std::vector<std::string> imageIDs;
};

}  // namespace Vexo::Pimlo
