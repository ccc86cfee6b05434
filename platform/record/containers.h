#pragma once

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

namespace Vexo {

// Two containers for the fields of records: OrderedMap and StableList.

// A small map that keeps the order in which its keys were added, through reading, writing and walking.
template <class Key, class Value>
class OrderedMap {
 public:
  using Entry = std::pair<Key, Value>;

  Value* Find(const Key& key) {
    const auto found =
        std::find_if(entries.begin(), entries.end(), [&](const Entry& e) { return e.first == key; });
    return found == entries.end() ? nullptr : &found->second;
  }
  const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool Has(const Key& key) const { return Find(key) != nullptr; }
  // Adds a default value when the key is new.
  Value& operator[](const Key& key) {
    if (Value* present = Find(key)) return *present;
    return entries.emplace_back(key, Value()).second;
  }
  bool Erase(const Key& key) {
    return std::erase_if(entries, [&](const Entry& entry) { return entry.first == key; }) > 0;
  }
  void Clear() { entries.clear(); }
  std::size_t Count() const { return entries.size(); }
  bool IsEmpty() const { return entries.empty(); }

  auto begin() { return entries.begin(); }
  auto end() { return entries.end(); }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }
  bool operator==(const OrderedMap&) const = default;

 private:
  std::vector<Entry> entries;
};

// A list whose elements keep their addresses when others are added or removed. Services rely on that when
// they keep references into the saved game.
template <class T>
class StableList {
  template <class Inner, class Value>
  struct Iterator {
    using difference_type = std::ptrdiff_t;
    using value_type = T;

    Inner at;
    Value& operator*() const { return **at; }
    Value* operator->() const { return at->get(); }
    Iterator& operator++() {
      ++at;
      return *this;
    }
    Iterator operator++(int) { return {at++}; }
    bool operator==(const Iterator&) const = default;
  };

 public:
  StableList() = default;
  StableList(const StableList& other) {
    for (const T& element : other) Add(element);
  }
  StableList(StableList&&) noexcept = default;
  StableList& operator=(StableList other) noexcept {
    elements = std::move(other.elements);
    return *this;
  }

  T& Add(T element = {}) { return *elements.emplace_back(std::make_unique<T>(std::move(element))); }
  void RemoveAt(std::size_t index) { elements.erase(elements.begin() + static_cast<std::ptrdiff_t>(index)); }
  template <class Test>
  std::size_t RemoveIf(Test test) {
    return std::erase_if(elements, [&](const std::unique_ptr<T>& element) { return test(*element); });
  }
  void Clear() { elements.clear(); }

  T& operator[](std::size_t index) { return *elements[index]; }
  const T& operator[](std::size_t index) const { return *elements[index]; }
  T& Last() { return *elements.back(); }
  const T& Last() const { return *elements.back(); }
  std::size_t Count() const { return elements.size(); }
  bool IsEmpty() const { return elements.empty(); }

  auto begin() { return Iterator<decltype(elements.begin()), T>{elements.begin()}; }
  auto end() { return Iterator<decltype(elements.end()), T>{elements.end()}; }
  auto begin() const { return Iterator<decltype(elements.cbegin()), const T>{elements.cbegin()}; }
  auto end() const { return Iterator<decltype(elements.cend()), const T>{elements.cend()}; }

 private:
  std::vector<std::unique_ptr<T>> elements;
};

}  // namespace Vexo
