#pragma once

#include <string>
#include <vector>

#include "app/life/back_button_service.h"
#include "platform/async/completion.h"
#include "platform/canvas/forward.h"
#include "platform/content/forward.h"
#include "platform/services/system_sheets.h"

namespace Vexo::Pimlo {

class LocalizationService;
class SystemSheet;

// Shows the sheets of the embedded store, advertising network and logins, from content/scenes/system/. They
// stand in for the phone's own sheets, so they are not popups: they lie above the whole game and make no
// sound.
class PlainSystemSheets final : public SystemSheets {
 public:
  void Inject(Injector& i) { i(content, localizationService); }

  Task<bool> ConfirmPurchase(std::string productId, std::string priceText) override;
  Task<bool> ShowAdvertisement() override;
  Task<std::optional<std::string>> ChooseAccount() override;

 private:
  SystemSheet& Make(const std::string& address);

  Content* content = nullptr;
  LocalizationService* localizationService = nullptr;
};

// A sheet that slides up from below, and goes again when one of its buttons or the back key is pressed.
class SystemSheet final : public Component, public IBackButtonHandler {
 public:
  struct Choice {
    Handle<Button> button;
    std::string answer;  // empty for a button that only closes the sheet
    void Fields(FieldVisitor& f);
  };

  void Fields(FieldVisitor& f) override;
  void Inject(Injector& i) override { i(backButtonService); }

  // Ends with the answer when the sheet has left the screen. The sheet is then destroyed.
  Task<std::string> Ask();
  bool OnBackButtonPressed() override;

  // Only the sheet of a purchase has these.
  Handle<Text> productName, price;

 private:
  IBackButtonService* backButtonService = nullptr;
  Handle<Group> background;
  Handle<Object> panel;
  Vec2 hiddenAt;  // the panel's place below the screen
  std::vector<Choice> choices;
  Completion<std::string> answer;
};

// Counts down the seconds of an advertisement while its bar fills.
class AdvertisementCountdown final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  Task<> WhenOver() const { return over.Wait(); }

 private:
  void Update() override;

  float seconds = 0;
  Handle<Text> number;
  Handle<Image> bar;
  Handle<Object> whileCounting, whenOver;
  float elapsed = 0;
  Completion<> over;
};

}  // namespace Vexo::Pimlo
