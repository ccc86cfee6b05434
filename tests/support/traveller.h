#pragma once

#include <functional>
#include <optional>
#include <string>

#include "tests/support/game.h"

namespace Vexo::Pimlo {

class ChallengeLevel;
class MapLevel;
class MapStateService;

// A player who wants to see the whole tour, and pays nothing. It follows the tutorials, plays each level by
// its hints until it is won, paints the key sights, wins the keys, and takes what is free: the daily gift,
// pursuits and recipes. When its next start would not be rested, it lets half a day pass.
//
// It acts by touches alone, and reads from the game's services only what a person can read on the screen.
// It remembers no plan, so it can begin in any saved game. Where it cannot go on, it throws.
//
//   Traveller traveller(game);
//   traveller.Travel([&] { return maps.CurrentMapId() == "002_vnq_velmora"; });
class Traveller {
 public:
  explicit Traveller(Game& game) : game(game), player(game.player) {}

  // Plays to the end of the tour, or until `hasArrived` returns true. It is asked whenever the map rests.
  void Travel(const std::function<bool()>& hasArrived);

  // The address of the topmost popup or screen. The map is "Map", "ZoomIn" or "MapRequirements".
  std::string Screen() const;
  // The player sees the map, or a popup over it.
  bool IsOnMap() const;

  // Is raised several times a second with false, and with true when the player is about to touch the screen.
  Event<bool> looking;

 private:
  // The functions that begin with `Try` return false, at once, when they have nothing to do.
  bool TryAnswerScreen();
  bool TryPlay();
  bool TryPlayPopup();
  bool TryCraft();
  bool TryZoomInView();
  bool TryTap(const Element& element);

  bool IsMapAtRest() const;
  // Chooses what to do next on the map, and makes the first tap for it. Returns false at the end of the tour.
  bool BeginErrand();
  bool TryTakeWhatIsFree();
  bool TrySleep();
  bool TryKeySights();
  void TapOnStrip(const std::string& name);

  bool IsWanted(const ChallengeLevel& challenge) const;
  const MapLevel* LevelToPlay() const;
  bool WouldStartRested() const;
  bool IsOpen(std::string_view feature) const;
  MapStateService& Maps() const;

  void NoteAction();
  double Now() const { return game.app.clock.RealTime(); }

  Game& game;
  Player& player;
  double lastAction = 0;
  std::optional<double> restingSince;  // when the map came to rest
  int actionsWithoutProgress = 0;
  int lastBadges = 0;            // stars and medals, when they were last counted
  bool hasSeenPursuits = false;  // Pursuits are renewed only when the player looks at them.
};

}  // namespace Vexo::Pimlo
