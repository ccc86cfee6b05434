#pragma once

#include "engine/frame/level/level_config.h"
#include "platform/device/preferences.h"
#include "platform/record/record.h"
#include "state/levels/dedoduva_level_config_service.h"

namespace Vexo::Pimlo {

// In the editor, a level definition in the preferences entry "override_level" is played in place of every
// level.
class DebugDedoduvaLevelConfigService final : public DedoduvaLevelConfigService {
 public:
  static constexpr std::string_view overrideKey = "override_level";

  void Inject(Injector& i) {
    DedoduvaLevelConfigService::Inject(i);
    i(preferences);
  }

  Task<Definition> GetLevelConfig(const BaseLevel& baseLevel) override {
    const std::string text = preferences->Get(overrideKey);
    if (text.empty()) co_return co_await DedoduvaLevelConfigService::GetLevelConfig(baseLevel);
    co_return std::make_shared<Dedoduva::LevelConfig>(ReadJson<Dedoduva::LevelConfig>(text, overrideKey));
  }

 private:
  Preferences* preferences = nullptr;
};

}  // namespace Vexo::Pimlo
