#pragma once

#include "app/life/game_context_service.h"
#include "app/sound/sound_service.h"
#include "platform/scene/component.h"
#include "ui/transitions/iris_fade.h"

namespace Vexo::Pimlo {

class RewardAssetLibrary;

// What the first scene hands to the services.
class InitialResources final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<SoundManager> soundManager;
  Platform::Asset<SoundLibrary> musicLibrary, uiLibrary, sfxLibrary;
  Platform::Asset<RewardAssetLibrary> rewardAssetLibrary;
  Platform::Handle<FramerateView> framerateView;
  Platform::Handle<LoadingScreenView> loadingScreenView;
  Platform::Handle<IrisFadeView> irisFadeView;
};

// Stands in the first scene and starts the game, one step after the other, at the beginning of the process
// and after every restart.
class Bootstrap final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override { f("initialResources", initialResources); }
  // True once all services stand. The first screen is opened after that.
  bool HasStarted() const { return hasStarted; }

 private:
  void Enabled() override { RunWhileEnabled(Start()); }
  Platform::Task<> Start();
  // What must stand before errors can be shown as usual. False when it failed.
  Platform::Task<bool> StartGuarded();

  Platform::Handle<InitialResources> initialResources;
  bool hasStarted = false;
};

// For tests and tools: whether the start-up of the present run has ended.
bool HasGameStarted();

}  // namespace Vexo::Pimlo
