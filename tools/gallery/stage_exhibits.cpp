/*
 * Opens a level through the LevelDriver and then sets off what is to be seen: events for the
 * stage, an ending, boosters or power-ups. The stage and the boosters have to be set before the
 * level opens, and events wait for the first tick. Stage exhibits are made by CloseUp, which
 * narrows the view; those of the board are listed in full.
 */
#include "engine/frame/attempt.h"
#include "platform/scene/scenes.h"
#include "puzzle/stage/stage_view.h"
#include "state/player/resources_state_service.h"
#include "tests/support/levels.h"
#include "tools/gallery/exhibit.h"

// The stages with their plays, and what boosters and power-ups do over the board.
namespace Vexo::Pimlo {
namespace {

using Dedoduva::BoosterType;
using Dedoduva::GeneralStageEvent;

void OpenStage(LevelDriver& driver, const std::string& stageId) {
  driver.SetStage(stageId);
  driver.Prepare(OneMoveLevel(100));
  driver.Open();
}

// Looks up the stage's view among the scenes of the current run, so a stage must be open by then.
Task<> PlayOutro(bool isWon) {
  return Run::Current().Get<Scenes>().Find<CutsceneStageView>()->PlayOutro(isWon);
}

// The strip has two rows for each act, then one for the last turns, and one for the win.
void ShowPlay(Visit& visit, const std::string& stageId) {
  LevelDriver driver(visit);
  OpenStage(driver, stageId);
  driver.AwaitFirstTick();
  // Sends one event and shows the play it causes. The 2 seconds at the end let that play finish,
  // so it doesn't run into the next one.
  const auto react = [&](GeneralStageEvent event, int value, int pictures) {
    Dedoduva::AddStageEvent(driver.Context(), event, value);
    visit.Run(0.2);
    visit.Look(pictures, 0.6);
    visit.Run(2);
  };
  // Without a strip there are two pictures: the stage at rest and the first act 3 seconds in.
  if (!visit.moves) {
    visit.Look(0.1);
    Dedoduva::AddStageEvent(driver.Context(), GeneralStageEvent::AllGoal, 50);
    return visit.Look(3);
  }
  // The numbers of pictures make up the rows of the strip, four to a row: 8, 8, 4 and then 4 for
  // the win, so six rows and 24 pictures. A changed count would shift all the rows after it.
  react(GeneralStageEvent::AllGoal, 50, 8);
  react(GeneralStageEvent::AllGoal, 10, 8);
  react(GeneralStageEvent::Turn, 4, 4);
  const Task<> outro = PlayOutro(true);
  visit.Look(4, 0.4);
}

// These two are the same on all stages.
void IntroAndLoss(Visit& visit) {
  LevelDriver driver(visit);
  OpenStage(driver, "stage_zandrel");
  // Taken before the first tick is awaited, as the introduction plays until then.
  visit.moves ? visit.Look(8, 0.16) : visit.Look(0);
  driver.AwaitFirstTick();
  const Task<> outro = PlayOutro(false);
  visit.moves ? visit.Look(8, 0.2) : visit.Look(1.5);
}

void DebugStage(Visit& visit) {
  LevelDriver driver(visit);
  OpenStage(driver, "stage_debug");
  driver.AwaitFirstTick();
  visit.Look(0.1);
}

template <BoosterType type>
void Booster(Visit& visit) {
  LevelDriver driver(visit);
  driver.Prepare(OneMoveLevel(100));
  // Boosters are given between preparing and opening, so that the level starts with them.
  driver.AddBoosters({type}, false);
  driver.Open();
  driver.AwaitFirstTick();
  visit.moves ? visit.Look(16, 0.1) : visit.Look(0.6);
}

template <Dedoduva::PowerUpType type>
void PowerUp(Visit& visit) {
  LevelDriver driver(visit);
  // The player needs one in stock, or the tap on its button would have nothing to use.
  visit.Get<ResourcesStateService>()->Add(type, 1);
  driver.Play(OneMoveLevel(100));
  visit.player.Tap("PowerUps/" + NameOf(type));
  visit.Run(0.4);
  driver.TapSquare({3, 4});
  const bool isGlove = type == Dedoduva::PowerUpType::Glove;
  // The glove needs a second square, as it acts on two: here (3, 4) and its neighbour (4, 4). Its
  // pictures are also spread wider, over 2.24 seconds and not 1.44.
  if (isGlove) driver.TapSquare({4, 4});
  visit.moves ? visit.Look(16, isGlove ? 0.14 : 0.09) : visit.Look(isGlove ? 1.45 : 0.6);
}

// Takes a plain function pointer, so the lambdas in the list below can't capture anything and name
// their stage themselves.
Exhibit CloseUp(std::string name, void (*open)(Visit&), bool moves = true) {
  return {.name = std::move(name), .open = open, .moves = moves, .from = bare, .closeUp = 0.3f};
}

const Exhibits exhibits{
    CloseUp("stage_debug", &DebugStage, false),
    CloseUp("stage_intro_and_loss", &IntroAndLoss),
    CloseUp("stage_windmill_hill", [](Visit& visit) { ShowPlay(visit, "stage_windmill_hill"); }),
    CloseUp("stage_zandrel", [](Visit& visit) { ShowPlay(visit, "stage_zandrel"); }),
    CloseUp("stage_velmora", [](Visit& visit) { ShowPlay(visit, "stage_velmora"); }),
    CloseUp("stage_sandpit", [](Visit& visit) { ShowPlay(visit, "stage_sandpit"); }),
    CloseUp("stage_qasreen", [](Visit& visit) { ShowPlay(visit, "stage_qasreen"); }),
    CloseUp("stage_catacombs", [](Visit& visit) { ShowPlay(visit, "stage_catacombs"); }),
    CloseUp("stage_zandrel_night", [](Visit& visit) { ShowPlay(visit, "stage_zandrel_night"); }),
    CloseUp("stage_ostrel", [](Visit& visit) { ShowPlay(visit, "stage_ostrel"); }),
    CloseUp("stage_morvessa", [](Visit& visit) { ShowPlay(visit, "stage_morvessa"); }),
    {"board_placement_booster", &Booster<BoosterType::Placement>, true, bare},
    {"board_smart_booster", &Booster<BoosterType::Smart>, true, bare},
    {"board_glove", &PowerUp<Dedoduva::PowerUpType::Glove>, true, bare},
    {"board_hammer", &PowerUp<Dedoduva::PowerUpType::Hammer>, true, bare},
    {"board_shuffle", &PowerUp<Dedoduva::PowerUpType::Shuffle>, true, bare}};

}  // namespace
}  // namespace Vexo::Pimlo
