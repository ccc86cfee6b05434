/*
 * Waits until the game regains focus, and only then counts the seconds, so time spent elsewhere is
 * free.
 */
#include "platform/services/in_time.h"

#include "platform/device/phone.h"

namespace Vexo {

Task<> SecondsAfterReturn(Phone* phone, float seconds) {
  const Completion<> hasReturned;
  Lifetime listening;
  phone->focused.Add(listening, [hasReturned](bool hasFocus) {
    if (hasFocus) hasReturned.TrySet();
  });
  co_await hasReturned;
  co_await Seconds(seconds);
}

}  // namespace Vexo
