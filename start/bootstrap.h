#pragma once

#include "app/life/game_context_service.h"
#include "app/sound/sound_service.h"
#include "platform/scene/component.h"
#include "ui/transitions/iris_fade.h"

namespace Vexo::Pimlo {

// Bootstrap starts the game, step by step, when the process begins and after every restart.

class RewardAssetLibrary;

// The objects and assets that the first scene hands to the services.
class InitialResources final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<SoundManager> soundManager;
  Asset<SoundLibrary> musicLibrary, uiLibrary, sfxLibrary;
  Asset<RewardAssetLibrary> rewardAssetLibrary;
  Handle<FramerateView> framerateView;
  Handle<LoadingScreenView> loadingScreenView;
  Handle<IrisFadeView> irisFadeView;
};

// This component sits in the first scene, and runs the start-up when it is enabled.
class Bootstrap final : public Component {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(initialResources)); }
  // Becomes true when all services have started. The first screen is opened after that.
  bool HasStarted() const { return hasStarted; }

 private:
  void Enabled() override { RunWhileEnabled(Start()); }
  Task<> Start();
  // Starts the services that are needed to show errors in the usual way. The result is false when that
  // failed.
  Task<bool> StartGuarded();

  Handle<InitialResources> initialResources;
  bool hasStarted = false;
};

// Tells tests and tools whether the start-up of the current run has ended.
bool HasGameStarted();

}  // namespace Vexo::Pimlo
