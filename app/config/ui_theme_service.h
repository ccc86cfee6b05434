#pragma once

#include <string>

#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

class IConfigService;
class TimeService;

// How the game is dressed for the season. Chosen once, at the start.
class UIThemeService {
 public:
  void Inject(Platform::Injector& i) { i(configService, timeService); }

  void Init();
  // The theme's id; empty on ordinary days.
  const std::string& Current() const { return current; }

 private:
  IConfigService* configService = nullptr;
  TimeService* timeService = nullptr;
  std::string current;
};

}  // namespace Vexo::Pimlo
