#pragma once

#include <string>

#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

class IConfigService;
class TimeService;

// Chooses the seasonal theme of the interface, once at the start.
class UIThemeService {
 public:
  void Inject(Injector& i) { i(configService, timeService); }

  void Init();
  // Returns the theme's id, or an empty text when no theme is active.
  const std::string& Current() const { return current; }

 private:
  IConfigService* configService = nullptr;
  TimeService* timeService = nullptr;
  std::string current;
};

}  // namespace Vexo::Pimlo
