/*
 * Shows amounts in the counters of the heads-up display and gives flying icons their target and
 * sprite. The base controller keeps the number last shown, so that landing icons can raise it step
 * by step without touching the player's state. Update in the derived controllers replaces that
 * number with the one from the services. Init must come before the other calls, as it sets the
 * view.
 */
#include "hud/bar/hud_displays.h"

#include "app/core/amounts.h"
#include "app/text/localization_service.h"
#include "state/maps/map_state_service.h"
#include "state/maps/unlocking_service.h"
#include "state/player/resources_state_service.h"
#include "state/seams/navigator.h"
#include "ui/helpers/elements.h"
#include "ui/motion/animation_constants.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

void HudView::Fields(FieldVisitor& f) { f.Each(NAMED(label, icon, animationSprite)); }

void HudController::Init(HudView& newView) {
  view = &newView;
  originalPos = newView.Owner().AnchoredPosition();
}

void HudController::Dispose() {
  StopJiggle();
  RemoveListeners();
}

void HudController::ShowAmount(int amount) {
  cachedValue = amount;
  view->label->SetText(localizationService->GroupDigits(amount));
}

// Builds on the number shown, not on the stored state. Near the limit of int it stays at the limit
// instead of wrapping round.
void HudController::Increment(int step) { ShowAmount(SaturatingAdd(cachedValue, step)); }

void HudController::Jiggle() {
  using namespace AnimationConstants;
  // An unfinished jiggle is undone first. Otherwise the new one would take a shifted position as
  // its middle, and the counter would wander off with repeated calls.
  StopJiggle();
  jiggleSequence =
      DoJiggle(view, view->Owner().LocalPosition(), HudJiggleDuration, HudJiggleIntensity, HudJiggleSteps);
}

void HudController::Pulse() {
  // Finishing the earlier punch brings the icon back to its normal scale before the next one
  // starts from it.
  pulse.Complete();
  pulse = PunchScale(view->icon, 0.4f, 0.25f, 0, 0);
}

// Killing the sequence leaves the counter wherever the shake had put it, hence the return to the
// position noted in Init. Does nothing before Init or when no jiggle is running.
void HudController::StopJiggle() {
  if (!view || !jiggleSequence.Active()) return;
  jiggleSequence.Kill();
  view->Owner().SetAnchoredPosition(originalPos);
}

Vec3 HudController::GetAnimationTarget() const { return view->icon->Owner().WorldPosition(); }

// The flying icon looks like the counter's own icon unless the view names a separate sprite.
const Asset<Sprite>& HudController::GetViewSprite() const {
  return view->animationSprite ? view->animationSprite : view->icon->GetSprite();
}

void CurrencyHudView::Fields(FieldVisitor& f) {
  HudView::Fields(f);
  f.Each(NAMED(type, shopButtons));
}

void CurrencyHudController::Inject(Injector& i) {
  HudController::Inject(i);
  i(navigator, resourcesStateService, unlockingService);
}

void CurrencyHudController::Init(CurrencyHudView& newView) {
  HudController::Init(newView);
  currencyView = &newView;
  // The locked look is set once, here; a shop unlocked later doesn't change it until the next
  // Init.
  for (const Handle<Button>& button : newView.shopButtons)
    if (auto* clickButton = button->As<ClickButton>()) clickButton->LockView(!IsShopUnlocked());
}

void CurrencyHudController::Update() { ShowAmount(resourcesStateService->GetAmount(currencyView->type)); }

void CurrencyHudController::AddListeners() {
  // Old listeners go first, so that a repeated call doesn't open the shop twice per click. With
  // the shop locked, none are added.
  RemoveListeners();
  if (!IsShopUnlocked()) return;
  // The shop takes this group away as it opens, so the listeners must not own the task.
  for (const Handle<Button>& button : currencyView->shopButtons)
    button->clicked.Add(listeners, [this] { navigator->OpenShop(ShopSource::CurrencyButton).Detach(); });
}

void CurrencyHudController::ShowShopButtons(bool areShown) {
  for (const Handle<Button>& button : currencyView->shopButtons) button->Owner().SetActive(areShown);
}

bool CurrencyHudController::IsShopUnlocked() const {
  return unlockingService->IsFeatureUnlocked(FeatureConst::Shop);
}

void BadgeHudView::Fields(FieldVisitor& f) {
  HudView::Fields(f);
  f.Each(NAMED(type));
}

void BadgeHudController::Inject(Injector& i) {
  HudController::Inject(i);
  i(mapStateService);
}

void BadgeHudController::Init(BadgeHudView& newView) {
  HudController::Init(newView);
  type = newView.type;
}

void BadgeHudController::Update() {
  // Any other type is refused before the label changes, as there is no amount to show for it.
  if (type != BadgeType::Star && type != BadgeType::Key) throw OutOfRange("type");
  ShowAmount(type == BadgeType::Star ? mapStateService->GlobalStarAmount()
                                     : mapStateService->CurrentMapKeys());
}

}  // namespace Vexo::Pimlo
