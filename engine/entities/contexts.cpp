/*
 * Builds the component tables of the two contexts and hands each to its base constructor. The
 * macros expand the same component lists as the index enumerations in contexts.h, so a kind's
 * position in its table equals its index.
 */
#include "engine/entities/contexts.h"

namespace Vexo::Dedoduva {

namespace {

// Where the full names of components begin; they stand in error texts.
#define SCOPE_Core "Vexo.Dedoduva.Core."
#define SCOPE_Token "Vexo.Dedoduva.Core.TokenComponents."
#define SCOPE_Stage "Vexo.Dedoduva.Core.StageComponents."
#define SCOPE_Input "Vexo.Dedoduva.Input."

// A flag has no value type, so its kind is written out directly; the last field tells whether it
// is unique.
#define FLAG(Scope, Name, Question) Ecs::ComponentKind{#Name, SCOPE_##Scope #Name, false},
#define UNIQUE_FLAG(Scope, Name, Question) Ecs::ComponentKind{#Name, SCOPE_##Scope #Name, true},

const std::vector<Ecs::ComponentKind>& DedoduvaKinds() {
#define DATA(Scope, Name) Ecs::KindOf<Core::Name>(#Name, SCOPE_##Scope #Name, false),
#define UNIQUE(Scope, Name) Ecs::KindOf<Core::Name>(#Name, SCOPE_##Scope #Name, true),
  static const std::vector<Ecs::ComponentKind> kinds{DEDODUVA_COMPONENTS(DATA, FLAG, UNIQUE, UNIQUE_FLAG)};
#undef DATA
#undef UNIQUE
  return kinds;
}

const std::vector<Ecs::ComponentKind>& InputKinds() {
// Defined anew because these values live in Input, not in Core.
#define DATA(Scope, Name) Ecs::KindOf<Input::Name>(#Name, SCOPE_##Scope #Name, false),
#define UNIQUE(Scope, Name) Ecs::KindOf<Input::Name>(#Name, SCOPE_##Scope #Name, true),
  static const std::vector<Ecs::ComponentKind> kinds{INPUT_COMPONENTS(DATA, FLAG, UNIQUE, UNIQUE_FLAG)};
#undef DATA
#undef UNIQUE
  return kinds;
}

}  // namespace

DedoduvaContext::DedoduvaContext() : Context("Dedoduva", DedoduvaKinds()) {}

InputContext::InputContext() : Context("Input", InputKinds()) {}

}  // namespace Vexo::Dedoduva
