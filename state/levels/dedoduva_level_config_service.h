#pragma once

#include <map>
#include <memory>
#include <string>

#include "platform/async/task.h"
#include "platform/content/forward.h"
#include "platform/inject/injector.h"

namespace Vexo::Dedoduva {
struct LevelConfig;
}

namespace Vexo::Pimlo {

class BaseLevel;

// Loads the definition of a level (its board, goals and turns), and keeps it for the next attempt.
class IDedoduvaLevelConfigService {
 public:
  using Definition = std::shared_ptr<const Dedoduva::LevelConfig>;

  virtual ~IDedoduvaLevelConfigService() = default;
  // Fails when the definition is missing or broken. The next request tries again.
  virtual Task<Definition> GetLevelConfig(const BaseLevel& baseLevel) = 0;
};

class DedoduvaLevelConfigService : public IDedoduvaLevelConfigService {
 public:
  void Inject(Injector& i) { i(content); }
  Task<Definition> GetLevelConfig(const BaseLevel& baseLevel) override;

 private:
  Task<Definition> Load(std::string levelId);

  Content* content = nullptr;
  std::map<std::string, Definition> levelConfigs;
};

}  // namespace Vexo::Pimlo
