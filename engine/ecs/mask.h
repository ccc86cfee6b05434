#pragma once

#include <bit>
#include <cstdint>
#include <initializer_list>

namespace Vexo::Dedoduva::Ecs {

// A bit set of the numbers from 0 to 191. It holds the components of an entity, or the collectors that hold
// it.
class Mask {
 public:
  static constexpr int Size = 192;

  constexpr Mask() = default;
  constexpr Mask(std::initializer_list<int> numbers) {
    for (int number : numbers) Set(number);
  }

  constexpr bool Has(int number) const { return words[number >> 6] >> (number & 63) & 1; }
  constexpr void Set(int number) { words[number >> 6] |= std::uint64_t{1} << (number & 63); }
  constexpr void Clear(int number) { words[number >> 6] &= ~(std::uint64_t{1} << (number & 63)); }

  constexpr bool Empty() const { return (words[0] | words[1] | words[2]) == 0; }
  constexpr bool HasAll(const Mask& other) const { return other.Without(*this).Empty(); }
  constexpr bool HasAny(const Mask& other) const {
    return ((words[0] & other.words[0]) | (words[1] & other.words[1]) | (words[2] & other.words[2])) != 0;
  }

  constexpr Mask operator|(const Mask& other) const {
    return Mask(words[0] | other.words[0], words[1] | other.words[1], words[2] | other.words[2]);
  }
  constexpr Mask Without(const Mask& other) const {
    return Mask(words[0] & ~other.words[0], words[1] & ~other.words[1], words[2] & ~other.words[2]);
  }
  constexpr bool operator==(const Mask&) const = default;

  // Visits the numbers in ascending order.
  template <class Visitor>
  void ForEach(Visitor visit) const {
    for (int word = 0; word < 3; ++word)
      for (std::uint64_t rest = words[word]; rest != 0; rest &= rest - 1)
        visit(word * 64 + std::countr_zero(rest));
  }

 private:
  constexpr Mask(std::uint64_t a, std::uint64_t b, std::uint64_t c) : words{a, b, c} {}

  std::uint64_t words[3] = {};
};

}  // namespace Vexo::Dedoduva::Ecs
