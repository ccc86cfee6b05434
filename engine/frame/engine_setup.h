#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/ecs/system.h"
#include "engine/entities/contexts.h"
#include "engine/frame/booster_config.h"
#include "engine/frame/level/level_config.h"
#include "engine/frame/ports.h"
#include "platform/base/vector.h"
#include "platform/device/forward.h"

namespace Vexo::Dedoduva {

// An EngineSetup describes an attempt to the Engine, which extends it to the EngineParts that systems
// receive.

struct DedoduvaRecording;
struct EngineParts;

using MakeSystem = std::function<std::unique_ptr<Ecs::ISystem>(const EngineParts&)>;

// Everything that an Engine needs for an attempt. The pointers must outlive the engine. Any of them may be
// null; the engine then skips those calls.
struct EngineSetup {
  std::shared_ptr<const LevelConfig> level;
  std::string levelId;  // for messages
  int seed = 0;
  int turns = 0;  // at the start; the game passes fewer than the level's
  std::vector<std::shared_ptr<BoosterConfig>> activeBoosters;

  IDedoduvaInputProvider* inputProvider = nullptr;
  IDedoduvaInputProvider* debugInputProvider = nullptr;  // a replay, whose events replace the player's
  DedoduvaRecording* recording = nullptr;                // receives what the player does
  const Files* files = nullptr;                          // for snapshots of the board

  IDedoduvaUI* ui = nullptr;
  IDedoduvaWorldAnimations* worldAnimations = nullptr;
  IDedoduvaSoundService* soundService = nullptr;
  // If `board` is null, nothing is shown and no assets are needed.
  Object* board = nullptr;
  IAssetViewProvider* assets = nullptr;
  Colour backgroundTint;

  // The game's own systems, which run after the logic of each tick.
  std::vector<MakeSystem> additionalSystems;

  // The end and the skip are reported when the frame is over, so those callbacks may destroy the engine.
  DedoduvaCallbacks callbacks;
};

// What each system's constructor receives: the setup, and what the engine has derived from it.
struct EngineParts : EngineSetup {
  Contexts& contexts;
  DedoduvaContext& context;             // short for `contexts.dedoduva`
  std::vector<FaceColor> colorMapping;  // the face that each colour shows in this attempt
  std::vector<GoalConfig> goals;        // the level's goals in these colours
};

}  // namespace Vexo::Dedoduva
