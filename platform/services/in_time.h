#pragma once

#include "platform/async/lifetime.h"
#include "platform/async/run.h"

namespace Vexo {

// InTime and InTimeAfterReturn limit a wait for somebody outside. Every such wait needs a limit, or a reason
// why it has none: a server may accept a call and then keep silent for ever.

class Phone;

// Gives the result of a call, or throws a NetworkError when there is no answer in time. The call itself
// continues.
template <class T>
Task<T> InTime(Task<T> call, float seconds = 5) {
  const std::size_t first = co_await WhenAny(call, Seconds(seconds));
  if (first != 0) throw NetworkError("The server did not answer in time");
  co_return co_await call;
}

// Ends so many seconds after the player has come back to the game from another program.
Task<> SecondsAfterReturn(Phone* phone, float seconds);

// Does the same for a call that takes the player to another program, to type a password for example. That may
// last, so the time only counts when the player is back. A call that is late is dropped.
template <class T>
Task<T> InTimeAfterReturn(Phone* phone, Task<T> call, float seconds) {
  Lifetime waiting;
  call = waiting.Own(call);
  const std::size_t first = co_await WhenAny(call, waiting.Own(SecondsAfterReturn(phone, seconds)));
  if (first != 0) throw NetworkError("There was no answer after the player had come back");
  co_return co_await call;
}

}  // namespace Vexo
