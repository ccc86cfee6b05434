#pragma once

#include <memory>

#include "app/life/life_cycle_service.h"
#include "platform/base/event.h"

namespace Vexo::Platform {
class Phone;
class Text;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

// GameContextService knows whether the player is on the map or in a level, and announces changes. This header
// also has the frame rate display and the timer of materials.

// Where the player is. `Transition` is the time between the two, and while another program's screen is shown.
enum class GameContext { Transition, Map, Dedoduva };

// The label that shows the frame rate in debug builds.
class FramerateView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void UpdateDisplay(int framesPerSecond);

 private:
  Platform::Handle<Platform::Text> label;
};

// Lets the screen go to sleep on the map, but never in a puzzle, and measures the frame rate in debug builds.
class FramerateController final : public IUpdateHandler {
 public:
  void Inject(Platform::Injector& i) { i(phone, lifeCycleService); }
  void Init(Platform::Handle<FramerateView> framerateView, bool isDebugMode,
            Platform::Event<GameContext>& contextSwitch);
  void OnUpdate(float deltaTime) override;

 private:
  void SetFrameRate(GameContext context);

  Platform::Phone* phone = nullptr;
  LifeCycleService* lifeCycleService = nullptr;
  Platform::Handle<FramerateView> view;
  int frameCount = 0;
  float time = 0;  // the seconds in which `frameCount` was counted
};

class GameContextService {
 public:
  void Inject(Platform::Injector& i) { i(container); }
  void Init(Platform::Handle<FramerateView> framerateView, bool isDebugMode);

  GameContext Current() const { return context; }
  // Raises `contextSwitch`, even when the context stays the same.
  void SwitchContext(GameContext newContext);
  Platform::Event<GameContext> contextSwitch;

 private:
  Platform::Container* container = nullptr;
  std::shared_ptr<FramerateController> framerateController;
  GameContext context = GameContext::Transition;
};

// Keeps the time that materials follow, which rises from 0 to 1 within a minute and begins again.
class ShaderTimer final : public IUpdateHandler {
 public:
  void Inject(Platform::Injector& i) { i(lifeCycleService); }
  void Init() { lifeCycleService->Register(*this); }
  void Dispose() { lifeCycleService->Deregister(*this); }
  void OnUpdate(float deltaTime) override;

 private:
  LifeCycleService* lifeCycleService = nullptr;
  double time = 0;  // in double precision, so that it still rises evenly after hours
};

}  // namespace Vexo::Pimlo
