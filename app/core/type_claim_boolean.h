#pragma once

#include <set>
#include <typeindex>

namespace Vexo::Pimlo {

// A flag that is true as long as anybody claims it. A claimant is identified by a type, and counts once
// however often it claims.
class TypeClaimBoolean {
 public:
  enum class Change { None, FalseToTrue, TrueToFalse };

  bool IsTrue() const { return !claims.empty(); }
  // Adds the type's claim if `isTrue`, and otherwise releases it.
  Change Set(bool isTrue, std::type_index type) {
    const bool wasTrue = IsTrue();
    if (isTrue)
      claims.insert(type);
    else
      claims.erase(type);
    if (wasTrue == IsTrue()) return Change::None;
    return wasTrue ? Change::TrueToFalse : Change::FalseToTrue;
  }

 private:
  std::set<std::type_index> claims;
};

}  // namespace Vexo::Pimlo
