#include "app/core/command.h"

#include "platform/base/log.h"

namespace Vexo::Pimlo {

void CommandBase::LogExecution() const {
  Platform::LogInfo("Executing command: " + Platform::TypeName(typeid(*this)));
}

}  // namespace Vexo::Pimlo
