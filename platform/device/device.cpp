#include "platform/device/device.h"

#include "platform/async/run.h"
#include "platform/inject/injector.h"

namespace Vexo {

void Device::Join(Run& run) {
  run.On(
      Stage::Outside, [this] { http.Deliver(); }, Order::First);
  run.On(
      Stage::End,
      [this] {
        phone.keys.EndFrame();
        preferences.EndFrame(clock.RealTime());
      },
      Order::Last);
  phone.paused.Add([this](bool) { preferences.RetrySoon(); });
  phone.quitting.Add([this] { preferences.RetrySoon(); });
  run.OnClose(Closing::Subscriptions, [this] { phone.ForgetListeners(); });

  Container& container = run.Get<Container>();
  container.BindValue(clock);
  container.BindValue(files);
  container.BindValue(preferences);
  container.BindValue(http);
  container.BindValue(phone);
}

}  // namespace Vexo
