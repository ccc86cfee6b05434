#pragma once

#include <algorithm>
#include <vector>

namespace Vexo::Pimlo {

// A list of objects that are called one after another. A handler that is removed during a pass is not called
// any more, and one that is added waits for the next pass.
template <class Handler>
class HandlerList {
 public:
  // `Remove` finds the handler by this key.
  void Add(const void* key, Handler& handler) { entries.push_back({key, &handler}); }
  // Removes the first entry with that key, without touching the handler: it may be half destroyed.
  void Remove(const void* key) {
    const auto found = std::ranges::find(entries, key, &Entry::key);
    if (found == entries.end()) return;
    *found = {};
    Compact();
  }
  bool Contains(const void* key) const { return std::ranges::count(entries, key, &Entry::key) > 0; }
  std::size_t Count() const { return entries.size() - std::ranges::count(entries, nullptr, &Entry::key); }

  template <class Call>
  void CallForwards(Call call) {
    const Pass pass(*this);
    for (std::size_t i = 0, count = entries.size(); i < count; i++)
      if (entries[i].handler) call(*entries[i].handler);
  }
  template <class Call>
  void CallBackwards(Call call) {
    const Pass pass(*this);
    for (std::size_t i = entries.size(); i-- > 0;)
      if (entries[i].handler) call(*entries[i].handler);
  }

 private:
  struct Entry {
    const void* key = nullptr;
    Handler* handler = nullptr;
  };
  struct Pass {
    explicit Pass(HandlerList& list) : list(list) { list.passes++; }
    ~Pass() {
      list.passes--;
      list.Compact();
    }
    HandlerList& list;
  };

  void Compact() {
    if (passes == 0) std::erase_if(entries, [](const Entry& entry) { return !entry.handler; });
  }

  std::vector<Entry> entries;  // those removed during a pass stay as empty entries until it is over
  int passes = 0;              // how many passes are in progress
};

}  // namespace Vexo::Pimlo
