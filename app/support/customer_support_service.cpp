#include "app/support/customer_support_service.h"

#include <fmt/format.h>

#include "app/core/list_helpers.h"
#include "app/error/crash_reporting.h"
#include "engine/frame/input/recording.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/content/content.h"
#include "platform/services/support_desk.h"

namespace Vexo::Pimlo {

// These are the help desk's address and our key for it. They are not in the source code: a build that uses a
// real help desk brings its own file.
struct HelpshiftSettings {
  static constexpr std::string_view fileName = "HelpshiftSettings";
  std::string apiKey, domainName, androidAppId;

  void Fields(FieldVisitor& f) {
    f("ApiKey", apiKey);
    f("DomainName", domainName);
    f("AndroidAppId", androidAppId);
  }
};

void HelpshiftCustomerSupportService::Init(bool isDebug) {
  if (!desk->IsInstalled()) Install(isDebug);
  if (isDebug) AddTag("debug");
  LogIn();
  ApplyLanguage();
  if (!isInitialized) {
    unreadListener =
        desk->unreadCount.Add([this](const std::string& count) { OnUnreadMessagesCountReceived(count); });
    sessionListener = desk->sessionEnded.Add([this] { OnSessionEnded(); });
    noticeListener =
        desk->noticed.Add([this](SupportNotice notice, const std::string& text) { OnNotice(notice, text); });
  }
  RequestUnreadMessageCount();
  isInitialized = true;
}

void HelpshiftCustomerSupportService::Install(bool isDebug) {
  LogInfo("Initializing Helpshift SDK");
  HelpshiftSettings settings;
  if (const auto text = content->BuiltInText(HelpshiftSettings::fileName))
    FillFromJson(settings, *text, HelpshiftSettings::fileName);
  Json options;
  options["enableInAppNotification"] = true;
  options["enableDefaultFallbackLanguage"] = true;
  options["disableEntryExitAnimations"] = false;
  options["enableInboxPolling"] = true;
  options["enableLogging"] = isDebug;
  options["enableAutomaticThemeSwitching"] = true;
  options["screenOrientation"] = 1;
  desk->Install(settings.apiKey, settings.domainName, settings.androidAppId, std::move(options));
}

void HelpshiftCustomerSupportService::Dispose() {
  notificationListeners.clear();
  sessionEndListeners.clear();
  if (!isInitialized) return;
  desk->unreadCount.Remove(unreadListener);
  desk->sessionEnded.Remove(sessionListener);
  desk->noticed.Remove(noticeListener);
}

void HelpshiftCustomerSupportService::SetUserId(std::string newUserId) {
  userId = std::move(newUserId);
  LogIn();
}

void HelpshiftCustomerSupportService::LogIn() {
  if (desk->IsInstalled() && !userId.empty()) desk->LogIn(userId);
}

void HelpshiftCustomerSupportService::SetLanguage(std::string newLocale) {
  locale = std::move(newLocale);
  ApplyLanguage();
}

void HelpshiftCustomerSupportService::ApplyLanguage() {
  if (desk->IsInstalled() && !locale.empty()) desk->SetLanguage(locale);
}

void HelpshiftCustomerSupportService::SetMetaData(std::vector<std::pair<std::string_view, Json>> entries) {
  for (auto& [key, value] : entries) metaData[key] = std::move(value);
}

void HelpshiftCustomerSupportService::AddTag(std::string_view tag) { TryAddSingle(tags, std::string(tag)); }

void HelpshiftCustomerSupportService::AddBreadcrumb(std::string_view breadCrumb) {
  if (desk->IsInstalled() && !breadCrumb.empty()) desk->LeaveBreadcrumb(std::string(breadCrumb));
}

bool HelpshiftCustomerSupportService::IsReadyFor(std::string_view operation) const {
  if (!desk->IsInstalled())
    LogWarning(fmt::format("You need to initialize Helpshift before calling '{}'", operation));
  return desk->IsInstalled();
}

void HelpshiftCustomerSupportService::ShowFAQs() {
  LogInfo("Show Helpshift FAQ");
  if (!IsReadyFor("ShowFAQs")) return;
  desk->ShowQuestions(PrepareDisplay());
  CrashlyticsHelper::LogToCrashlytics(
      "Helpshift chat triggered. This log makes the prior logs available to us.");
}

void HelpshiftCustomerSupportService::ShowConversation() {
  LogInfo("Show Helpshift Conversation");
  if (IsReadyFor("ShowConversation")) desk->ShowConversation(PrepareDisplay());
}

// Sends the metadata to the help desk, and returns the options of the screen that is about to open.
Json HelpshiftCustomerSupportService::PrepareDisplay() {
  metaData["hs-tags"] = Json::List(tags.begin(), tags.end());
  desk->SetMetadata(metaData);
  Json options;
  options["enableContactUs"] = "ALWAYS";
  options["fullPrivacy"] = true;
  options["showConversationInfoScreen"] = true;
  if (cachedRecording) options["customIssueFields"]["replay"] = Json::List{"ml", WriteJson(*cachedRecording)};
  return options;
}

void HelpshiftCustomerSupportService::PassReplay(std::shared_ptr<const Dedoduva::DedoduvaRecording> replay) {
  cachedRecording = std::move(replay);
}

void HelpshiftCustomerSupportService::AddNotificationListener(
    ICustomerSupportNotificationListener& listener) {
  TryAddSingle(notificationListeners, &listener);
  if (unreadMessagesCount > 0) listener.OnCustomerSupportNotification(unreadMessagesCount);
}

void HelpshiftCustomerSupportService::RemoveNotificationListener(
    ICustomerSupportNotificationListener& listener) {
  std::erase(notificationListeners, &listener);
}

void HelpshiftCustomerSupportService::AddSessionEndListener(ICustomerSupportSessionEndListener& listener) {
  TryAddSingle(sessionEndListeners, &listener);
}

void HelpshiftCustomerSupportService::RemoveSessionEndListener(ICustomerSupportSessionEndListener& listener) {
  std::erase(sessionEndListeners, &listener);
}

void HelpshiftCustomerSupportService::RequestUnreadMessageCount() {
  if (desk->IsInstalled()) desk->AskUnreadCount();
}

void HelpshiftCustomerSupportService::OnUnreadMessagesCountReceived(const std::string& count) {
  LogInfo("Helpshift Unread message count : " + count);
  const std::optional<std::int64_t> number = ParseWhole(count);
  if (!number) return LogWarning("The help desk sent no number of messages: " + count);
  unreadMessagesCount = static_cast<int>(*number);
  for (auto* listener : std::vector(notificationListeners))
    listener->OnCustomerSupportNotification(unreadMessagesCount);
}

void HelpshiftCustomerSupportService::OnSessionEnded() {
  LogInfo("Helpshift Support Session ended " + std::string(60, '*'));
  for (auto* listener : std::vector(sessionEndListeners)) listener->OnCustomerSupportSessionEnd();
}

void HelpshiftCustomerSupportService::OnNotice(SupportNotice notice, const std::string& text) const {
  switch (notice) {
    case SupportNotice::SessionBegan:
      return LogInfo("Helpshift Support Session Began " + std::string(60, '*'));
    case SupportNotice::AlertAnswered:
      return LogInfo("User action on alert :" + text);
    case SupportNotice::NotificationCount:
      return LogInfo("Notification async count : " + text);
    case SupportNotice::InAppNotificationCount:
      return LogInfo("In-app Notification count : " + text);
    case SupportNotice::ConversationStarted:
      return LogInfo("Helpshift conversation started.");
    case SupportNotice::UserReplied:
      return LogInfo("Helpshift user replied to conversation.");
    case SupportNotice::ConversationStatus:
      return LogInfo("Helpshift conversation active status : " + text);
    case SupportNotice::ConversationEnded:
      return LogInfo("Helpshift conversation ended.");
    case SupportNotice::SurveyCompleted:
      return LogInfo("Customer satisfaction information : " + text);
    case SupportNotice::AuthenticationFailed:
      return LogInfo(fmt::format("Authentication failed : {} , Reason : {}", userId, text));
  }
}

}  // namespace Vexo::Pimlo
