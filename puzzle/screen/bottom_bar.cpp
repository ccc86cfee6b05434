#include "puzzle/screen/bottom_bar.h"

#include "app/config/app_info.h"
#include "engine/frame/lists.h"
#include "platform/motion/moves.h"
#include "state/maps/unlocking_service.h"
#include "state/player/resources_state_service.h"
#include "state/seams/tutorial_service.h"

namespace Vexo::Pimlo {

void BottomBarView::Fields(FieldVisitor& f) {
  f.Each(NAMED(group, blocker, levelIdPanel, menu, bottomBarCenter, powerUps, powerUpIcons, darkenedList,
               darkOverlayColor));
}

void BottomBarController::Init(BottomBarView& newView, ILevelHost& host, const std::string& levelId) {
  view = &newView;
  menu = container->Create<DedoduvaMenuController>();
  menu->Init(*view->menu, host);
  view->levelIdPanel->Owner().SetActive(appInfo->IsDebugMode());
  view->levelIdPanel->SetText(levelId);

  if (const auto* sandbox = tutorialService->QueryCurrentTutorialOutData<SandBoxPowerUpData>())
    sandboxPowerUps = sandbox->sandBoxPowerUps;
  for (PowerUpType type : powerUpTypes) {
    ButtonOf(type).Init(!unlockingService->IsPowerUpUnlocked(type), view->darkOverlayColor,
                        view->powerUpIcons->GetValue(type), resourcesStateService->GetAmount(type));
    if (IsSandboxPowerUp(type)) ButtonOf(type).ActivateSandboxMode();
  }
  DeactivatePowerUp();
}

void BottomBarController::AddListeners(Lifetime& listeners) {
  menu->AddListeners(listeners);
  view->blocker->clicked.Add(listeners, [this] { CloseMenu(); });
  for (PowerUpType type : powerUpTypes)
    ButtonOf(type).button->clicked.Add(listeners, [this, type] { powerUpUsed.Raise(type); });
}

void BottomBarController::ActivatePowerUp(PowerUpType type) {
  activePowerUp = type;
  view->group->SetBlocksTouches(!IsPowerUpActive());
  CloseMenu();
  ShowUiOverlays();
}

void BottomBarController::ShowUiOverlays() {
  tinting.End();
  for (const Handle<Image>& image : view->darkenedList)
    ColourTo(image, IsPowerUpActive() ? view->darkOverlayColor : Colour(), 0.1f).On(tinting);
  for (PowerUpType type : powerUpTypes) {
    ButtonOf(type).SetSelected(type == activePowerUp);
    ButtonOf(type).Darken(IsPowerUpActive() && type != activePowerUp);
  }
}

void BottomBarController::UpdatePowerUpButtons() {
  for (PowerUpType type : powerUpTypes) ButtonOf(type).SetAmount(resourcesStateService->GetAmount(type));
}

bool BottomBarController::IsSandboxPowerUp(PowerUpType type) const {
  return Dedoduva::Includes(sandboxPowerUps, type);
}

PowerUpButton& BottomBarController::ButtonOf(PowerUpType type) const {
  return *view->powerUps.at(std::ranges::find(powerUpTypes, type) - powerUpTypes.begin());
}

void PowerUpExplanationView::Fields(FieldVisitor& f) {
  f.Each(NAMED(icon, text, icons, showTweens, hideTweens));
}

void PowerUpExplanationView::Show(std::string description, PowerUpType type) {
  if (!icons->GetValue(type)) throw OutOfRange("type");
  icon->SetSprite(icons->GetValue(type));
  text->SetText(std::move(description));
  hideTweens->Complete();
  Owner().SetActive(true);
  showTweens->Restart();
}

void PowerUpExplanationView::Hide() {
  if (!Owner().IsActiveSelf() || hideTweens->IsPlaying()) return;
  showTweens->Complete();
  hideTweens->Restart();
}

}  // namespace Vexo::Pimlo
