#pragma once

#include <functional>

#include "platform/async/task.h"

namespace Vexo::Pimlo {

struct GameState;

// Keeps the saved game. Every change of the player's progress is made in one of its transactions:
//
//   gameStateService->ExecuteTransaction([&] {
//     reward.Claim();
//     resourcesStateService->Remove(price);
//   });
//
// Transactions nest. When the outermost one has ended, the whole document is saved at the end of that frame,
// so the next start finds all of a transaction or none of it. One that throws starts no save, but it is not
// rolled back either: check first, and change afterwards.
class IGameStateService {
 public:
  virtual ~IGameStateService() = default;

  virtual void Init() = 0;
  // A restart calls this. A save that still waits for the end of the frame is written now.
  virtual void Dispose() = 0;

  // Reads the device's document, or the default one. The reference is valid until the restart.
  virtual GameState& Load() = 0;
  // Deletes the game on the device and in the cloud. The caller restarts the application afterwards. The
  // result is false when the cloud could not be reached; its game then comes back with the next
  // synchronisation.
  virtual Task<bool> Reset() = 0;
  // Decides between the device's game and the cloud's. If the result is true, the cloud's game was taken and
  // the caller must restart at once. Input is blocked meanwhile, except when the player is asked. Without the
  // database the device's game goes on.
  virtual Task<bool> SynchronizeGameStates() = 0;
  // True when the player is back after more than a minute, in which another device may have played. Nothing
  // is uploaded until the next synchronisation. Whoever begins one must make sure that a restart disturbs
  // nothing.
  virtual bool NeedsSynchronization() const = 0;
  // Returns false after an error that ends play. Code that stores its own notes about the saved game must not
  // write them then.
  virtual bool CanSave() const = 0;

  virtual void ExecuteTransaction(const std::function<void()>& transaction) = 0;
  // These two end after the save, and tell whether the change is on the device's disk. Inside another
  // transaction they start no save, and the result is false.
  virtual Task<bool> ExecuteTransactionAndAwait(std::function<void()> transaction) = 0;
  // The transaction stays open while its task waits, so nothing else is saved meanwhile. If the task is
  // cancelled, what other transactions changed in that time is written with the next save.
  virtual Task<bool> ExecuteAsyncTransaction(std::function<Task<>()> transaction) = 0;
};

}  // namespace Vexo::Pimlo
