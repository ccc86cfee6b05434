/*
 * Logs an error on purpose, once with debug mode off and once with it on, after announcing that
 * errors are expected.
 */
#include "app/config/app_info.h"
#include "tools/gallery/exhibit.h"

namespace Vexo::Pimlo {
namespace {

template <bool isDebugMode>
void ErrorScreen(Visit& visit) {
  visit.Get<AppInfo>()->SetDebugMode(isDebugMode);
  visit.app.errorsAreExpected = true;
  LogError("The curtain is stuck");
  visit.Look(1);
}

const Exhibits exhibits{{"error", &ErrorScreen<false>}, {"debug_error", &ErrorScreen<true>}};

}  // namespace
}  // namespace Vexo::Pimlo
