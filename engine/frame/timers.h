#pragma once

#include "engine/entities/contexts.h"

namespace Vexo::Dedoduva {

// The components that are a `Timer`. Their values can be reached by index: entity->Get<Timer>(component).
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

// Lets a timer last at least so long; it is never shortened. Counts as a replace in any case.
void ReplaceTimerWithMaxValue(DedoduvaEntity* entity, int timer, float seconds);

}  // namespace Vexo::Dedoduva
