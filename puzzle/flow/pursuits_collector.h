#pragma once

#include "engine/frame/engine_setup.h"
#include "state/pursuits/daily_pursuit_state_service.h"

// These functions count what the player does in an attempt, for the daily pursuits.
namespace Vexo::Pimlo {

struct DedoduvaSession;

// Counts the messages of each tick into `counts`, which must outlive the engine.
Dedoduva::MakeSystem MakePursuitsCollectorSystem(PursuitCounts& counts);

// Counts one message of the engine: a piece that was cleared, a blaster, a combination or a power-up.
void CountMessage(PursuitCounts& counts, EnumValue message);

// Adds what the engine doesn't tell: the boosters that were spent, and the new stars of a win.
void UpdatePursuitsMessagesFromSession(PursuitCounts& counts, const DedoduvaSession& session);

}  // namespace Vexo::Pimlo
