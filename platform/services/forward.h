#pragma once

// Names the types of this folder, for headers that only point to them.

namespace Vexo {

class Accounts;
class Analytics;
class Attribution;
class CrashReports;
class Database;
class DatabasePath;
class Installation;
class Notifications;
struct PlatformIdentity;
class PlatformSignIn;
struct PurchaseAnswer;
class PushMessages;
class RatingPage;
struct Receipt;
class RemoteConfig;
class INativeShare;
class SocialLogin;
class IPurchaseController;
class SupportDesk;
class TestFarm;

}  // namespace Vexo
