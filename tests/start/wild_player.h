#pragma once

#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "platform/base/random.h"
#include "platform/device/temporary_folder.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {

class DedoduvaSceneController;

// Does at any moment what players, phones and networks do at some moment. It taps whatever is there, so it
// finds its way into new screens by itself. The same seed gives the same run.
//
// `Rage` and `FindWayBack` throw when the game logs an error or shows something untrue, and the second also
// at a dead end.
class WildPlayer {
 public:
  // Makes the saved game of a device, in a game that stands at its loading screen.
  using Past = std::function<void(Game&)>;

  // The player has a device for each past, and takes any of them whenever the game is started.
  WildPlayer(std::uint64_t seed, bool hasTutorials, const std::vector<Past>& pasts);

  // Taps what can be reached and anywhere else, drags, and meets with mishaps, for so many seconds of the
  // game.
  void Rage(double seconds);
  // Only taps what can be reached, until the map is at rest or a move on a board has cost a turn. Nothing is
  // restarted meanwhile, and a lost network comes back only for a download.
  void FindWayBack();

  // What was open and what was done last, for the report of a failure.
  std::string Story() const;
  // The addresses of all screens and popups that have been open.
  const std::set<std::string>& ScreensSeen() const { return screensSeen; }

 private:
  void StartProcess(int device, Game::Until until);
  void StartAgain() { StartProcess(chance.Next(devices), Game::Until::Launch); }
  void Step(double seconds);
  void Wait(double seconds);
  // Once nothing moves any more, the numbers on the screen must be those of the engine and the saved game.
  // While no level runs, no blaster may be heard.
  void LookAndListen(double secondsSinceLastTime);

  void Act();
  bool TryTapButton();
  void Fumble();
  void LiftFingers();
  void PressBack();
  void PlayOnBoard();
  void HastenLevel();
  void MeetMishap();
  void SetNetwork(bool isOn);
  void SlowServicesDown();
  void Resize(Vec2 size);

  bool IsDownloading() const;
  bool IsMapAtRest();
  bool TrySpendTurn();
  DedoduvaSceneController* OpenLevel();  // null without a board on the screen
  std::vector<std::string> OpenScreens() const;

  bool Happens(float probability) { return chance.Range(0, 1) < probability; }
  Vec2 Anywhere();
  void Note(std::string deed);

  Random chance;
  const int devices;
  TemporaryFolder folder;
  HeadlessSetup setup;
  std::optional<Game> game;
  bool hasNetwork = true;
  double playedTime = 0;  // in seconds, over all processes
  double restingTime = 0, idleNoiseTime = 0;
  int lastTick = 0;
  std::map<std::string, int> taps;  // by the path of the button
  std::set<std::string> screensSeen;
  std::deque<std::string> lastDeeds;
};

}  // namespace Vexo::Pimlo
