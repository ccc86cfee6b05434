#pragma once

#include "platform/canvas/touch.h"
#include "platform/device/forward.h"
#include "platform/scene/component.h"

// Components to put into a scene while looking for a fault. `show examples/input_test` has both.
namespace Vexo::Pimlo {

// Logs the touches that reach its element, and lets them drag and pinch it.
class InputTest final : public Component,
                        public IPointerDownHandler,
                        public IPointerUpHandler,
                        public IPointerClickHandler,
                        public IDragHandler,
                        public IScrollHandler,
                        public IBeginPinchHandler,
                        public IPinchHandler,
                        public IEndPinchHandler {
 public:
  void OnPointerDown(const Touch&) override;
  void OnPointerUp(const Touch&) override;
  void OnPointerClick(const Touch&) override;
  void OnBeginDrag(const Touch&) override;
  void OnDrag(const Touch& touch) override;
  void OnEndDrag(const Touch&) override;
  void OnScroll(const Touch&, float) override;
  void OnBeginPinch(const PinchEventData&) override;
  void OnPinch(const PinchEventData& pinch) override;
  void OnEndPinch(const PinchEventData&) override;

 private:
  void MoveBy(Vec2 pixels);
};

// Throws an error in every frame in which the key T is held.
class ThrowTestErrorBehaviour final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void Inject(Injector& i) override;

 private:
  void Update() override;

  Phone* phone = nullptr;
  bool isActive = false;
};

}  // namespace Vexo::Pimlo
