#pragma once

#include "platform/inject/forward.h"

namespace Vexo::Pimlo {

class ICustomerSupportService;

// Attaches the player's level, location, coins and stars to the next question to the help desk.
void DescribeProgressToSupport(Container& container);
// Attaches the error that has ended play, with the calls that led to it.
void DescribeLastErrorToSupport(ICustomerSupportService& support);

}  // namespace Vexo::Pimlo
