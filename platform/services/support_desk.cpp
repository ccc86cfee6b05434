#include "platform/services/support_desk.h"

namespace Vexo::Platform {

void LocalSupportDesk::Install(std::string, std::string, std::string, Json options) {
  services.Note("SupportDesk.Install " + options.Text());
  isInstalled = true;
}

void LocalSupportDesk::LogIn(std::string newUser) {
  services.Note("SupportDesk.LogIn " + newUser);
  if (isInstalled) user = std::move(newUser);
}

void LocalSupportDesk::SetLanguage(std::string locale) {
  services.Note("SupportDesk.SetLanguage " + locale);
  if (isInstalled) language = std::move(locale);
}

void LocalSupportDesk::SetMetadata(Json newMetadata) {
  services.Note("SupportDesk.SetMetadata " + newMetadata.Text());
  if (isInstalled) metadata = std::move(newMetadata);
}

void LocalSupportDesk::LeaveBreadcrumb(std::string text) {
  constexpr std::size_t most = 100;
  if (!isInstalled) return;
  if (breadcrumbs.size() == most) breadcrumbs.erase(breadcrumbs.begin());
  breadcrumbs.emplace_back(std::move(text));
}

void LocalSupportDesk::ShowQuestions(Json options) { Open("Questions", std::move(options)); }

void LocalSupportDesk::ShowConversation(Json options) { Open("Conversation", std::move(options)); }

void LocalSupportDesk::AskUnreadCount() {
  services.Note("SupportDesk.AskUnreadCount");
  if (isInstalled) services.After(0, [this] { unreadCount.Raise(std::to_string(unread)); });
}

void LocalSupportDesk::Open(const std::string& what, Json options) {
  services.Note("SupportDesk.Show" + what + " " + options.Text());
  if (!isInstalled) return;
  lastSent = Json::Object{{"Page", what},
                          {"User", user},
                          {"Language", language},
                          {"Metadata", metadata},
                          {"Breadcrumbs", breadcrumbs},
                          {"Options", std::move(options)}};
  AppendLine(services.DeviceFile("support_desk.jsonl"), lastSent.Text());
  host.ShowPage("Help behind the curtain",
                "This copy of the game has no help desk of its own, so nobody will read what you write here. "
                "What it would have sent is kept on this device, in " +
                    services.DeviceFile("support_desk.jsonl").string() + ".",
                [this] { services.After(0, [this] { sessionEnded.Raise(); }); });
}

}  // namespace Vexo::Platform
