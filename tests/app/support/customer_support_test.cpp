#include <gtest/gtest.h>

#include "app/support/customer_support_service.h"
#include "app/support/no_customer_support_service.h"
#include "engine/frame/input/recording.h"
#include "platform/headless/headless.h"

namespace Vexo::Pimlo {

struct Badge : ICustomerSupportNotificationListener {
  void OnCustomerSupportNotification(int newCount) override { count = newCount; }
  int count = 0;
};

TEST(CustomerSupport, SendsWhatWasSetBeforeAndSince) {
  Headless app;
  Container& container = Run::Current().Get<Container>();
  const auto support = container.Create<HelpshiftCustomerSupportService>();
  support->SetUserId("u1");
  support->SetLanguage("de");
  support->AddBreadcrumb("lost");
  support->ShowConversation();  // too early: only a warning
  EXPECT_TRUE(app.services.supportDesk.LastSent().IsNull());

  app.services.supportDesk.SetUnreadCount(3);
  support->Init(true);
  support->AddTag(CustomerSupportConstants::Tags::Crashed);
  support->SetMetaData({{CustomerSupportConstants::Coins, 40}});
  support->AddBreadcrumb("");
  support->AddBreadcrumb("shop");
  support->PassReplay(std::make_shared<Dedoduva::DedoduvaRecording>());
  app.Step();
  Badge badge;
  support->AddNotificationListener(badge);
  EXPECT_EQ(badge.count, 3);

  support->ShowConversation();
  const std::string sent = app.services.supportDesk.LastSent().Text();
  for (const char* part :
       {"u1", "[\"shop\"]", "\"coins\":40", "[\"debug\",\"crashed\"]", "\"replay\":[\"ml\""})
    EXPECT_NE(sent.find(part), std::string::npos) << part << " in " << sent;
}

TEST(CustomerSupport, LogsWhatTheHelpDeskTells) {
  Headless app;
  const auto support = Run::Current().Get<Container>().Create<HelpshiftCustomerSupportService>();
  support->SetUserId("u1");
  support->Init(false);
  support->ShowFAQs();
  app.Step();
  using enum SupportNotice;
  const auto& noticed = app.services.supportDesk.noticed;
  for (const SupportNotice notice : {ConversationStarted, UserReplied, ConversationEnded})
    noticed.Raise(notice, "");
  noticed.Raise(AlertAnswered, "Later");
  noticed.Raise(NotificationCount, "2");
  noticed.Raise(InAppNotificationCount, "3");
  noticed.Raise(ConversationStatus, "True");
  noticed.Raise(SurveyCompleted, R"({"rating":5})");
  noticed.Raise(AuthenticationFailed, "InvalidToken");
  support->Dispose();
  noticed.Raise(AuthenticationFailed, "after the end");

  const std::vector<std::string> lines = app.log.Lines(LogKind::Log);
  const auto began = std::ranges::find(lines, "Helpshift Support Session Began " + std::string(60, '*'));
  EXPECT_EQ(
      std::vector(began == lines.end() ? began : began + 1, lines.end()),
      (std::vector<std::string>{"Helpshift conversation started.", "Helpshift user replied to conversation.",
                                "Helpshift conversation ended.", "User action on alert :Later",
                                "Notification async count : 2", "In-app Notification count : 3",
                                "Helpshift conversation active status : True",
                                R"(Customer satisfaction information : {"rating":5})",
                                "Authentication failed : u1 , Reason : InvalidToken"}));
}

TEST(CustomerSupport, WithoutADeskItOnlyLogs) {
  const LogBook log;
  NoCustomerSupportService().SetMetaData({{"user", "u1"}, {"coins", 40}});
  EXPECT_EQ(log.Lines().at(0).condition, "CustomerSupportService SetMetaData:\nuser: u1\ncoins: 40\n");
}

}  // namespace Vexo::Pimlo
