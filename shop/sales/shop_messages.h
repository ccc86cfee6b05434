#pragma once

#include <string>
#include <vector>

#include "hud/rewards/reward_animation_scene_controller.h"
#include "platform/services/store.h"

namespace Vexo::Pimlo {

class SceneControllerService;

// What the shop tells the player, and how.

// The body of the message about a failed purchase, and about a store that is not ready. For a value that is
// no failure the key is empty, and a report is sent.
std::string ToErrorBodyTextKey(Platform::PurchaseResult result);
std::string ToErrorBodyTextKey(Platform::PurchaseControllerInitState state);

// Shows goods that are claimed already, and then brings the counters up to date.
Platform::Task<> RevealGoods(SceneControllerService* sceneControllerService, std::vector<Reward> goods,
                             RevealStyle::Background background);

}  // namespace Vexo::Pimlo
