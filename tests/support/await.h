#pragma once

#include "platform/async/task.h"
#include "platform/headless/headless.h"

namespace Vexo::Pimlo {

// Runs the application until the task is over, and returns its result or throws its error. This is for tests
// that start only a few services; those of the whole game use `Game::Await`.
template <class T>
T Await(Headless& app, const Task<T>& task) {
  constexpr double limit = 200;  // in seconds, enough for several timeouts in a row
  app.RunUntil([&] { return task.IsOver(); }, limit);
  return task.Take();
}

}  // namespace Vexo::Pimlo
