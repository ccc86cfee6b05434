#include "tests/support/levels.h"

#include "app/config/config_service.h"
#include "app/config/segmentation_service.h"
#include "puzzle/flow/level_commands.h"
#include "state/maps/map_state_service.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/seams/navigator.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

using Dedoduva::LevelConfig;
using Dedoduva::SquareObjectKind;

LevelDriver::LevelDriver(Game& game) : game(game) {
  auto* maps = game.Get<MapStateService>();
  if (maps->CurrentMapConfig().isIntro) maps->SwitchMaps(maps->GetNextMapId().value());
  Config().unlocking = {};
  Config().restedBonus = {.refillCost = 50,
                          .restedBonus = 3,
                          .maxStamina = 5,
                          .refillHours = 6,
                          .lifeRefillMinutes = 30,
                          .maxLives = 5};
}

GameConfig& LevelDriver::Config() { return Writable(game.Get<IConfigService>()->GetConfig()); }

MapLevel& LevelDriver::FirstLevel() { return *game.Get<MapStateService>()->CurrentMapLevels().front(); }

void LevelDriver::SetStage(const std::string& stageId) { Writable(FirstLevel().config).stageId = stageId; }

void LevelDriver::SetStamina(int amount) {
  game.Get<RestedBonusStateService>()->RefreshTimer();
  Own(CurrencyType::Stamina, amount);
}

void LevelDriver::UseLives() {
  game.app.services.remoteConfig.SetOnServer({{"LivesSystem", "B"}});
  game.Await(game.Get<ISegmentationService>()->FetchConfigs());
  game.Await(game.Get<ISegmentationService>()->ActivateFetchedConfigs());
}

void LevelDriver::OpenPlayPopup(BaseLevel* level, const LevelConfig& definition) {
  game.Await(game.Get<INavigator>()->LoadMap(TransitionScreenType::IrisFade));
  game.Await(game.Create<LoadPlayDedoduvaPopupCommandAsync>()->Init(level ? *level : FirstLevel()).Execute());
  UseDefinition(definition);
}

void LevelDriver::Prepare(const LevelConfig& definition, BaseLevel* level) {
  game.Create<CreateAndBindDedoduvaSessionCommand>()->Init(level ? *level : FirstLevel()).Execute();
  UseDefinition(definition);
}

void LevelDriver::UseDefinition(const LevelConfig& definition) {
  session = GetCurrentDedoduvaSession(*game.Get<Container>());
  session->seed = 3;
  session->levelConfig = std::make_shared<LevelConfig>(definition);
}

void LevelDriver::AddBoosters(const std::vector<Dedoduva::BoosterType>& types, bool isRested) {
  Dedoduva::BoostersConfig config;
  config.placementBoosterConfig = {BlasterType::LineH, BlasterType::Bomb};
  config.restedBonusConfig.isRestedBonus = true;
  session->activeBoosters = Dedoduva::BoosterFactory::CreateBoosters(types, config, isRested);
}

void LevelDriver::Open() { game.Await(game.Create<LoadDedoduvaCommandAsync>()->Execute()); }

void LevelDriver::AwaitFirstTick() {
  game.RunUntil([&] { return Tick() > 1; });
}

void LevelDriver::Play(const LevelConfig& definition, BaseLevel* level) {
  Prepare(definition, level);
  Open();
  AwaitFirstTick();
  game.Run(0.1);
}

void LevelDriver::Swipe(Cell from, Cell to) { game.player.DragBetween(OnScreen(from), OnScreen(to), 0); }

void LevelDriver::TapSquare(Cell cell) {
  game.app.Tap(OnScreen(cell));
  game.app.Step();
}

LevelConfig StripedLevel() {
  LevelConfig level;
  level.turns = 20;
  level.goals = {{GoalType::AnyPiece, 500}};
  level.weights.resize(1);
  for (int color = 0; color < 5; color++) level.weights[0].pool.push_back({.subType = color, .amount = 1});
  for (int x = 0; x < 8; x++) {
    for (int y = 0; y < 8; y++) level.board[{x, y}] = {SquareObjectKind::Piece, (x + 2 * y) % 5};
    level.squares[{x, 7}].spawner = Direction::N;
  }
  return level;
}

LevelConfig OneMoveLevel(int goal) {
  LevelConfig level = StripedLevel();
  level.goals = {{GoalType::Verbal, goal}};
  for (Cell cell : {Cell{0, 0}, Cell{1, 0}, Cell{2, 1}}) level.board[cell] = {SquareObjectKind::Piece, 5};
  for (int x = 0; x < 8; x++) level.squares[{x, 7}] = {};  // No new pieces fall.
  level.board[{7, 7}] = {SquareObjectKind::Blaster, 1};    // There is always a move, and so no shuffle.
  return level;
}

LevelConfig StuckLevel() {
  LevelConfig level = OneMoveLevel(30);
  for (int x = 0; x < 8; x++)
    for (int y = 0; y < 8; y++)
      if (x > 2 || y > 1) level.board[{x, y}].reset();
  return level;
}

}  // namespace Vexo::Pimlo
