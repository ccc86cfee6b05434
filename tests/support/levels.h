#pragma once

#include "engine/frame/level/level_config.h"
#include "puzzle/flow/dedoduva_scene_controller.h"
#include "state/levels/dedoduva_session.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {

struct GameConfig;

// Plays small levels of a test's own in a game that stands at its loading screen, without the play popup:
//
//   Game game;
//   LevelDriver driver(game);
//   driver.Play(OneMoveLevel());
//   driver.MakeTheMove();
//
// It takes the player to the second location, where stamina counts, and opens all features. A player has up
// to 5 stamina there, and 3 turns are held back for the rested bonus.
class LevelDriver {
 public:
  explicit LevelDriver(Game& game);

  GameConfig& Config();
  MapLevel& FirstLevel();

  // Binds the session of an attempt with this definition, at the location's first level or at another.
  void Prepare(const Dedoduva::LevelConfig& definition, BaseLevel* level = nullptr);
  void AddBoosters(const std::vector<Dedoduva::BoosterType>& types, bool isRested);
  // Returns when the iris is open and the goals are about to be announced.
  void Open();
  void AwaitFirstTick();
  // Prepares, opens, and returns when the player may move.
  void Play(const Dedoduva::LevelConfig& definition, BaseLevel* level = nullptr);

  DedoduvaSceneController& Puzzle() { return *game.Get<DedoduvaSceneController>(); }
  Dedoduva::DedoduvaContext& Context() { return Puzzle().Contexts().dedoduva; }
  int Tick() { return Context().Tick().current; }

  void Swipe(Cell from, Cell to);
  void MakeTheMove() { Swipe({2, 1}, {2, 0}); }
  void TapSquare(Cell cell);

  std::shared_ptr<DedoduvaSession> session;  // the one that was prepared last

 private:
  Vec2 OnScreen(Cell cell);

  Game& game;
};

// Pieces in diagonal stripes of five colours: nothing matches.
Dedoduva::LevelConfig StripedLevel();
// `MakeTheMove` matches three green pieces, and nothing follows from that. It wins the level unless the goal
// asks for more. A line blaster stands in the upper right corner.
Dedoduva::LevelConfig OneMoveLevel(int goal = 3);

}  // namespace Vexo::Pimlo
