/*
 * Drives the customer support service against a headless help desk, and reads back what reached
 * the desk or the log. The user id may be set before Init, whereas a conversation can be shown
 * only after it. Notices raised by the desk come back as log lines until Dispose ends the
 * connection. The variant without a desk is checked through a log book alone.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/support/customer_support_service.h"
#include "app/support/no_customer_support_service.h"
#include "engine/frame/input/recording.h"
#include "platform/headless/headless.h"

namespace Vexo::Pimlo {

using testing::Contains;
using testing::EndsWith;
using testing::StartsWith;

// The count starts at 0, so a 3 shows that a listener hears the present count on being added,
// without waiting for a change.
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
  // The parts are sought one by one, so the order of the fields doesn't matter. The closed list
  // with "shop" shows that the breadcrumb from before Init and the empty one are both absent.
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
  EXPECT_THAT(app.log.Lines(LogKind::Log), Contains(StartsWith("Helpshift Support Session Began")));

  using enum SupportNotice;
  const auto& noticed = app.services.supportDesk.noticed;
  // Returns the new line only if the notice added exactly one; silence and a double entry both
  // give an empty string.
  const auto logged = [&](SupportNotice notice, const std::string& text) {
    const std::size_t before = app.log.Lines(LogKind::Log).size();
    noticed.Raise(notice, text);
    const std::vector<std::string> lines = app.log.Lines(LogKind::Log);
    return lines.size() == before + 1 ? lines.back() : "";
  };
  for (const SupportNotice notice : {ConversationStarted, UserReplied, ConversationEnded})
    EXPECT_NE(logged(notice, ""), "");
  for (const SupportNotice notice :
       {AlertAnswered, NotificationCount, InAppNotificationCount, ConversationStatus, SurveyCompleted})
    EXPECT_THAT(logged(notice, "the answer"), EndsWith("the answer"));
  EXPECT_EQ(logged(AuthenticationFailed, "InvalidToken"),
            "Authentication failed : u1 , Reason : InvalidToken");
  support->Dispose();
  // An empty result here means that the number of lines has not changed, so the notice no longer
  // reaches the log.
  EXPECT_EQ(logged(UserReplied, ""), "");
}

TEST(CustomerSupport, WithoutADeskItOnlyLogs) {
  const LogBook log;
  NoCustomerSupportService().SetMetaData({{"user", "u1"}, {"coins", 40}});
  EXPECT_EQ(log.Lines().at(0).condition, "CustomerSupportService SetMetaData:\nuser: u1\ncoins: 40\n");
}

}  // namespace Vexo::Pimlo
