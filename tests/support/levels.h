#pragma once

#include "engine/frame/level/level_config.h"
#include "puzzle/flow/dedoduva_scene_controller.h"
#include "state/levels/dedoduva_session.h"
#include "state/player/resources_state_service.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {

struct GameConfig;

// The pieces stand in diagonal stripes of five colours, so that nothing matches.
Dedoduva::LevelConfig StripedLevel();
// `MakeTheMove` matches three green pieces, and nothing follows from that. It wins the level unless the goal
// asks for more. A line blaster stands in the upper right corner.
Dedoduva::LevelConfig OneMoveLevel(int goal = 3);
// After `MakeTheMove` three pieces are left that match in no order, so it is lost for lack of space.
Dedoduva::LevelConfig StuckLevel();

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
  void SetStage(const std::string& stageId);  // of the first level

  // Leaves the player with exactly so much of a currency, a booster or a power-up.
  template <class Kind>
  void Own(Kind kind, int amount) {
    auto* resources = game.Get<ResourcesStateService>();
    const int before = Owned(kind);
    resources->Add(kind, amount);
    if constexpr (std::same_as<Kind, CurrencyType>)
      resources->Remove(CurrencyResource{kind, before});
    else
      resources->Remove(kind, before);
  }
  template <class Kind>
  int Owned(Kind kind) {
    return game.Get<ResourcesStateService>()->GetAmount(kind);
  }
  // The next refill is then a whole period away.
  void SetStamina(int amount);
  // Puts the player into the test in which stamina is lives.
  void UseLives();

  // Goes to the map, and opens the play popup of the location's first level or of another. The attempt will
  // be played on this definition.
  void OpenPlayPopup(BaseLevel* level = nullptr, const Dedoduva::LevelConfig& definition = OneMoveLevel());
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
  Vec2 OnScreen(Cell cell) { return Puzzle().sceneRoot->GetSquareScreenPosition(cell); }
  void UseDefinition(const Dedoduva::LevelConfig& definition);

  Game& game;
};

}  // namespace Vexo::Pimlo
