#pragma once

#include <string>
#include <vector>

#include "app/life/back_button_service.h"
#include "platform/async/completion.h"
#include "platform/services/system_sheets.h"

namespace Vexo::Platform {
class Button;
class Content;
class Group;
class Image;
class Text;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

class LocalizationService;
class SystemSheet;

// Shows the sheets of the embedded store, advertising network and logins, from content/scenes/system/. They
// stand in for the phone's own sheets, so they are not popups: they lie above the whole game and make no
// sound.
class PlainSystemSheets final : public Platform::SystemSheets {
 public:
  void Inject(Platform::Injector& i) { i(content, localizationService); }

  Platform::Task<bool> ConfirmPurchase(std::string productId, std::string priceText) override;
  Platform::Task<bool> ShowAdvertisement() override;
  Platform::Task<std::optional<std::string>> ChooseAccount() override;

 private:
  SystemSheet& Make(const std::string& address);

  Platform::Content* content = nullptr;
  LocalizationService* localizationService = nullptr;
};

// A sheet that slides up from below, and goes again when one of its buttons or the back key is pressed.
class SystemSheet final : public Platform::Component, public IBackButtonHandler {
 public:
  struct Choice {
    Platform::Handle<Platform::Button> button;
    std::string answer;  // empty for a button that only closes the sheet
    void Fields(Platform::FieldVisitor& f);
  };

  void Fields(Platform::FieldVisitor& f) override;
  void Inject(Platform::Injector& i) override { i(backButtonService); }

  // Ends with the answer when the sheet has left the screen. The sheet is then destroyed.
  Platform::Task<std::string> Ask();
  bool OnBackButtonPressed() override;

  // Only the sheet of a purchase has these.
  Platform::Handle<Platform::Text> productName, price;

 private:
  IBackButtonService* backButtonService = nullptr;
  Platform::Handle<Platform::Group> background;
  Platform::Handle<Platform::Object> panel;
  Platform::Vec2 hiddenAt;  // the panel's place below the screen
  std::vector<Choice> choices;
  Platform::Completion<std::string> answer;
};

// Counts down the seconds of an advertisement while its bar fills.
class AdvertisementCountdown final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  Platform::Task<> WhenOver() const { return over.Wait(); }

 private:
  void Update() override;

  float seconds = 0;
  Platform::Handle<Platform::Text> number;
  Platform::Handle<Platform::Image> bar;
  Platform::Handle<Platform::Object> whileCounting, whenOver;
  float elapsed = 0;
  Platform::Completion<> over;
};

}  // namespace Vexo::Pimlo
