#include "platform/async/lifetime.h"

#include "platform/async/guard.h"
#include "platform/async/run.h"

namespace Vexo {

// Tells a lifetime that has outlived its run that the services it registered with are gone.
struct RunEnd {
  explicit RunEnd(Vexo::Run& run) {
    run.OnClose(Closing::Tweens, [this] { source.Cancel(); });
  }
  CancelSource source;
};

struct Lifetime::Owned {
  CancelSource source;
  std::vector<AnyTask> tasks;
  std::vector<std::function<void()>> undos;
  CancelToken runEnd;
};

static bool IsRunClosing() { return Run::Find() && Run::Find()->IsClosing(); }

Lifetime::Owned& Lifetime::Contents() {
  if (!owned) owned = std::make_shared<Owned>();
  return *owned;
}

void Lifetime::Run(AnyTask task) {
  if (task.IsOver() || !task.State()->CanBeOwned()) return;
  task.Detach();  // from now on only this lifetime drops it
  Contents().tasks.push_back(task);
  // A task that is over is released at once, or its error would stay unseen.
  task.State()->OnEnd([weak = std::weak_ptr(owned), state = task.State()] {
    if (const auto contents = weak.lock())
      std::erase_if(contents->tasks, [&](const AnyTask& kept) { return kept.State() == state; });
  });
}

void Lifetime::OnEnd(std::function<void()> undo) {
  if (IsRunClosing()) return;
  Contents().undos.push_back(std::move(undo));
  if (Vexo::Run* run = Vexo::Run::Find()) owned->runEnd = run->Get<RunEnd>().source.Token();
}

CancelToken Lifetime::Token() { return Contents().source.Token(); }

void Lifetime::End() {
  const std::shared_ptr<Owned> ended = std::exchange(owned, nullptr);
  if (!ended) return;
  ended->source.Cancel();
  for (AnyTask& task : std::exchange(ended->tasks, {})) task.Drop();
  if (IsRunClosing() || ended->runEnd.IsCancelled()) return;
  for (auto undo = ended->undos.rbegin(); undo != ended->undos.rend(); ++undo) Guard(*undo);
}

}  // namespace Vexo
