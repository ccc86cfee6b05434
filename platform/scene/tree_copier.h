#pragma once

#include <memory>
#include <vector>

#include "platform/scene/component.h"

namespace Vexo::Platform {

// Makes a copy of a tree in which nothing lives yet.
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

}  // namespace Vexo::Platform
