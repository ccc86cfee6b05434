#pragma once

#include "platform/services/accounts.h"
#include "platform/services/advertisements.h"
#include "platform/services/analytics.h"
#include "platform/services/crash_reports.h"
#include "platform/services/database.h"
#include "platform/services/logins.h"
#include "platform/services/notifications.h"
#include "platform/services/rating_page.h"
#include "platform/services/remote_config.h"
#include "platform/services/share_sheet.h"
#include "platform/services/store.h"
#include "platform/services/support_desk.h"
#include "platform/services/test_farm.h"

namespace Vexo {

// All embedded services of one process. They outlive the in-app restart.
struct EmbeddedServices {
  EmbeddedServices(ServiceFolders folders, const Clock& clock, Phone& phone, Host& host);

  // Lets the services answer in the run's frames, and binds each there as its port.
  void Join(Run& run);

  LocalServices common;
  LocalAccounts accounts;
  LocalAdvertisements advertisements;
  LocalAnalytics analytics;
  LocalAttribution attribution;
  LocalCrashReports crashReports;
  LocalDatabase database;
  LocalInstallation installation;
  LocalNotifications notifications;
  LocalPlatformSignIn platformSignIn;
  LocalPushMessages pushMessages;
  LocalRatingPage ratingPage;
  LocalRemoteConfig remoteConfig;
  LocalShareSheet shareSheet;
  LocalSocialLogin socialLogin;
  LocalStore store;
  LocalSupportDesk supportDesk;
  LocalTestFarm testFarm;
};

}  // namespace Vexo
