#include "tests/support/traveller.h"

#include <algorithm>

#include "app/life/game_context_service.h"
#include "map/screen/map_requirements_panel.h"
#include "map/screen/map_ui_scene_controller.h"
#include "shop/sales/login_bonus_state_service.h"
#include "state/crafting/crafting_state_service.h"
#include "state/maps/map_state_service.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/maps/unlocking_service.h"
#include "state/pursuits/daily_pursuit_state_service.h"
#include "state/seams/tutorial_service.h"

namespace Vexo::Pimlo {

namespace {

// These times are in seconds.
constexpr double glance = 0.1;       // between two looks at the screen
constexpr double readingTime = 0.7;  // between the moment that something can be tapped and the tap
constexpr double patience = 60;      // without anything to do, before the player gives up

// The hardest level takes some 25 actions an attempt, and is lost a hundred times in a row once in a million.
constexpr int mostActionsWithoutProgress = 3000;

// What is tapped on each screen that needs no decision: the first of its rows that can be.
const std::pair<std::string_view, Element> answers[] = {
    {"PopupWinDedoduva", "GoToMapButton"},
    {"PopupLoseDedoduva", "OutOfTurnsPanel/CloseButton"},
    {"PopupLoseDedoduva", "FailedConfirmButton"},
    {"RewardAnimation", "RewardAnimation/ContinueButton"},
    {"DownloadNarrative", "DownloadNarrative/ContinueButton"},
    {"MapRequirements", "MapRequirements/Mask"},
    {"PopupKeySight", Words("PopupKeySight_Button_Unlock")},
    {"PopupKeySight", Words("General_Button_Ok")},
    {"PopupLocationComplete", Words("PopupLocationComplete_Button_Yes")},
    {"PopupOutOfContent", Words("General_Button_Ok")},
    {"PopupUpdateNote", Words("General_Button_Ok")},
    {"PopupMessage", Words("General_Button_Ok")},
    {"PopupRatingLike", Words("General_Button_Yes")},
    {"PopupRating", Words("PopupRating_Button_Later")},
    {"PopupPursuits", Element("ClaimButton").Number(0)},
    {"PopupPursuits", "CloseButton"},
    {"Shop", "ClaimButton"},
    {"Shop", "Shop/SafeZone/CloseButton"},
    {"PopupShopLeaveAd", "PopupShopLeaveAd/Panel/Close"},
    {"PopupBuyOffer", "PopupBuyOffer/Panel/Close"},
    {"PopupDeclineBuyOffer", "Buttons/CloseButton"},
};

}  // namespace

void Traveller::Travel(const std::function<bool()>& hasArrived) {
  lastAction = Now();
  while (true) {
    game.Run(glance);
    looking.Raise(false);
    if (!IsMapAtRest())
      restingSince.reset();
    else if (!restingSince)
      restingSince = Now();

    if (restingSince && Now() - *restingSince >= readingTime) {
      looking.Raise(true);
      if (hasArrived() || !BeginErrand()) return;
      NoteAction();
    } else if (TryAnswerScreen()) {
      NoteAction();
    } else if (Now() - lastAction > patience) {
      throw Error("The player finds nothing to do in " + Screen());
    }
  }
}

void Traveller::NoteAction() {
  lastAction = Now();
  restingSince.reset();
  int badges = 0;
  for (const BaseLevel* level : Maps().CurrentMapStateController().AllLevels()) badges += level->Badges();
  if (std::exchange(lastBadges, badges) != badges) actionsWithoutProgress = 0;
  if (++actionsWithoutProgress > mostActionsWithoutProgress) throw Error("The player goes round in circles");
}

std::string Traveller::Screen() const {
  if (const auto* popup = dynamic_cast<ISceneController*>(game.Get<PopupStackService>()->StackTop()))
    return popup->GetSceneAddress();
  const std::vector<ISceneController*> open = game.Get<SceneControllerService>()->GetActiveSceneControllers();
  for (const char* address : {"DownloadNarrative", "DownloadingScreen", "DedoduvaUI"})
    if (std::ranges::count(open, address, &ISceneController::GetSceneAddress) > 0) return address;
  if (!IsOnMap()) return "Transition";
  const auto* map = game.Get<MapUiSceneController>();
  if (map->CurrentState() == MapUiState::ZoomIn) return "ZoomIn";
  return map->sceneRoot->mapRequirements->IsShown() ? "MapRequirements" : "Map";
}

bool Traveller::IsOnMap() const {
  return game.Get<GameContextService>()->Current() == GameContext::Map && game.IsUncovered();
}

bool Traveller::IsMapAtRest() const {
  return IsOnMap() && !game.Get<ITutorialService>()->HasCurrentTutorial() &&
         game.Get<MapUiSceneController>()->IsAtRest();
}

// Answering what the game shows

bool Traveller::TryAnswerScreen() {
  if (game.Get<ITutorialService>()->HasCurrentTutorial() && player.SeesTutorial()) {
    game.Run(readingTime);
    looking.Raise(true);
    return player.TryFollowTutorial();
  }
  const std::string screen = Screen();
  if (screen == "DedoduvaUI") return TryPlay();
  if (screen == "ZoomIn") return TryZoomInView();
  if (screen == "PopupPlayDedoduva") return TryPlayPopup();
  if (screen == "PopupCrafting") return TryCraft();
  return std::ranges::any_of(answers,
                             [&](const auto& row) { return row.first == screen && TryTap(row.second); });
}

bool Traveller::TryTap(const Element& element) {
  if (!player.CanTap(element)) return false;
  game.Run(readingTime);
  // A tutorial may have come meanwhile, or the screen has gone on by itself.
  if (!player.CanTap(element) || player.SeesTutorial()) return false;
  looking.Raise(true);
  player.Tap(element);
  return true;
}

bool Traveller::TryPlay() {
  if (!player.CanMove()) return false;
  looking.Raise(true);
  return player.TryMove();
}

// After a loss the play popup comes by itself, also when the player should rest first.
bool Traveller::TryPlayPopup() {
  if (!WouldStartRested()) return TryTap("PopupPlayDedoduva/Panel/CloseButton");
  return TryTap("PopupPlayDedoduva/Panel/ConfirmButton");
}

bool Traveller::TryCraft() {
  if (!player.CanTap("CloseButton")) return false;
  if (!game.Get<CraftingStateService>()->CanCraftAnyRecipe()) return TryTap("CloseButton");
  const Element craft = Element("CraftButton").Number(0);
  player.ScrollTo(craft);
  return TryTap(craft);
}

bool Traveller::TryZoomInView() {
  const Element close = "ZoomInUIView/Root/SafeZone/Close";
  if (!player.CanTap(close)) return false;
  for (const auto& keySight : game.Get<KeySightControllerProvider>()->KeySightControllers())
    if (player.Sees(Words(keySight->Config().id)) && IsWanted(keySight->Challenge()) && WouldStartRested())
      return TryTap("ChallengeButton/Button");
  return TryTap(close);
}

// Choosing what to do next

bool Traveller::BeginErrand() {
  if (TryTakeWhatIsFree() || TrySleep() || TryKeySights()) return true;
  const MapLevel* level = LevelToPlay();
  if (!level && Maps().IsCurrentLastAvailableMap()) return false;
  TapOnStrip(level ? "Level" + level->moniker : "NextLocation");
  return true;
}

bool Traveller::TryTakeWhatIsFree() {
  const auto& pursuits = game.Get<DailyPursuitStateService>()->Pursuits();
  if (IsOpen(FeatureConst::Shop) && game.Get<LoginBonusStateService>()->IsLoginBonusWaiting()) {
    player.Tap("Tickets/ShopButton");
  } else if (IsOpen(FeatureConst::Pursuits) &&
             (!hasSeenPursuits || std::ranges::any_of(pursuits, &PursuitController::CanClaim))) {
    hasSeenPursuits = true;
    player.Tap("PursuitsButton");
  } else if (IsOpen(FeatureConst::Crafting) && game.Get<CraftingStateService>()->CanCraftAnyRecipe()) {
    player.Tap("CraftingButton");
  } else {
    return false;
  }
  return true;
}

bool Traveller::TryKeySights() {
  for (const auto& keySight : game.Get<KeySightControllerProvider>()->KeySightControllers()) {
    const bool isReady = keySight->CurrentState() == KeySightState::MeetsRequirements;
    if (!isReady && !(keySight->IsUnlocked() && IsWanted(keySight->Challenge()))) continue;
    player.Tap(keySight->Button());
    return true;
  }
  return false;
}

// A tap on a button that is not in the middle only scrolls it there. The next errand then taps it again.
void Traveller::TapOnStrip(const std::string& name) {
  const Element button = name + "/Body/Button";
  player.ScrollTo(button);
  player.Tap(button);
}

bool Traveller::TrySleep() {
  if (WouldStartRested()) return false;
  game.app.MoveClock(std::max(Span::Hours(12), game.Get<RestedBonusStateService>()->StillEmptyTime()));
  hasSeenPursuits = false;
  return true;
}

// The introduction's challenge is played to its end. Elsewhere the first key is fetched at once, and the
// others when the road asks for them.
bool Traveller::IsWanted(const ChallengeLevel& challenge) const {
  if (challenge.isTutorialLevel) return !challenge.IsMastered();
  const int keys = Maps().CurrentMapKeys();
  return challenge.HasKeyForAnyMedal() && !challenge.IsKeyTaken() &&
         keys < Maps().NextMapRequirements().keys && (keys == 0 || Maps().IsCurrentLastLevelWon());
}

// The first level that is not won. After the last, and while a key sight lacks stars, it is the one with
// stars left that was tried least often. Null when there is nothing more to play here.
const MapLevel* Traveller::LevelToPlay() const {
  const MapStateController& location = Maps().CurrentMapStateController();
  const bool lacksStars = location.UnlockedKeySights().size() < location.KeySights().size();
  const MapLevel* best = nullptr;
  for (const MapLevel* level : location.MapLevels()) {
    if (!level->IsWon()) return level;
    if (!lacksStars || level->IsMastered()) continue;
    if (!best || level->SessionCount() < best->SessionCount()) best = level;
  }
  if (lacksStars && !best)
    throw Error("The stars of " + location.MapId() + " are too few for its key sights");
  return best;
}

// A start is rested when stamina is left after paying for it. A life is only needed to start at all.
bool Traveller::WouldStartRested() const {
  auto* stamina = game.Get<RestedBonusStateService>();
  return stamina->IsUnlimited() || stamina->GetAmount() > (stamina->IsEnergyTest() ? 0 : 1);
}

bool Traveller::IsOpen(std::string_view feature) const {
  return game.Get<UnlockingService>()->IsFeatureUnlocked(feature);
}

MapStateService& Traveller::Maps() const { return *game.Get<MapStateService>(); }

}  // namespace Vexo::Pimlo
