#pragma once

#include <functional>
#include <string_view>

#include "platform/scene/component.h"

namespace Vexo::Platform {

// A number somewhere on an object, found by name, for what is authored instead of written in code:
//
//   "active", "position.x", "angles.z", "scale", "at.y", "size.x": the object itself ("at": anchored)
//   "Group.alpha", "Image.colour.a", "Image.enabled": a component's, by the name of its type
//
// Without an ending all numbers of a vector get the same value. A truth value is on from one half.
struct Property {
  Handle<const HandleTarget> owner;
  std::function<float()> get;
  std::function<void(float)> set;

  explicit operator bool() const { return !owner.IsGone(); }
};

// None when there is no such property.
Property FindProperty(Object& object, std::string_view name);

}  // namespace Vexo::Platform
