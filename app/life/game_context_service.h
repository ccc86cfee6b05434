#pragma once

#include <memory>

#include "app/life/life_cycle_service.h"
#include "platform/base/event.h"
#include "platform/canvas/forward.h"
#include "platform/device/forward.h"

namespace Vexo::Pimlo {

// GameContextService knows whether the player is on the map or in a level, and announces changes. This header
// also has the frame rate display and the timer of materials.

// Where the player is. `Transition` is the time between the two, and while another program's screen is shown.
enum class GameContext { Transition, Map, Dedoduva };

// The label that shows the frame rate in debug builds.
class FramerateView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void UpdateDisplay(int framesPerSecond);

 private:
  Handle<Text> label;
};

// Lets the screen go to sleep on the map, but never in a puzzle, and measures the frame rate in debug builds.
class FramerateController final : public IUpdateHandler {
 public:
  void Inject(Injector& i) { i(phone, lifeCycleService); }
  void Init(Handle<FramerateView> framerateView, bool isDebugMode, Event<GameContext>& contextSwitch);
  void OnUpdate(float deltaTime) override;

 private:
  void SetFrameRate(GameContext context);

  Phone* phone = nullptr;
  LifeCycleService* lifeCycleService = nullptr;
  Handle<FramerateView> view;
  int frameCount = 0;
  float time = 0;  // the seconds in which `frameCount` was counted
};

class GameContextService {
 public:
  void Inject(Injector& i) { i(container); }
  void Init(Handle<FramerateView> framerateView, bool isDebugMode);

  GameContext Current() const { return context; }
  // Raises `contextSwitch`, even when the context stays the same.
  void SwitchContext(GameContext newContext);
  Event<GameContext> contextSwitch;

 private:
  Container* container = nullptr;
  std::shared_ptr<FramerateController> framerateController;
  GameContext context = GameContext::Transition;
};

// Keeps the time that materials follow, which rises from 0 to 1 within a minute and begins again.
class ShaderTimer final : public IUpdateHandler {
 public:
  void Inject(Injector& i) { i(lifeCycleService); }
  void Init() { lifeCycleService->Register(*this); }
  void Dispose() { lifeCycleService->Deregister(*this); }
  void OnUpdate(float deltaTime) override;

 private:
  LifeCycleService* lifeCycleService = nullptr;
  double time = 0;  // in double precision, so that it still rises evenly after hours
};

}  // namespace Vexo::Pimlo
