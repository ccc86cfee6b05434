/*
 * Logs a command under its derived class, which typeid finds because CommandBase is polymorphic.
 */
#include "app/core/command.h"

#include "platform/base/log.h"

namespace Vexo::Pimlo {

void CommandBase::LogExecution() const { LogInfo("Executing command: " + TypeName(typeid(*this))); }

}  // namespace Vexo::Pimlo
