#pragma once

#include "engine/ecs/mask.h"

namespace Vexo::Dedoduva::Ecs {

// A Matcher selects the entities that have all components of one set, any of a second, and none of a third. A
// single component index converts to the matcher of all entities that have it. Build others with AllOf and
// AnyOf:
//   AllOf(DedoduvaMatcher::Face).NoneOf(DedoduvaMatcher::Obfuscated)
struct Matcher {
  Mask all, any, none;

  constexpr Matcher() = default;
  constexpr Matcher(int component) { all.Set(component); }

  template <class... Components>
  constexpr Matcher NoneOf(Components... components) const {
    Matcher result = *this;
    (result.none.Set(components), ...);
    return result;
  }

  constexpr bool Matches(const Mask& components) const {
    return components.HasAll(all) && !components.HasAny(none) && (any.Empty() || components.HasAny(any));
  }
  // Returns the components that can change the result when they are added or removed.
  constexpr Mask Concerned() const { return all | any | none; }
  constexpr bool operator==(const Matcher&) const = default;
};

// Takes component indices and other matchers, whose parts are merged.
template <class... Parts>
constexpr Matcher AllOf(Parts... parts) {
  Matcher result;
  const auto merge = [&result](const Matcher& part) {
    result.all = result.all | part.all;
    result.any = result.any | part.any;
    result.none = result.none | part.none;
  };
  (merge(parts), ...);
  return result;
}

template <class... Parts>
constexpr Matcher AnyOf(Parts... parts) {
  Matcher result;
  const auto merge = [&result](const Matcher& part) {
    result.any = result.any | part.all | part.any;
    result.none = result.none | part.none;
  };
  (merge(parts), ...);
  return result;
}

}  // namespace Vexo::Dedoduva::Ecs
