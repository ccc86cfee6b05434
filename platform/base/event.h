#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

namespace Vexo {

// Identifies one listener of an event, so that it can be removed.
using ListenerId = std::uint64_t;

// A list of listeners, called in the order in which they were added. Use it on the main thread only.
//
// `Raise` calls the listeners that were there when it began, even one that an earlier listener removes. A
// listener added meanwhile is first called by the next `Raise`. If a listener throws, the rest are not
// called.
template <class... Args>
class Event {
 public:
  using Listener = std::function<void(Args...)>;

  ListenerId Add(Listener listener) { return Add({}, std::move(listener)); }
  // The listener is no longer called once its owner is gone. The owner needs a `bool IsGone() const`.
  template <class Owner>
  requires requires(const Owner& owner) { owner.IsGone(); }
  ListenerId Add(Owner owner, Listener listener) {
    return Add(std::function<bool()>([owner] { return owner.IsGone(); }), std::move(listener));
  }

  // The listener is no longer called once the `Lifetime` has ended.
  template <class Lifetime>
  requires requires(Lifetime& lifetime) { lifetime.Token().IsCancelled(); }
  ListenerId Add(Lifetime& lifetime, Listener listener) {
    return Add(std::function<bool()>([token = lifetime.Token()] { return token.IsCancelled(); }),
               std::move(listener));
  }

  void Remove(ListenerId id) {
    std::erase_if(listeners, [&](const std::shared_ptr<Entry>& entry) { return entry->id == id; });
  }
  void Clear() { listeners.clear(); }
  std::size_t Count() const {
    std::size_t count = 0;
    for (const std::shared_ptr<Entry>& entry : listeners) count += !entry->IsSilent();
    return count;
  }

  void Raise(Args... args) const {
    if (listeners.empty()) return;
    const std::vector<std::shared_ptr<Entry>> present = listeners;
    for (const std::shared_ptr<Entry>& entry : present)
      if (!entry->IsSilent()) entry->listener(args...);
  }

 private:
  struct Entry {
    ListenerId id;
    std::function<bool()> isGone;
    Listener listener;

    bool IsSilent() const { return isGone && isGone(); }
  };

  ListenerId Add(std::function<bool()> isGone, Listener listener) {
    std::erase_if(listeners, [](const std::shared_ptr<Entry>& entry) { return entry->IsSilent(); });
    listeners.push_back(std::make_shared<Entry>(Entry{++lastId, std::move(isGone), std::move(listener)}));
    return lastId;
  }

  std::vector<std::shared_ptr<Entry>> listeners;
  ListenerId lastId = 0;
};

}  // namespace Vexo
