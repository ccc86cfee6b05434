#pragma once

#include "app/support/customer_support_service.h"
#include "platform/base/log.h"

namespace Vexo::Pimlo {

// A support service for builds that have no help desk. It only logs the calls that it receives.
class NoCustomerSupportService final : public ICustomerSupportService {
 public:
  void Init(bool isDebug) override { Log(isDebug ? "Init(iTrue)" : "Init(iFalse)"); }
  void Dispose() override { Log("Dispose"); }
  bool IsInitialized() const override { return true; }

  void SetUserId(std::string userId) override { Log("SetUserId(" + userId + ")"); }
  void SetLanguage(std::string locale) override { Log("SetLanguage(" + locale + ")"); }
  void SetMetaData(std::vector<std::pair<std::string_view, Json>> entries) override {
    std::string text = "SetMetaData:\n";
    for (const auto& [key, value] : entries)
      text += std::string(key) + ": " + (value.AsText() ? *value.AsText() : value.Text()) + "\n";
    Log(text);
  }
  void AddTag(std::string_view tag) override { Log("AddTag(" + std::string(tag) + ")"); }
  void AddBreadcrumb(std::string_view) override {}

  void ShowFAQs() override { Log("ShowFAQs"); }
  void ShowConversation() override { Log("ShowConversation"); }
  void PassReplay(std::shared_ptr<const Dedoduva::DedoduvaRecording>) override {}
  void ClearReplay() override {}

  void AddNotificationListener(ICustomerSupportNotificationListener&) override {
    Log("AddNotificationListener");
  }
  void RemoveNotificationListener(ICustomerSupportNotificationListener&) override {
    Log("RemoveNotificationListener");
  }
  void AddSessionEndListener(ICustomerSupportSessionEndListener&) override { Log("AddSessionEndListener"); }
  void RemoveSessionEndListener(ICustomerSupportSessionEndListener&) override {
    Log("RemoveSessionEndListener");
  }
  void RequestUnreadMessageCount() override { Log("RequestUnreadMessageCount"); }

 private:
  static void Log(const std::string& call) { LogInfo("CustomerSupportService " + call); }
};

}  // namespace Vexo::Pimlo
