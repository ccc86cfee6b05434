#pragma once

#include <memory>
#include <vector>

#include "platform/scene/component.h"

namespace Vexo {

// Copies a tree of objects without calling any hooks of their components.
class TreeCopier {
 public:
  static std::unique_ptr<Object> Copy(const Object& original);

 private:
  struct Pair {
    Component* original;
    Component* copy;
  };

  std::unique_ptr<Object> CopyObjects(const Object& original);

  std::vector<Pair> components;
};

}  // namespace Vexo
