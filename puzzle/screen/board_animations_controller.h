#pragma once

#include "engine/frame/ports.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

class BoardAnimationsView;
class DedoduvaUISceneController;

// Shows the boosters' intros and the shaking of the camera for one attempt, when the engine asks. An intro
// moves on the screen's canvas, while the world behind it is dark.
class BoardAnimationsController final : public Dedoduva::IDedoduvaWorldAnimations {
 public:
  BoardAnimationsController(BoardAnimationsView& view, DedoduvaUISceneController& ui,
                            Dedoduva::IDedoduvaSoundService& sounds);
  ~BoardAnimationsController() override;

  void PrepareAnimationFor(const std::vector<std::shared_ptr<Dedoduva::BoosterConfig>>& boosters) override;
  void PlayTurnBoosterAnimation(int newAmount, int oldAmount,
                                const Dedoduva::TurnBoosterConfig& config) override;
  void PlayPlacementBoosterSfx(Cell bombPosition, Cell linePosition) override;
  void PlaySmartBoosterAnimation() override;
  void ShakeCamera() override;

  // Lights the board again. A placement booster that finds no square plays no intro, which would have done
  // that.
  void BoosterAnimationsFinished() { Darken(false); }

 private:
  void Darken(bool isDark);
  Task<> FlyTurns(Task<> flight);

  Handle<BoardAnimationsView> view;
  DedoduvaUISceneController& ui;
  bool hasPlacementBooster = false;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
