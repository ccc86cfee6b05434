#pragma once

#include <functional>
#include <string_view>

#include "platform/scene/component.h"

namespace Vexo {

// Gives access to a number on an object by its name, so that documents can animate it:
//
//   "active", "position.x", "angles.z", "scale", "at.y", "size.x": the object itself ("at": anchored)
//   "Group.alpha", "Image.colour.a", "Image.enabled": a component's, by the name of its type
//
// A vector named without a suffix such as ".x" gets the same value on all axes. A bool is true from 0.5 on.
struct Property {
  Handle<const HandleTarget> owner;
  std::function<float()> get;
  std::function<void(float)> set;

  explicit operator bool() const { return !owner.IsGone(); }
};

// The result converts to false when there is no such property.
Property FindProperty(Object& object, std::string_view name);

}  // namespace Vexo
