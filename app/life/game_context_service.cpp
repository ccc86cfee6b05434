/*
 * Announces context changes through an event, and the frame rate controller answers them by
 * adjusting the screen. In debug mode the controller also counts frames and shows the rate. The
 * shader timer works independently of both and writes its value to the run's shader globals on
 * every update.
 */
#include "app/life/game_context_service.h"

#include <cmath>

#include "platform/async/run.h"
#include "platform/canvas/text.h"
#include "platform/device/phone.h"
#include "platform/draw/material.h"

namespace Vexo::Pimlo {

void FramerateView::Fields(FieldVisitor& f) { f.Each(NAMED(label)); }

void FramerateView::UpdateDisplay(int framesPerSecond) { label->SetText(std::to_string(framesPerSecond)); }

void FramerateController::Init(Handle<FramerateView> framerateView, bool isDebugMode,
                               Event<GameContext>& contextSwitch) {
  // Without a view nothing is subscribed, so context changes then leave the screen settings alone
  // too.
  if (!framerateView) return;
  view = framerateView;
  // The callback holds a bare `this`, so the controller must live as long as the event can be
  // raised; GameContextService owns both.
  contextSwitch.Add([this](GameContext context) { SetFrameRate(context); });
  if (isDebugMode) lifeCycleService->Register(*this);
  view->Owner().SetActive(isDebugMode);
}

void FramerateController::SetFrameRate(GameContext context) {
  // A transition keeps the settings of the context before it.
  if (context == GameContext::Transition) return;
  phone->screen.targetFrameRate = 60;
  phone->screen.staysAwake = context == GameContext::Dedoduva;
}

void FramerateController::OnUpdate(float deltaTime) {
  constexpr float window = 0.25f;  // seconds between two displays
  frameCount++;
  time += deltaTime;
  if (time <= window) return;
  // Nine frames of 0.03 seconds, counted from zero, make 0.27 seconds, and 33.3 is cut to 33.
  view->UpdateDisplay(static_cast<int>(static_cast<float>(frameCount) / time));
  time -= window;
  frameCount = 0;
}

void GameContextService::Init(Handle<FramerateView> framerateView, bool isDebugMode) {
  framerateController = container->Create<FramerateController>();
  framerateController->Init(std::move(framerateView), isDebugMode, contextSwitch);
}

void GameContextService::SwitchContext(GameContext newContext) {
  // The context is stored before the event is raised, so listeners that call Current see the new
  // one.
  context = newContext;
  contextSwitch.Raise(newContext);
}

void ShaderTimer::OnUpdate(float deltaTime) {
  time += deltaTime;
  // After 90 seconds the quotient is 1.5, and its fraction 0.5 is what materials get.
  Run::Current().Get<ShaderGlobals>().timer = static_cast<float>(std::fmod(time / 60, 1));
}

}  // namespace Vexo::Pimlo
