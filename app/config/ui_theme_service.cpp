#include "app/config/ui_theme_service.h"

#include "app/config/config_service.h"
#include "app/core/time_service.h"

namespace Vexo::Pimlo {

// Themes come back every year, so a theme that spans New Year must be configured as two.
void UIThemeService::Init() {
  const DateTime today = timeService->GetLocalToday();
  current.clear();
  for (const UIThemeConfig& theme : configService->GetConfig().themes) {
    if (timeService->ConvertToCurrentLocalYear(theme.start) > today) continue;
    if (timeService->ConvertToCurrentLocalYear(theme.end) < today) continue;
    current = theme.id;
    return;
  }
}

}  // namespace Vexo::Pimlo
