#pragma once

#include <optional>
#include <string>

#include "platform/async/run.h"
#include "platform/base/time.h"
#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"
#include "state/cloud/sync_decision.h"

namespace Vexo::Pimlo {

class AppInfo;
class IConfigService;
class IConnectivityService;
class IEventSystemService;
class LocalGameState;
class PlayerRecord;
class SceneControllerService;
struct GameState;
struct SettledGame;

// Keeps the cloud's copy of the saved game. It decides whether the device's game or the cloud's goes on, and
// from then on uploads the saves. None of its calls fails or hangs because of the database.
//
// A synchronisation reads the cloud's game, lets `DecideSync` compare it with the device's, and then keeps
// the device's, adopts the cloud's or asks the player. It happens at the start, on each arrival on the map
// and after a sign-in.
//
// An upload replaces the cloud's game without looking at it. Say the tablet has left level 40 in the cloud,
// and the phone, at level 12, cannot read it because the database is slow. If the phone uploaded its next
// save, level 40 would be gone. So uploads are allowed only after a synchronisation has seen the cloud's game
// and decided that it may be replaced, and only to the account that was read. Until then, saves stay on the
// device. That includes a save made while the merge popup is open, for example when stamina comes back.
//
// A phone that sleeps on the open map may wake when the tablet has played on. So nothing is uploaded while
// the application has no focus, and after more than a minute without it the cloud must be looked at again.
//
// One of the two games is given up when the other goes on. If it has something of its own, it is kept in the
// player's "Backup", and what was paid for is owed by the game that goes on.
class CloudGameState {
 public:
  void Inject(Injector& i);

  // The result is true when the cloud's game has become the current one. If that game needs a newer
  // application, the player is sent to the store and the task never ends.
  Task<bool> Synchronize();

  // Call this before another account is signed in. A login may have been linked to the present one, or taken
  // from it, since the last synchronisation.
  void NoteLogins();

  bool IsOnlineSavingAllowed() const;
  // No save is uploaded until the next synchronisation.
  void StopOnlineSaving() { synchronizedPath.clear(); }
  void OnFocusChanged(bool hasFocus);
  // True after a long absence, as soon as the cloud can be looked at again.
  bool NeedsSynchronization() const;
  // Uploads the text of the save that was just made. Call it only while online saving is allowed.
  Task<> Upload(std::string text);
  // Deletes the cloud's game. The result is false when the cloud may still have it.
  Task<bool> Erase();

 private:
  struct Copy;
  struct Moment {
    DateTime date;
    double realTime;
  };

  Task<Copy> ReadCopy();
  // The result is true when the cloud's game goes on.
  Task<bool> Follow(SyncDecision decision, const Copy* copy);
  Task<bool> AskPlayer(const Copy* copy);
  Task<> SendToStoreIfTooOld(const Copy* copy);
  void KeepLocal(SyncDecision decision, const Copy& copy);
  void Adopt(SyncDecision decision, Copy& copy);
  // Tells whether something would be lost if the given-up game was not kept in the backup.
  bool HasSomethingOfItsOwn(const GameState& givenUp, const GameState& kept) const;
  ProgressKeys ProgressOf(const GameState& document) const;
  Task<> Send(DatabasePath path, std::string text, SettledGame upload);

  LocalGameState* local = nullptr;
  PlayerRecord* playerRecord = nullptr;
  Database* database = nullptr;
  Accounts* accounts = nullptr;
  Phone* phone = nullptr;
  Clock* clock = nullptr;
  AppInfo* appInfo = nullptr;
  IConfigService* configService = nullptr;
  IConnectivityService* connectivityService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;

  std::string synchronizedPath;  // where uploads may go; empty while they may not
  std::optional<Moment> focusLost;
  bool wasAway = false;  // for long, since the last synchronisation began
};

}  // namespace Vexo::Pimlo
