#pragma once

#include <string>
#include <vector>

#include "hud/rewards/reward_animation_scene_controller.h"
#include "platform/services/store.h"

namespace Vexo::Pimlo {

class SceneControllerService;

// These functions tell the player how a purchase has ended.

// These return the text key of the message about a failed purchase, and about a store that is not ready. For
// a value that is not a failure they send a report and return an empty key.
std::string ToErrorBodyTextKey(PurchaseResult result);
std::string ToErrorBodyTextKey(PurchaseControllerInitState state);

// Shows goods that are claimed already, and then brings the counters up to date.
Task<> RevealGoods(SceneControllerService* sceneControllerService, std::vector<Reward> goods,
                   RevealStyle::Background background);

}  // namespace Vexo::Pimlo
