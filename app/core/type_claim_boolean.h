#pragma once

#include <set>
#include <typeindex>

namespace Vexo::Pimlo {

// True as long as anybody claims it. A claimant is a type and counts once, however often it claims.
class TypeClaimBoolean {
 public:
  enum class Change { None, FalseToTrue, TrueToFalse };

  bool IsTrue() const { return !claims.empty(); }
  // True claims, false releases.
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
