#pragma once

#include "state/cloud/sync_decision.h"
#include "ui/popups/popup_message_scene_controller.h"

namespace Vexo::Pimlo {

class MapFlowTimer;

// Lets the player choose between the device's saved game and the cloud's. Only its two buttons close it.
class PopupMergeSceneController final : public PopupMessageSceneController {
 public:
  void Inject(Injector& i) override;

  using PopupMessageSceneController::ShowAndAwait;
  // `Confirmed` takes the cloud's game, and `Cancelled` keeps the device's.
  Task<PopupResult> ShowAndAwait(const ProgressKeys& onDevice, const ProgressKeys& inCloud);

 private:
  MapFlowTimer* mapFlowTimer = nullptr;
};

// Shows the level, the coins and the stars of one saved game.
class GameStateView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void Init(const ProgressKeys& progress, const LocalizationService& localizationService);

 private:
  Handle<Text> level, gold, stars;
};

class PopupMergeSceneRoot final : public PopupMessageSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<GameStateView> stateA, stateB;
};

}  // namespace Vexo::Pimlo
