#include "hud/bar/hud_group.h"

#include "hud/bar/stamina_hud.h"
#include "ui/motion/animations.h"

namespace Vexo::Pimlo {

template <class Controller, class View>
Controller& HudGroupController::Add(View& hudView) {
  const auto controller = container->Create<Controller>();
  controller->Init(hudView);
  huds.push_back(controller);
  return *controller;
}

void HudGroupController::Init(HudGroupType type, HudGroup& newView) {
  groupType = type;
  view = &newView;
  for (const Handle<HudView>& handle : view->huds) {
    HudView& hudView = *handle;
    if (auto* currency = hudView.As<CurrencyHudView>())
      AddCurrency(*currency);
    else if (auto* badge = hudView.As<BadgeHudView>())
      Add<BadgeHudController>(*badge);
    else
      throw Error("Couldn't create HudController for view '" + TypeName(typeid(hudView)) + "'");
  }
  view->Owner().SetActive(false);
}

void HudGroupController::AddCurrency(CurrencyHudView& hudView) {
  if (currencyHuds.contains(hudView.type))
    throw Error(view->Owner().Path() + " has two counters of " + NameOf(hudView.type));
  auto* stamina = hudView.As<StaminaHudView>();
  if (hudView.type == CurrencyType::Coins)
    currencyHuds[hudView.type] = &Add<CurrencyHudController>(hudView);
  else if (hudView.type == CurrencyType::Stamina && stamina)
    currencyHuds[hudView.type] = &Add<StaminaHudController>(*stamina);
  else
    throw OutOfRange("Type");
}

CurrencyHudController* HudGroupController::GetCurrencyHudController(CurrencyType type) const {
  const auto found = currencyHuds.find(type);
  return found == currencyHuds.end() ? nullptr : found->second;
}

BadgeHudController* HudGroupController::GetBadgeHudController() const {
  for (const auto& hud : huds)
    if (auto* badge = dynamic_cast<BadgeHudController*>(hud.get())) return badge;
  return nullptr;
}

void HudGroupController::UpdateAll() {
  for (const auto& hud : huds) hud->Update();
}

Tween HudGroupController::Show() {
  return Sequence()
      .AppendCall([this] { view->Owner().SetActive(true); })
      .Append(DoMoveIn(view, {0, -0.3f}, 0.5f).Ease(Ease::OutQuad))
      .AppendCall([this] { AddListeners(); });
}

Tween HudGroupController::Hide() {
  return Sequence()
      .AppendCall([this] { RemoveListeners(); })
      .Append(DoMoveOut(view, {0, 0.1f}, 0.3f).Ease(Ease::OutQuad))
      .AppendCall([this] { view->Owner().SetActive(false); });
}

void HudGroupController::AddListeners() {
  for (const auto& hud : huds) hud->AddListeners();
}

void HudGroupController::RemoveListeners() {
  for (const auto& hud : huds) hud->RemoveListeners();
}

}  // namespace Vexo::Pimlo
