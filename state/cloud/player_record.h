#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/async/task.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"

namespace Vexo::Pimlo {

// PlayerRecord finds and reads the player's part of the database.

class AppInfo;
class IAuthenticationService;

// Stores JSON texts in the cloud for developers and support. Nobody waits for them, and a failure is only a
// warning.
class IDebugStorageService {
 public:
  virtual ~IDebugStorageService() = default;
  // Stores the recording of an attempt.
  virtual void UploadDebugData(std::string json) = 0;
  // Stores the saved game that the player did not choose in the merge popup.
  virtual void UploadBackupData(std::string json) = 0;
};

// The record lies at "release/users/ID". Its children, such as "GameState", are called buckets.
class PlayerRecord final : public IDebugStorageService {
 public:
  static constexpr std::string_view gameStateBucket = "GameState";
  static constexpr std::string_view commandsBucket = "Commands";

  void Inject(Injector& i) { i(database, appInfo, authenticationService); }

  // Returns the bucket of the user who is signed in at this moment, or nothing while nobody is.
  std::optional<DatabasePath> TryGetDatabaseReference(std::string_view bucket) const;
  // Gives an empty text when there is no value. Throws when the database fails or has not answered in time.
  Task<std::string> Read(DatabasePath bucket);

  void UploadDebugData(std::string json) override { Push("Debug", std::move(json)).Detach(); }
  void UploadBackupData(std::string json) override { Push("Backup", std::move(json)).Detach(); }

 private:
  Task<> Push(std::string bucket, std::string json);

  Database* database = nullptr;
  AppInfo* appInfo = nullptr;
  IAuthenticationService* authenticationService = nullptr;
};

}  // namespace Vexo::Pimlo
