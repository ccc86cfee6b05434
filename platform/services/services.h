#pragma once

#include "platform/services/accounts.h"
#include "platform/services/crash_reports.h"
#include "platform/services/database.h"
#include "platform/services/remote_config.h"
#include "platform/services/share_sheet.h"
#include "platform/services/support_desk.h"

namespace Vexo::Platform {

// All embedded services of one process. They outlive the in-app restart.
struct EmbeddedServices {
  EmbeddedServices(const std::filesystem::path& deviceFolder, const std::filesystem::path& serverFolder,
                   const Clock& clock, Host& host);

  // Answers in its frames, and can be injected there by the names of the ports.
  void Join(Run& run);

  LocalServices common;
  LocalAccounts accounts;
  LocalCrashReports crashReports;
  LocalDatabase database;
  LocalInstallation installation;
  LocalRemoteConfig remoteConfig;
  LocalShareSheet shareSheet;
  LocalSupportDesk supportDesk;
};

}  // namespace Vexo::Platform
