#pragma once

#include "engine/ecs/context.h"
#include "engine/entities/component_table.h"
#include "engine/entities/components.h"

// Contexts holds everything that the engine knows of an attempt. Squares, tokens, goals and counters are
// entities, and their components say what they are. A rule works with them like this:
//
//   if (token->HasFace() && token->Face().color == FaceColor::Verbal) ...
//   token->AddDamage(DamageType::Match, DestructionType::Match);  // an error when it has some
//   token->AddSwap({.otherToken = other, .isForced = true});      // the same, by name
//   token->ReplaceMainTimer(0.2f);        // adds it when absent; wakes who waits for it
//   token->RemoveSwap();                  // an error when absent
//   square->FallingMark().amount += 1;    // in place: wakes nobody
//   token->Touch(DedoduvaMatcher::Swap);  // wakes them after writing in place
//   if (!token->IsSwappable()) token->SetSwappable(true);  // a flag
//
// A component that only one entity has is reached through the context as well:
//
//   context.SafeTurns().amount, context.HasToast(), context.SetToast(...), context.ReplaceToast(...)
//   context.RemoveToast()        // destroys its entity; nothing happens when there is none
//   context.SetBoardDirty(true)  // a flag
//
// Groups are asked for once and then stay up to date; systems name what wakes them:
//
//   Ecs::Group<DedoduvaEntity>& pieces =
//       context.GetGroup(AllOf(DedoduvaMatcher::Face).NoneOf(DedoduvaMatcher::Obfuscated));
//   for (DedoduvaEntity* piece : pieces) ...  // they may change or be destroyed meanwhile
//   ReactiveSystem(context, {Added(DedoduvaMatcher::Damage), Removed(DedoduvaMatcher::MainTimer)})
//
// A reference to a value holds until the component is replaced or removed. Entities may be kept as long as
// the attempt lasts: a destroyed one has no components.
namespace Vexo::Dedoduva {

using Ecs::Added;
using Ecs::AddedOrRemoved;
using Ecs::AllOf;
using Ecs::AnyOf;
using Ecs::Removed;

#define COMPONENT_INDEX(Scope, Name, ...) Name,
#define COMPONENT_INDICES(TABLE) TABLE(COMPONENT_INDEX, COMPONENT_INDEX, COMPONENT_INDEX, COMPONENT_INDEX)

// The indices of the components. An index can be used as the matcher of all entities that have the component.
namespace DedoduvaComponentsLookup {
enum Component : int { COMPONENT_INDICES(DEDODUVA_COMPONENTS) TotalComponents };
}
namespace InputComponentsLookup {
enum Component : int { COMPONENT_INDICES(INPUT_COMPONENTS) TotalComponents };
}
namespace DedoduvaMatcher = DedoduvaComponentsLookup;
namespace InputMatcher = InputComponentsLookup;

#undef COMPONENT_INDICES
#undef COMPONENT_INDEX

// The accessors of an entity; `Lookup` is the table of its context and `Values` the namespace of the values.
#define ENTITY_DATA(Values, Lookup, Name)                                                                   \
  Values::Name& Name() const { return Get<Values::Name>(Lookup::Name); }                                    \
  bool Has##Name() const { return Has(Lookup::Name); }                                                      \
  Values::Name& Add##Name(Values::Name value) { return Add<Values::Name>(Lookup::Name, std::move(value)); } \
  template <class... Fields>                                                                                \
  Values::Name& Add##Name(Fields&&... fields) {                                                             \
    return Add<Values::Name>(Lookup::Name, Values::Name(std::forward<Fields>(fields)...));                  \
  }                                                                                                         \
  Values::Name& Replace##Name(Values::Name value) {                                                         \
    return Replace<Values::Name>(Lookup::Name, std::move(value));                                           \
  }                                                                                                         \
  template <class... Fields>                                                                                \
  Values::Name& Replace##Name(Fields&&... fields) {                                                         \
    return Replace<Values::Name>(Lookup::Name, Values::Name(std::forward<Fields>(fields)...));              \
  }                                                                                                         \
  void Remove##Name() { Remove(Lookup::Name); }
