#pragma once

#include <string>

#include "platform/async/run.h"
#include "platform/inject/injector.h"
#include "state/cloud/sync_decision.h"

namespace Vexo::Platform {
class Database;
class DatabasePath;
class Phone;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

class AppInfo;
class IConfigService;
class IConnectivityService;
class IEventSystemService;
class LocalGameState;
class PlayerRecord;
class SceneControllerService;
struct GameState;

// The cloud's half of the saved game. It settles which game goes on, and from then on uploads the saves. None
// of its calls fails or hangs because of the database.
//
// An upload replaces what is there without looking. So uploads are allowed only after a synchronisation has
// seen the cloud's game and settled that it may be replaced, and only to that very account. A save that falls
// into the time while the merge popup is open, for example of energy that has come back, stays on the device.
class CloudGameState {
 public:
  void Inject(Platform::Injector& i);

  // True when the cloud's game has become the current one. It never ends when that game needs a newer
  // application: the player is then sent to the store.
  Platform::Task<bool> Synchronize();

  bool IsOnlineSavingAllowed() const;
  // Until the next synchronisation.
  void StopOnlineSaving() { synchronizedPath.clear(); }
  // For the text of the save that was just made, while online saving is allowed.
  Platform::Task<> Upload(std::string text);
  // False when the cloud may still have a game.
  Platform::Task<bool> Erase();

 private:
  struct Copy;

  Platform::Task<Copy> ReadCopy();
  Platform::Task<bool> Follow(SyncDecision decision, Copy* copy);
  Platform::Task<bool> AskPlayer(Copy* copy);
  Platform::Task<> AdoptIfCompatible(Copy* copy);
  void Adopt(Copy& copy);
  ProgressKeys ProgressOf(const GameState& document) const;
  Platform::Task<> Send(Platform::DatabasePath path, std::string text, std::string stamp);

  LocalGameState* local = nullptr;
  PlayerRecord* playerRecord = nullptr;
  Platform::Database* database = nullptr;
  Platform::Phone* phone = nullptr;
  AppInfo* appInfo = nullptr;
  IConfigService* configService = nullptr;
  IConnectivityService* connectivityService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;

  std::string synchronizedPath;  // where uploads may go; empty while they may not
  std::string settledPath;       // of the last synchronisation in this run that could read the cloud
};

}  // namespace Vexo::Pimlo
