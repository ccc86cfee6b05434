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

namespace Vexo::Platform {
class Files;
}

namespace Vexo::Dedoduva {

struct DedoduvaRecording;
struct EngineParts;

using MakeSystem = std::function<std::unique_ptr<Ecs::ISystem>(const EngineParts&)>;

// What an attempt at a level is made from. All pointers must outlive the engine; whatever is absent is
// skipped wherever the engine would call it.
struct EngineSetup {
  std::shared_ptr<const LevelConfig> level;
  std::string levelId;  // for messages
  int seed = 0;
  int turns = 0;  // to begin with; the game starts with fewer than the level's
  std::vector<std::shared_ptr<BoosterConfig>> activeBoosters;

  IDedoduvaInputProvider* inputProvider = nullptr;
  IDedoduvaInputProvider* debugInputProvider = nullptr;  // a replay, whose events replace the player's
  DedoduvaRecording* recording = nullptr;                // receives what the player does
  const Platform::Files* files = nullptr;                // for snapshots of the board

  IDedoduvaUI* ui = nullptr;
  IDedoduvaWorldAnimations* worldAnimations = nullptr;
  IDedoduvaSoundService* soundService = nullptr;
  // Without a board node nothing is shown, and nobody asks for assets.
  Platform::Object* board = nullptr;
  IAssetViewProvider* assets = nullptr;
  Platform::Colour backgroundTint;

  // The game's own systems, which run after the logic of each tick.
  std::vector<MakeSystem> additionalSystems;

  // An end and a skip are told when the frame is over: the engine may be destroyed then.
  DedoduvaCallbacks callbacks;
};

// What systems are created with: the setup, and what the engine made of it.
struct EngineParts : EngineSetup {
  Contexts& contexts;
  DedoduvaContext& context;             // of the two the one with the puzzle
  std::vector<FaceColor> colorMapping;  // the face that each colour shows in this attempt
  std::vector<GoalConfig> goals;        // the level's, in these colours
};

}  // namespace Vexo::Dedoduva
