#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/device/phone.h"

namespace Vexo {

// Stands in for the window where only the device is of interest, and notes what it was asked for.
class QuietHost final : public Host {
 public:
  void OpenUrl(const std::string& url) override { openedUrls.push_back(url); }
  void WriteClipboard(const std::string&) override {}
  bool IsNetworkReachable() const override { return true; }
  void CaptureScreen(const std::filesystem::path&) override {}
  void ShowPage(const std::string& title, const std::string&, std::function<void()> closed) override {
    pageTitle = title;
    closePage = std::move(closed);
  }

  std::vector<std::string> openedUrls;
  std::string pageTitle;
  std::function<void()> closePage;
};

}  // namespace Vexo
