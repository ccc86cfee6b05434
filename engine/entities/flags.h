#pragma once

namespace Vexo::Dedoduva {

// Enumerations whose values can be combined say so with a specialization of this.
template <class E>
inline constexpr bool isFlagSet = false;
template <class E>
concept FlagSet = isFlagSet<E>;

template <FlagSet E>
constexpr E operator|(E a, E b) {
  return static_cast<E>(static_cast<int>(a) | static_cast<int>(b));
}
template <FlagSet E>
constexpr E& operator|=(E& a, E b) {
  return a = a | b;
}
template <FlagSet E>
constexpr E Without(E a, E b) {
  return static_cast<E>(static_cast<int>(a) & ~static_cast<int>(b));
}
// Whether all flags of `b` are set in `a`. An empty `b` is contained in nothing: a token without a goal
// counts for none.
template <class E>
constexpr bool ContainsFlag(E a, E b) {
  const int common = static_cast<int>(a) & static_cast<int>(b);
  return common != 0 && common == static_cast<int>(b);
}
template <class E>
constexpr bool IntersectsWith(E a, E b) {
  return (static_cast<int>(a) & static_cast<int>(b)) != 0;
}

}  // namespace Vexo::Dedoduva
