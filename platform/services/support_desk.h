#pragma once

#include <string>

#include "platform/base/event.h"
#include "platform/device/phone.h"
#include "platform/record/json.h"
#include "platform/services/local.h"

namespace Vexo {

// What else the help desk may tell of. The comments say which text comes with a notice; the others have none.
enum class SupportNotice {
  SessionBegan,
  AlertAnswered,           // the player's answer to the question for a rating
  NotificationCount,       // a number
  InAppNotificationCount,  // a number
  ConversationStarted,
  UserReplied,
  ConversationStatus,  // whether a conversation is active
  ConversationEnded,
  SurveyCompleted,       // the player's answers, as JSON
  AuthenticationFailed,  // the reason
};

// The port to customer support, which offers frequently asked questions and conversations. Options, metadata
// and custom fields are JSON objects whose keys the service defines.
class SupportDesk {
 public:
  virtual ~SupportDesk() = default;

  // Call this once per process. The functions below do nothing until then.
  virtual void Install(std::string key, std::string domain, std::string appId, Json options) = 0;
  virtual bool IsInstalled() const = 0;
  virtual void LogIn(std::string user) = 0;
  virtual void SetLanguage(std::string locale) = 0;
  virtual void SetMetadata(Json metadata) = 0;
  virtual void LeaveBreadcrumb(std::string text) = 0;
  virtual void ShowQuestions(Json options) = 0;
  virtual void ShowConversation(Json options) = 0;
  // The answer comes through `unreadCount`.
  virtual void AskUnreadCount() = 0;

  Event<const std::string&> unreadCount;  // a number as text
  Event<> sessionEnded;
  Event<SupportNotice, const std::string&> noticed;
  void ForgetListeners() {
    noticed.Clear();
    unreadCount.Clear();
    sessionEnded.Clear();
  }
};

// The embedded implementation shows a plain page, and records a line with all the data that was sent along.
// The player cannot write there, so the only notice is the beginning of the session.
class LocalSupportDesk final : public SupportDesk {
 public:
  LocalSupportDesk(LocalServices& services, Host& host) : services(services), host(host) {}

  void Install(std::string key, std::string domain, std::string appId, Json options) override;
  bool IsInstalled() const override { return isInstalled; }
  void LogIn(std::string user) override;
  void SetLanguage(std::string locale) override;
  void SetMetadata(Json metadata) override;
  void LeaveBreadcrumb(std::string text) override;
  void ShowQuestions(Json options) override;
  void ShowConversation(Json options) override;
  void AskUnreadCount() override;

  // Tests use these to set the number of unread messages, and to see what was sent.
  void SetUnreadCount(int count) { unread = count; }
  const Json& LastSent() const { return lastSent; }

 private:
  void Open(const std::string& what, Json options);

  LocalServices& services;
  Host& host;
  bool isInstalled = false;
  std::string user, language;
  Json metadata;
  Json::List breadcrumbs;  // only the latest
  Json lastSent;
  int unread = 0;
};

}  // namespace Vexo
