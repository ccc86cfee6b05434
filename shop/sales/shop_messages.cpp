#include "shop/sales/shop_messages.h"

#include <fmt/format.h>

#include "app/error/crash_reporting.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "hud/bar/hud_scene_controller.h"

namespace Vexo::Pimlo {

static std::string NoMessageFor(std::string_view type, std::string_view value) {
  CrashlyticsHelper::LogToCrashlytics(fmt::format("{}.{} not supported as error message", type, value));
  return {};
}

std::string ToErrorBodyTextKey(PurchaseResult result) {
  if (result == PurchaseResult::Success || result == PurchaseResult::Cancelled ||
      result == PurchaseResult::PurchaseControllerNotInitialized)
    return NoMessageFor("PurchaseResult", NameOf(result));
  return "PopupMessage_Body_" + NameOf(result);
}

std::string ToErrorBodyTextKey(PurchaseControllerInitState state) {
  using enum PurchaseControllerInitState;
  if (state == None || state == Initialized)
    return NoMessageFor("PurchaseControllerInitState", NameOf(state));
  if (state == TryToInitialize) return std::string(LocaKeys::PopupMessage_Body_PurchasingUninitialized);
  return "PopupMessage_Body_" + NameOf(state);
}

Task<> RevealGoods(SceneControllerService* sceneControllerService, std::vector<Reward> goods,
                   RevealStyle::Background background) {
  co_await RevealRewards(sceneControllerService, goods, background);
  if (auto* hud = sceneControllerService->GetLoadedController<HudSceneController>()) hud->UpdateAll();
}

}  // namespace Vexo::Pimlo
