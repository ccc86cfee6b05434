#include "debug/commands/test_components.h"

#include "platform/base/log.h"
#include "platform/canvas/canvas.h"
#include "platform/device/phone.h"
#include "platform/inject/injector.h"
#include "platform/record/fields.h"

namespace Vexo::Pimlo {

void InputTest::OnPointerDown(const Touch&) { LogInfo("OnPointerDown"); }
void InputTest::OnPointerUp(const Touch&) { LogInfo("OnPointerUp"); }
void InputTest::OnPointerClick(const Touch&) { LogInfo("OnPointerClick"); }
void InputTest::OnBeginDrag(const Touch&) { LogInfo("OnBeginDrag"); }
void InputTest::OnEndDrag(const Touch&) { LogInfo("OnEndDrag"); }
void InputTest::OnScroll(const Touch&, float) { LogInfo("OnScroll"); }
void InputTest::OnBeginPinch(const PinchEventData&) { LogInfo("OnBeginPinch"); }
void InputTest::OnEndPinch(const PinchEventData&) { LogInfo("OnEndPinch"); }

void InputTest::OnDrag(const Touch& touch) { MoveBy(touch.delta); }

void InputTest::OnPinch(const PinchEventData& pinch) {
  Owner().SetLocalScale(Owner().LocalScale() * pinch.pinchFactor);
  MoveBy(pinch.moveDelta);
}

void InputTest::MoveBy(Vec2 pixels) {
  const Vec2 units = pixels / Owner().FindAbove<Canvas>()->Scale();
  Owner().SetLocalPosition(Owner().LocalPosition() + Vec3(units));
}

void ThrowTestErrorBehaviour::Fields(FieldVisitor& f) { f.Each(NAMED(isActive)); }

void ThrowTestErrorBehaviour::Inject(Injector& i) { i(phone); }

void ThrowTestErrorBehaviour::Update() {
  if (isActive && phone->keys.IsHeld(Key::T)) throw Error("Editor Test Error when using 'T' key.");
}

}  // namespace Vexo::Pimlo
