/*
 * Photographs the popups around a level: choosing boosters and buying stamina before it, buying
 * and quitting within it, and losing or winning after it. Each scenario drives the real flow with
 * a LevelDriver, setting possessions, stamina and configuration before the popup or board that
 * reads them is opened. LastTurn supplies the lost boards, and LoseAndDecline and LookAtTheWin
 * carry the steps that several endings share. Where an ending takes its own time, the code waits
 * for a button or for rewards, and counts the seconds to the picture from there.
 */
#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "shop/ads/ad_service.h"
#include "shop/ads/rewarded_ads_state_service.h"
#include "state/maps/map_state_service.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/player/resources_state_service.h"
#include "state/seams/navigator.h"
#include "tests/support/levels.h"
#include "tools/gallery/exhibit.h"
#include "ui/transitions/transition_screen_controller.h"

// The popups before, within and after a level, in each of their states.
namespace Vexo::Pimlo {
namespace {

using Dedoduva::BoosterType;
using Dedoduva::LevelConfig;
using Dedoduva::PowerUpType;

// Works on the first challenge level of the current map, so repeated calls return the same level
// and the last medal count wins.
ChallengeLevel& Gala(Visit& visit, int medals) {
  ChallengeLevel& challenge = *visit.Get<MapStateService>()->CurrentChallengeLevels().front();
  challenge.SetMedals(medals);
  return challenge;
}

// A level that is lost with `MakeTheMove`.
LevelConfig LastTurn() {
  LevelConfig level = OneMoveLevel();
  // LookAtTheWin wins OneMoveLevel with the same single move. These added goals are what keeps
  // that move from being enough here.
  level.goals.insert(level.goals.end(), {{GoalType::Cunning, 3}, {GoalType::AnyBlaster, 1}});
  level.turns = 4;
  return level;
}

// Before the level.

void Play(Visit& visit) {
  LevelDriver driver(visit);
  // A stock of 3, an empty one and 5 of the recommended kind put the different states of a booster
  // side by side.
  driver.Own(BoosterType::Placement, 3);
  driver.Own(BoosterType::Smart, 0);
  driver.Own(BoosterType::Turns, 5);
  driver.FirstLevel().UnlockStarsIfPossible(false, true);
  Writable(driver.FirstLevel().config).recommendedBooster = BoosterType::Turns;
  driver.SetStamina(1);
  driver.OpenPlayPopup();
  // The strip first follows the popup opening for 0.48 s. The still skips this, chooses the
  // booster and stops before confirming.
  if (visit.moves) visit.Look(8, 0.06);
  visit.player.Tap("Boosters/Placement");
  if (!visit.moves) return visit.Look(0.5);
  visit.player.Tap("ConfirmButton");
  visit.Look(8, 0.14);
}

void PlayHard(Visit& visit) {
  LevelDriver driver(visit);
  // The unlocking config is replaced before the popup opens, with the turns booster put far out of
  // reach.
  driver.Config().unlocking = ReadJson<UnlockingConfig>(R"({"Feature": {"TurnsBooster": 999}})");
  Writable(driver.FirstLevel().config).type = MapLevelType::Hard;
  driver.SetStamina(0);
  driver.OpenPlayPopup();
  visit.Look(1.2);
}

void PlayTough(Visit& visit) {
  LevelDriver driver(visit);
  visit.Get<AppInfo>()->SetDebugMode(true);
  Writable(driver.FirstLevel().config).type = MapLevelType::Tough;
  // Stars and crown are given before the popup opens, so it shows a level that is already
  // completed.
  driver.FirstLevel().UnlockStarsIfPossible(true, true);
  driver.FirstLevel().UnlockCrown();
  driver.OpenPlayPopup();
  visit.Look(1);
}

void PlayGala(Visit& visit) {
  LevelDriver driver(visit);
  driver.UseLives();
  // The popup gets the challenge itself, with two medals already won; without an argument it opens
  // for the driver's own choice.
  driver.OpenPlayPopup(&Gala(visit, 2));
  visit.Look(1);
}

void Info(Visit& visit) {
  LevelDriver driver(visit);
  driver.OpenPlayPopup();
  visit.player.Tap("InfoButton");
  visit.moves ? visit.Look(16, 0.045) : visit.Look(1.3);
}

void BuyBooster(Visit& visit) {
  LevelDriver driver(visit);
  driver.Config().unlocking = ReadJson<UnlockingConfig>(R"({"Feature": {"Shop": 999}})");
  // With none in stock, the tap below asks to buy the booster instead of choosing it.
  driver.Own(BoosterType::Placement, 0);
  driver.OpenPlayPopup();
  visit.player.Tap("Boosters/Placement");
  visit.Look(1.2);
}

// The amount is a template parameter so that each case has the signature the table needs. Only the
// empty case is listed with a strip, so only there is the purchase made, from the 1250 coins.
template <int stamina>
void Stamina(Visit& visit) {
  LevelDriver driver(visit);
  driver.SetStamina(stamina);
  driver.Own(CurrencyType::Coins, 1250);
  driver.OpenPlayPopup();
  visit.player.Tap("StaminaView");
  if (!visit.moves) return visit.Look(1.2);
  visit.player.Tap("BuyButton");
  visit.Look(8, 0.09);
}

// Within it.

void BuyPowerUp(Visit& visit) {
  LevelDriver driver(visit);
  // The empty stock must be set before Play; the tap then leads to the purchase and not to using a
  // hammer.
  driver.Own(PowerUpType::Hammer, 0);
  driver.Own(CurrencyType::Coins, 1250);
  driver.Play(LastTurn());
  visit.player.Tap("PowerUps/Hammer");
  visit.Look(1.2);
}

void Quit(Visit& visit) {
  LevelDriver driver(visit);
  driver.Play(LastTurn());
  visit.player.PressBack();
  visit.Look(1);
}

// After it.

void Lose(Visit& visit) {
  LevelDriver driver(visit);
  driver.Play(LastTurn());
  driver.MakeTheMove();
  // The move and the loss play out first. The second before the picture starts when the button can
  // be seen.
  visit.player.WaitToSee("BuyTurnsButton");
  visit.Look(1);
}

void LoseWhileAdsPause(Visit& visit) {
  auto* ads = visit.Get<RewardedAdsStateService>();
  // Uses up the charges until the advertisement is recharging; the bound of 99 ends the loop if
  // that never happens. It must run before Lose, whose popup depends on this state.
  for (int i = 0; i < 99 && !ads->IsRecharging(RewardedAdConstant::loseAdId); i++)
    ads->TryReduceChargeAndSetTimer(RewardedAdConstant::loseAdId);
  Lose(visit);
}

void LoseAgain(Visit& visit) {
  LevelDriver driver(visit);
  Writable(driver.FirstLevel().config).type = MapLevelType::Hard;
  driver.Config().extraTurns.back().bonuses = {BlasterType::LineH, BlasterType::Bomb, BlasterType::Color};
  driver.Play(LastTurn());
  // These counters belong to the session, so they are set after Play and before the losing move.
  // The popup then treats the player as someone who has bought turns and watched advertisements
  // many times.
  driver.session->buyTurnsCount = driver.session->watchAdCount = 99;
  driver.MakeTheMove();
  visit.player.WaitToSee("BuyTurnsButton");
  visit.Look(1);
}

void Stuck(Visit& visit) {
  LevelDriver driver(visit);
  driver.Play(StuckLevel());
  driver.MakeTheMove();
  // A stuck board ends in another popup than a lack of turns, so there is another button to wait
  // for.
  visit.player.WaitToSee("FailedConfirmButton");
  visit.Look(1);
}

// The driver comes from the caller, which has already set the stamina or the lives through it. The
// function returns right after the refusal, so that the caller's pictures begin with what follows.
void LoseAndDecline(Visit& visit, LevelDriver& driver) {
  LevelConfig level = LastTurn();
  if (visit.Get<RestedBonusStateService>()->IsEnergyTest()) level.turns = 1;
  driver.Play(level);
  // Set between Play and the move: the session must exist, and the loss must not have been settled
  // yet.
  driver.session->wasRested = true;
  driver.MakeTheMove();
  visit.player.Tap(Words("General_Button_No"));
}

void GoodNight(Visit& visit) {
  LevelDriver driver(visit);
  driver.SetStamina(0);
  LoseAndDecline(visit, driver);
  visit.moves ? visit.Look(16, 0.2) : visit.Look(2.4);
}

void LostLife(Visit& visit) {
  LevelDriver driver(visit);
  driver.UseLives();
  LoseAndDecline(visit, driver);
  visit.moves ? visit.Look(16, 0.16) : visit.Look(1.7);
}

void LookAtTheWin(Visit& visit, LevelDriver& driver, Dedoduva::StarsConfig stars, BaseLevel& level) {
  visit.Await(
      visit.Get<INavigator>()->LoadMap(TransitionScreenType::IrisFade));  // It loads the cards' pictures.
  LevelConfig definition = OneMoveLevel();
  definition.starsConfig = stars;
  driver.Play(definition, &level);
  driver.MakeTheMove();
  // While there is no outcome, value_or stands in an empty one, whose missing rewards keep the
  // wait going. So this covers both the end of the level and the granting of its rewards.
  visit.RunUntil([&] { return !driver.session->outcome.value_or(DedoduvaOutcome()).rewards.empty(); }, 20);
  if (!visit.moves) return visit.Look(5);
  visit.Look(32, 0.13);
}

void WinTwoStars(Visit& visit) {
  LevelDriver driver(visit);
  LookAtTheWin(visit, driver, {.blasterAmount = 12, .turns = 5}, driver.FirstLevel());
}

template <MapLevelType type>
void WinAgain(Visit& visit) {
  LevelDriver driver(visit);
  Writable(driver.FirstLevel().config).type = type;
  // Stars are unlocked before the level is played, so this win repeats an earlier one, unlike the
  // one in WinTwoStars.
  driver.FirstLevel().UnlockStarsIfPossible(false, false);
  LookAtTheWin(visit, driver, {.blasterAmount = 1, .turns = 5}, driver.FirstLevel());
}

void WinKey(Visit& visit) {
  LevelDriver driver(visit);
  // The inner call is there to read the key's number, and the outer one then sets the medals to
  // one less. If the key comes with medal 3, the player starts with 2 and this win brings the
  // third.
  LookAtTheWin(visit, driver, {}, Gala(visit, Gala(visit, 0).GetKeyNumber() - 1));
}

void WinCard(Visit& visit) {
  LevelDriver driver(visit);
  LookAtTheWin(visit, driver, {}, Gala(visit, 0));
}

void WinPowerUp(Visit& visit) {
  LevelDriver driver(visit);
  ChallengeLevel& challenge = Gala(visit, 0);
  // With no medals yet, the win earns the first one, whose reward is entry 0. It is replaced
  // before the level starts.
  Writable(challenge.config).badgeRewards[0] = {RewardType::PowerUp, "Hammer", 1};
  LookAtTheWin(visit, driver, {}, challenge);
}

const Exhibits exhibits{{"play", &Play, true, bare},
                        {"play_hard", &PlayHard, false, bare},
                        {"play_tough", &PlayTough, false, bare},
                        {"play_gala", &PlayGala, false, bare},
                        {"play_info", &Info, true, bare},
                        {"buy_booster", &BuyBooster, false, bare},
                        {"buy_power_up", &BuyPowerUp, false, bare},
                        {"stamina_empty", &Stamina<0>, true, bare},
                        {"stamina_full", &Stamina<4>, false, bare},
                        {"stamina_good_night", &GoodNight, true, bare},
                        {"stamina_lost_life", &LostLife, true, bare},
                        {"quit_level", &Quit, false, bare},
                        {"lose", &Lose, false, bare},
                        {"lose_no_advertisement", &LoseWhileAdsPause, false, bare},
                        {"lose_again", &LoseAgain, false, bare},
                        {"lose_stuck", &Stuck, false, bare},
                        {"win", &WinTwoStars, true, bare},
                        {"win_hard", &WinAgain<MapLevelType::Hard>, false, bare},
                        {"win_tough", &WinAgain<MapLevelType::Tough>, false, bare},
                        {"win_gala_key", &WinKey, false, bare},
                        {"win_gala_card", &WinCard, true, bare},
                        {"win_gala_power_up", &WinPowerUp, false, bare}};

}  // namespace
}  // namespace Vexo::Pimlo