#define ENTITY_FLAG(Lookup, Name, Question)                 \
  bool Question##Name() const { return Has(Lookup::Name); } \
  void Set##Name(bool value) { Set(Lookup::Name, value); }

// The accessors of a context, for components that have one holder.
#define CONTEXT_UNIQUE(Values, Lookup, Name)                                                \
  Values::Name& Name() const { return Unique<Values::Name>(Lookup::Name); }                 \
  bool Has##Name() const { return Holder(Lookup::Name) != nullptr; }                        \
  auto* Name##Entity() const { return HolderOf(Lookup::Name); }                             \
  auto* Set##Name(Values::Name value) { return SetUnique(Lookup::Name, std::move(value)); } \
  template <class... Fields>                                                                \
  auto* Set##Name(Fields&&... fields) {                                                     \
    return SetUnique(Lookup::Name, Values::Name(std::forward<Fields>(fields)...));          \
  }                                                                                         \
  void Replace##Name(Values::Name value) { ReplaceUnique(Lookup::Name, std::move(value)); } \
  template <class... Fields>                                                                \
  void Replace##Name(Fields&&... fields) {                                                  \
    ReplaceUnique(Lookup::Name, Values::Name(std::forward<Fields>(fields)...));             \
  }                                                                                         \
  void Remove##Name() { RemoveHolder(Lookup::Name); }
#define CONTEXT_UNIQUE_FLAG(Lookup, Name, Question)                       \
  bool Question##Name() const { return Holder(Lookup::Name) != nullptr; } \
  auto* Name##Entity() const { return HolderOf(Lookup::Name); }           \
  void Set##Name(bool value) { SetUniqueFlag(Lookup::Name, value); }

#define NOTHING(...)

class DedoduvaEntity : public Ecs::Entity {
 public:
#define DATA(Scope, Name) ENTITY_DATA(Core, DedoduvaComponentsLookup, Name)
#define FLAG(Scope, Name, Question) ENTITY_FLAG(DedoduvaComponentsLookup, Name, Question)
  DEDODUVA_COMPONENTS(DATA, FLAG, DATA, FLAG)
#undef DATA
#undef FLAG
};

class InputEntity : public Ecs::Entity {
 public:
#define DATA(Scope, Name) ENTITY_DATA(Input, InputComponentsLookup, Name)
#define FLAG(Scope, Name, Question) ENTITY_FLAG(InputComponentsLookup, Name, Question)
  INPUT_COMPONENTS(DATA, FLAG, DATA, FLAG)
#undef DATA
#undef FLAG
};

class DedoduvaContext : public Ecs::Context<DedoduvaEntity> {
 public:
  DedoduvaContext();
#define UNIQUE(Scope, Name) CONTEXT_UNIQUE(Core, DedoduvaComponentsLookup, Name)
#define UNIQUE_FLAG(Scope, Name, Question) CONTEXT_UNIQUE_FLAG(DedoduvaComponentsLookup, Name, Question)
  DEDODUVA_COMPONENTS(NOTHING, NOTHING, UNIQUE, UNIQUE_FLAG)
#undef UNIQUE
#undef UNIQUE_FLAG
};

class InputContext : public Ecs::Context<InputEntity> {
 public:
  InputContext();
#define UNIQUE(Scope, Name) CONTEXT_UNIQUE(Input, InputComponentsLookup, Name)
#define UNIQUE_FLAG(Scope, Name, Question) CONTEXT_UNIQUE_FLAG(InputComponentsLookup, Name, Question)
  INPUT_COMPONENTS(NOTHING, NOTHING, UNIQUE, UNIQUE_FLAG)
#undef UNIQUE
#undef UNIQUE_FLAG
};

#undef ENTITY_DATA
#undef ENTITY_FLAG
#undef CONTEXT_UNIQUE
#undef CONTEXT_UNIQUE_FLAG
#undef NOTHING

// The two contexts of one attempt: one for the player's input, and one for the puzzle.
struct Contexts {
  InputContext input;
  DedoduvaContext dedoduva;
  const std::array<Ecs::BaseContext*, 2> allContexts{&input, &dedoduva};

  void Reset() {
    for (Ecs::BaseContext* context : allContexts) context->Reset();
  }
};

}  // namespace Vexo::Dedoduva
