#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/version.h"
#include "platform/inject/injector.h"
#include "state/document/game_state_info.h"

namespace Vexo::Pimlo {

class IGameStateService;
class TimeService;

// Knows what the player has already been asked and shown: the rating, the update note, the tutorials.
class GameStateInfoService {
 public:
  void Inject(Injector& i) { i(gameStateService, timeService); }
  // A new player gets a seed and the date of the first login.
  void Init(GameStateInfo& gameStateInfo);

  int PlayerSeed() const { return info->playerSeed; }
  DateTime FirstLogin() const { return info->firstLogin; }
  bool HasRatedGame() const { return info->hasRatedGame; }
  int RatingsPopupCount() const { return info->ratingsPopupCount; }
  // Returns 0.0.0.0 until an update note has been shown.
  Version UpdatePopupShownVersion() const;

  // Call these three inside a transaction.
  void SetHasRatedGame(bool hasRated) { info->hasRatedGame = hasRated; }
  void SetRatingsPopupCount(int count) { info->ratingsPopupCount = count; }
  // Only the major and the minor number are stored.
  void SetUpdatePopupShownVersion(const Version& version);

  std::vector<std::string> GetPlayedTutorials() const;
  // These two are transactions of their own.
  void AddToPlayedTutorials(std::string_view name);
  void ClearTutorials();

 private:
  IGameStateService* gameStateService = nullptr;
  TimeService* timeService = nullptr;
  GameStateInfo* info = nullptr;
};

}  // namespace Vexo::Pimlo
