#pragma once

#include "platform/canvas/touch.h"
#include "platform/scene/component.h"

namespace Vexo::Platform {
class Phone;
}

// Components to put into a scene while looking for a fault. `show examples/input_test` has both.
namespace Vexo::Pimlo {

// Logs the touches that reach its element, and lets them drag and pinch it.
class InputTest final : public Platform::Component,
                        public Platform::IPointerDownHandler,
                        public Platform::IPointerUpHandler,
                        public Platform::IPointerClickHandler,
                        public Platform::IDragHandler,
                        public Platform::IScrollHandler,
                        public Platform::IBeginPinchHandler,
                        public Platform::IPinchHandler,
                        public Platform::IEndPinchHandler {
 public:
  void OnPointerDown(const Platform::Touch&) override;
  void OnPointerUp(const Platform::Touch&) override;
  void OnPointerClick(const Platform::Touch&) override;
  void OnBeginDrag(const Platform::Touch&) override;
  void OnDrag(const Platform::Touch& touch) override;
  void OnEndDrag(const Platform::Touch&) override;
  void OnScroll(const Platform::Touch&, float) override;
  void OnBeginPinch(const Platform::PinchEventData&) override;
  void OnPinch(const Platform::PinchEventData& pinch) override;
  void OnEndPinch(const Platform::PinchEventData&) override;

 private:
  void MoveBy(Platform::Vec2 pixels);
};

// Throws an error in every frame in which the key T is held.
class ThrowTestErrorBehaviour final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Inject(Platform::Injector& i) override;

 private:
  void Update() override;

  Platform::Phone* phone = nullptr;
  bool isActive = false;
};

}  // namespace Vexo::Pimlo
