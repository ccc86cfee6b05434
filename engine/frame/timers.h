#pragma once

#include "engine/entities/contexts.h"

namespace Vexo::Dedoduva {

// The set of components that are a `Timer`. They can be read by index: entity->Get<Timer>(component).
inline constexpr Ecs::Mask timers{
    DedoduvaMatcher::ArrivalMatchDelay,
    DedoduvaMatcher::BlockSectionTimer,
    DedoduvaMatcher::BombBlasterChargeTimer,
    DedoduvaMatcher::ColorBlasterFreezeFlagTimer,
    DedoduvaMatcher::DoubleNeutronDissolveTimer,
    DedoduvaMatcher::LineBlasterChargeTimer,
    DedoduvaMatcher::LineProtectionTimer,
    DedoduvaMatcher::MainTimer,
    DedoduvaMatcher::MatchBufferTimer,
    DedoduvaMatcher::NeutronShockWaveImpactTimer,
    DedoduvaMatcher::OutOfTurnsTimer,
    DedoduvaMatcher::PostPuzzlePhaseTimer,
    DedoduvaMatcher::ResolveTimer,
    DedoduvaMatcher::RevealDamageTimer,
    DedoduvaMatcher::RocketChargeTimer,
    DedoduvaMatcher::SelectionTimer,
    DedoduvaMatcher::ShuffleOutcomeTimer,
    DedoduvaMatcher::ShuffleTimer,
    DedoduvaMatcher::SmartChargeTimer,
};

// Extends a timer to at least `seconds`, and never shortens it. It always counts as replacing the component.
void ReplaceTimerWithMaxValue(DedoduvaEntity* entity, int timer, float seconds);

}  // namespace Vexo::Dedoduva
