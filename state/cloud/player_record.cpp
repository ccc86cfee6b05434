#include "state/cloud/player_record.h"

#include <fmt/format.h>

#include "app/account/authentication_service.h"
#include "app/config/app_info.h"
#include "platform/base/text.h"
#include "platform/services/database.h"

namespace Vexo::Pimlo {

std::optional<DatabasePath> PlayerRecord::TryGetDatabaseReference(std::string_view bucket) const {
  const std::string userId = authenticationService->GetUserId();
  if (userId.empty()) return std::nullopt;
  return DatabasePath(ToLower(NameOf(appInfo->Instance().buildEnvironment))) / "users" / userId / bucket;
}

Task<std::string> PlayerRecord::Read(DatabasePath bucket) {
  database->KeepSynced(bucket);
  const std::string text = co_await InTime(database->Read(bucket));
  LogInfo(fmt::format("Retrieved {} {}", Split(bucket.Text(), '/').back(),
                      text.empty() ? "locally." : "from Server."));
  co_return text;
}

Task<> PlayerRecord::Push(std::string bucket, std::string json) {
  const std::optional<DatabasePath> path = TryGetDatabaseReference(bucket);
  if (!path) co_return;
  const std::string asString = Json(std::move(json)).Text();
  try {
    co_await database->Push(*path, asString);
  } catch (const std::exception& error) {
    LogWarning(fmt::format("Nothing was added to \"{}\". {}", bucket, error.what()));
  }
}

}  // namespace Vexo::Pimlo
