/*
 * Shows a purchase, an advertisement or an account choice on a sheet copied from a content
 * template, and turns its answer into a result. Each request awaits Ask, which slides the sheet
 * in, waits for one answer, slides it out and destroys it. The first answer wins, and an empty one
 * counts as a refusal. The advertisement ignores the answer and goes by its countdown.
 */
#include "ui/system/plain_system_sheets.h"

#include <cmath>

#include "app/text/localization_service.h"
#include "app/text/localized.h"
#include "platform/async/lifetime.h"
#include "platform/async/run.h"
#include "platform/canvas/controls.h"
#include "platform/content/content.h"
#include "platform/motion/moves.h"
#include "platform/scene/scenes.h"
#include "platform/scene/template.h"

namespace Vexo::Pimlo {

static constexpr float slideSeconds = 0.25f;

SystemSheet& PlainSystemSheets::Make(const std::string& address) {
  Object& sheet = Copy(*content->Get<Template>(address));
  LocalizeTexts(sheet, *localizationService);
  return *sheet.Get<SystemSheet>();
}

Task<bool> PlainSystemSheets::ConfirmPurchase(std::string productId, std::string priceText) {
  SystemSheet& sheet = Make("system/purchase");
  // A product id without a text of its own is shown as it is.
  const bool hasName = localizationService->HasText(productId);
  sheet.productName->SetText(hasName ? localizationService->GetText(productId) : productId);
  sheet.price->SetText(priceText);
  const std::string answer = co_await sheet.Ask();
  co_return !answer.empty();
}

Task<bool> PlainSystemSheets::ShowAdvertisement() {
  SystemSheet& sheet = Make("system/advertisement");
  // Ask destroys the sheet, so the countdown's task is taken before it. Closing early leaves the
  // task unfinished, which gives false.
  const Task<> countdown = sheet.Owner().Get<AdvertisementCountdown>()->WhenOver();
  co_await sheet.Ask();
  co_return countdown.IsOver();
}

Task<std::optional<std::string>> PlainSystemSheets::ChooseAccount() {
  const std::string account = co_await Make("system/accounts").Ask();
  if (account.empty()) co_return std::nullopt;
  co_return account;
}

void SystemSheet::Choice::Fields(FieldVisitor& f) { f.Each(NAMED(button, answer)); }

void SystemSheet::Fields(FieldVisitor& f) {
  f.Each(NAMED(background, panel, hiddenAt, choices, productName, price));
}

Task<std::string> SystemSheet::Ask() {
  // Locals end in reverse order, so `shown` ends before the sheet is destroyed.
  const OnLeave remove([sheet = Handle<Object>(&Owner())] { Destroy(*sheet); });
  Lifetime shown;
  // The back key already works during the slide in. Its answer is kept, and the sheet leaves once
  // it has arrived.
  backButtonService->Register(shown, *this, BackButtonLayer::systemSheet);

  const Vec2 shownAt = panel->AnchoredPosition();
  panel->SetAnchoredPosition(hiddenAt);
  background->SetAlpha(0);
  co_await Sequence().Append(SlideTo(panel, shownAt, slideSeconds)).Join(FadeTo(background, 1, slideSeconds));

  // The buttons answer only now, so that the second tap of a double tap neither buys nor cancels.
  for (const Choice& choice : choices)
    choice.button->clicked.Add(shown, [this, &choice] { answer.TrySet(choice.answer); });
  const std::string given = co_await answer;

  co_await Sequence()
      .Append(SlideTo(panel, hiddenAt, slideSeconds).Ease(Ease::InQuad))
      .Join(FadeTo(background, 0, slideSeconds));
  co_return given;
}

bool SystemSheet::OnBackButtonPressed() {
  answer.TrySet("");
  return true;
}

void AdvertisementCountdown::Fields(FieldVisitor& f) {
  f.Each(NAMED(seconds, number, bar, whileCounting, whenOver));
}

void AdvertisementCountdown::Update() {
  // The cap makes the last step show 0 and a full bar. With 5 seconds and 1.2 elapsed, the number
  // is ceil(3.8) = 4 and the bar stands at 0.24.
  elapsed = std::min(elapsed + Run::Current().Delta(), seconds);
  number->SetText(std::to_string(static_cast<int>(std::ceil(seconds - elapsed))));
  bar->SetFilled(elapsed / seconds);
  if (elapsed < seconds || !over.TrySet()) return;
  whileCounting->SetActive(false);
  whenOver->SetActive(true);
}

}  // namespace Vexo::Pimlo
