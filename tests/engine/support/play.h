#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/frame/engine.h"
#include "engine/frame/input/recording.h"
#include "tests/engine/support/board_text.h"

namespace Vexo::Dedoduva {

struct PlaySetup {
  LevelConfig level;
  int seed = 1;
  std::vector<std::shared_ptr<BoosterConfig>> boosters = {};
  std::vector<RecordedInput> replay = {};
};

// Plays a level without a screen, each tick a frame of its own, and notes what the engine tells the game:
//
//   LevelConfig level = QuietLevel();
//   Put(level, {3, 3}, "B3");
//   Play play(level);
//   play.Tap({3, 3});
//   play.Tap({3, 3});
//   play.Run(40);
//   EXPECT_THAT(play.calls, Contains("Play BlasterBombExplode"));
//   EXPECT_FALSE(play.Token({3, 3}));
class Play {
 public:
  explicit Play(const LevelConfig& level) : Play(PlaySetup{level}) {}
  explicit Play(const PlaySetup& setup);
  ~Play();

  void Run(int ticks);
  // Runs until the board rests; false when it doesn't.
  bool Rest(int mostTicks = 3000);

  // These run the tick in which they happen.
  void Tap(Cell cell) { Do({.inputType = InputEventType::Selection, .position = cell}); }
  void Swipe(Cell from, Direction to) {
    Do({.inputType = InputEventType::Swap, .position = from, .direction = to});
  }
  void Select(PowerUpType powerUp) {
    Do({.inputType = InputEventType::SelectPowerUp, .value = static_cast<int>(powerUp)});
  }
  void Do(const DedoduvaInputEvent& event);

  DedoduvaEntity* Square(Cell cell) const;
  // None when nothing is on the square.
  DedoduvaEntity* Token(Cell cell) const;
  std::string Rows() const;
  int Tick() const;

  // "ShowToast OutOfMoves Shuffling", "Play Match": what the engine called, in order.
  std::vector<std::string> calls;
  // The outcomes with which the attempt ended; a lost one may go on and end again.
  std::vector<OutcomeType> ends;
  // Whether the banner of a won level stays until `banner` is called.
  bool holdsBanner = false;
  std::function<void()> banner;
  DedoduvaRecording recording;

 private:
  class Ports;
  std::unique_ptr<Ports> ports;

 public:
  Engine engine;
  DedoduvaContext& context;
};

}  // namespace Vexo::Dedoduva
