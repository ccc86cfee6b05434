#pragma once

#include "engine/ecs/mask.h"

namespace Vexo::Dedoduva::Ecs {

// Which entities are meant: those that have all of some components, any of others and none of a third set.
// A single component index stands for "all that have it". Built with AllOf and AnyOf:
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
  // The components whose coming and going can change the answer.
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
