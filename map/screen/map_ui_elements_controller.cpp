/*
 * Drives the navigation bar from two views of the player's progress: what is really unlocked, and
 * what the bar shows for shownLevelNumber. Init sets the locks by the shown level, but connects
 * clicks and badges by the real state, and leaves the bar hidden. PlayFeatureUnlockAnimation then
 * moves the shown level up to the latest one and animates the difference. Init must come first,
 * since the other methods work on the view it stores.
 */
#include "map/screen/map_ui_elements_controller.h"

#include "app/scene/scene_controller_service.h"
#include "app/sound/sound_keys.h"
#include "map/popups/popup_crafting_scene_controller.h"
#include "map/popups/popup_map_overview_scene_controller.h"
#include "map/popups/popup_pursuits_scene_controller.h"
#include "map/screen/navigation_button_view.h"
#include "platform/motion/moves.h"
#include "shop/ads/popup_sequential_ad_scene_controller.h"
#include "shop/ads/rewarded_ads_state_service.h"
#include "shop/sales/shop_state_service.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/maps/unlocking_service.h"
#include "state/seams/navigator.h"
#include "ui/popups/open_popup.h"

namespace Vexo::Pimlo {

namespace {

// Ties a button to the key that decides its lock and to the badge shown on it. A new feature needs
// a row here, a button in the view and a case in ClickedButton.
struct FeatureInfo {
  NavigationBarButtonType button;
  std::string_view featureKey;
  NotificationType badge;
};

// Features that open on the same level are shown in this order.
constexpr FeatureInfo features[] = {
    {NavigationBarButtonType::MapSelection, FeatureConst::MapOverview, NotificationType::MapOverview},
    {NavigationBarButtonType::Crafting, FeatureConst::Crafting, NotificationType::Crafting},
    {NavigationBarButtonType::Shop, FeatureConst::Shop, NotificationType::Shop},
    {NavigationBarButtonType::Pursuits, FeatureConst::Pursuits, NotificationType::Pursuits},
    {NavigationBarButtonType::SequentialAd, FeatureConst::SequenceAd, NotificationType::SequenceAd},
};

}  // namespace

void MapUiElementsController::Inject(Injector& i) {
  i(container, mapStateService, unlockingService, sceneControllerService, notificationService, soundService,
    navigator);
}

void MapUiElementsController::Init(MapUiView& mapUiView) {
  view = &mapUiView;
  const auto session = GetCurrentDedoduvaSession(*container);
  // After a new level the bar starts at that level and not at the latest one. If the session
  // played new level 7 and the latest is 8, a feature that opens at 8 still looks locked here, and
  // its unlocking can be played later.
  shownLevelNumber = session && session->IsNewLevel() ? session->level->globalLevelNumber
                                                      : mapStateService->LatestGlobalLevelNumber();
  for (const FeatureInfo& feature : features) {
    NavigationButtonView& button = GetNavigationButtonView(feature.button);
    button.SetLock(!LooksUnlocked(feature.featureKey));
    button.notificationDisplay->Hide();
    if (!unlockingService->IsFeatureUnlocked(feature.featureKey)) continue;
    // The captured reference stays valid because the table has static storage. The click listener
    // and the task it starts are both bound to the lifetime of this controller.
    button.button->clicked.Add(lifetime, [this, &feature] { lifetime.Run(ClickedButton(feature.button)); });
    notificationService->Register(lifetime, feature.badge, button.notificationDisplay.Get());
  }
  // Completing the hiding animation at once puts the bar in its hidden place without a visible
  // move. It calls PlayAnimation directly because ShowUI would skip a bar that still looks locked.
  PlayAnimation(false).Complete();
}

// A missing button is an error here and throws, while DehighlightButton accepts it.
NavigationButtonView& MapUiElementsController::GetNavigationButtonView(NavigationBarButtonType type) const {
  const Handle<NavigationButtonView>* button = view->buttons.Find(type);
  if (!button) throw NotFound(view->Owner().Path() + " has no button for " + NameOf(type));
  return **button;
}

void MapUiElementsController::HighlightButton(NavigationBarButtonType type) {
  GetNavigationButtonView(type).Highlight(true);
}

void MapUiElementsController::DehighlightButton(NavigationBarButtonType type) {
  const Handle<NavigationButtonView>* button = view->buttons.Find(type);
  if (button && *button) (*button)->Highlight(false);
}

bool MapUiElementsController::LooksUnlocked(std::string_view featureKey) const {
  return unlockingService->IsFeatureUnlockedAt(featureKey, shownLevelNumber);
}

Tween MapUiElementsController::ShowUI(bool isActive) {
  return LooksUnlocked(FeatureConst::NavigationButtonsId) ? PlayAnimation(isActive) : Tween();
}

Tween MapUiElementsController::PlayAnimation(bool isActive) {
  // The timers are set anew before each showing, so that they follow the offer and the
  // advertisement as they are now. Hiding leaves them alone.
  if (isActive) InitTimers();
  return view->PlayShow(isActive, isActive ? 0.3f : 0.2f);
}

void MapUiElementsController::InitTimers() {
  // Without an offer or a state for the advertisement, the timer gets an empty date.
  if (const OfferState* offer = container->Get<ShopStateService>()->NextOfferToExpire())
    view->offerTimer->Init(offer->expireDate, offer->id);
  else
    view->offerTimer->Init({});
  const RewardedAdState* chain =
      container->Get<RewardedAdsStateService>()->GetState(RewardedAdConstant::sequenceAdId);
  view->sequentialAdTimer->Init(chain ? chain->rechargeTime : DateTime());
}

Tween MapUiElementsController::PlayFeatureUnlockAnimation() {
  // The exchange keeps the old level for the comparison and moves the bar to the latest one. Going
  // from 7 to 8, a feature that opens at 8 looks unlocked now but was not at 7, so it is animated.
  // A second call compares 8 with 8 and finds nothing new.
  const int before = std::exchange(shownLevelNumber, mapStateService->LatestGlobalLevelNumber());
  const auto shouldPlayAnimationForFeature = [&](std::string_view featureKey) {
    return LooksUnlocked(featureKey) && !unlockingService->IsFeatureUnlockedAt(featureKey, before);
  };
  // The shown level has moved on even when the bar itself is still locked and nothing is played.
  if (!LooksUnlocked(FeatureConst::NavigationButtonsId)) return {};

  std::vector<Tween> parts;
  // The bar has to slide in before its buttons unlock, so its part goes first. The buttons follow
  // in the order of the table.
  if (shouldPlayAnimationForFeature(FeatureConst::NavigationButtonsId)) parts.push_back(PlayAnimation(true));
  for (const FeatureInfo& feature : features)
    if (shouldPlayAnimationForFeature(feature.featureKey))
      parts.push_back(GetNavigationButtonView(feature.button).PlayUnlockAnimation());
  // Returning here also keeps the sound from playing when nothing was unlocked.
  if (parts.empty()) return {};

  soundService->Play(UiSoundKeys::UIBottomBarTransition);
  const Tween animation = Sequence().On(lifetime);
  for (const Tween& part : parts) animation.Append(part);
  return animation;
}

Task<> MapUiElementsController::ClickedButton(NavigationBarButtonType type) {
  switch (type) {
    case NavigationBarButtonType::Shop:
      co_await navigator->OpenShop(ShopSource::Map);
      break;
    case NavigationBarButtonType::MapSelection:
      co_await OpenPopup<PopupMapOverviewSceneController>(*sceneControllerService);
      break;
    case NavigationBarButtonType::Crafting:
      co_await OpenPopup<PopupCraftingSceneController>(*sceneControllerService);
      break;
    case NavigationBarButtonType::Pursuits:
      co_await OpenPopup<PopupPursuitsSceneController>(*sceneControllerService);
      break;
    case NavigationBarButtonType::SequentialAd:
      co_await OpenPopup<PopupSequentialAdSceneController>(*sceneControllerService);
      break;
  }
}

void MapUiView::Fields(FieldVisitor& f) {
  f.Each(NAMED(buttons, offerTimer, sequentialAdTimer, bottomBarTransform));
}

// Shown, the bar rests at the height it was created with, and hidden at twice that. With a height
// of -90 it slides between -90 and -180. The buttons are joined to the slide, so they move
// together with the bar and not after it.
Tween MapUiView::PlayShow(bool isActive, float duration) const {
  const Tween animation =
      Sequence().Append(isActive ? SlideYTo(bottomBarTransform, bottomBarHeight, duration).Ease(Ease::OutBack)
                                 : SlideYTo(bottomBarTransform, 2 * bottomBarHeight, duration));
  for (const auto& [type, button] : buttons) animation.Join(button->PlayShow(isActive, duration));
  return animation;
}

}  // namespace Vexo::Pimlo
