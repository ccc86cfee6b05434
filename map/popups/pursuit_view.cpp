#include "map/popups/pursuit_view.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/error/crash_reporting.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "state/pursuits/daily_pursuit_state_service.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

void PursuitView::Fields(FieldVisitor& f) {
  f.Each(NAMED(claimButton, icon, background, text, progress, bgNormal, bgClaimable, assets, leaveClip));
}

void PursuitView::Init(const PursuitController& pursuit, const LocalizationService& localizationService) {
  const bool isShown = !pursuit.NeedsConfig() && !pursuit.state->isClaimed;
  Owner().SetActive(isShown);
  if (!isShown) return;

  const PursuitConfig& config = *pursuit.config;
  ShowClip(this, leaveClip, 0);
  icon->SetSprite(assets->GetSprite(config.type, config.subDefinition.value_or("")));
  icon->SetEnabled(bool(icon->GetSprite()));
  text->SetText(DescribePursuit(config, localizationService));
  progress->Init(config.goal, pursuit.state->progress, localizationService);
  progress->Owner().SetActive(!pursuit.CanClaim());
  claimButton->SetText(localizationService.GetText(LocaKeys::PopupDailyPursuits_ButtonClaim));
  claimButton->Owner().SetActive(pursuit.CanClaim());
  background->SetSprite(pursuit.CanClaim() ? bgClaimable : bgNormal);
}

Tween PursuitView::PlayLeave() { return TweenClip(this, leaveClip); }

std::string DescribePursuit(const PursuitConfig& pursuit, const LocalizationService& localizationService) {
  const std::string key = "Pursuit_" + NameOf(pursuit.type);
  const std::string counted = pursuit.subDefinition.value_or("");
  TextParameters parameters{{"amount", localizationService.GroupDigits(pursuit.goal)}};
  const auto name = [&](std::string_view placeholder, const std::string& what) {
    parameters.emplace_back(placeholder, localizationService.GetUnlocalizedText(key + "_" + what));
  };
  switch (pursuit.type) {
    case PursuitType::Pieces:
    case PursuitType::Blaster:
      name("target", counted);
      break;
    case PursuitType::Combination:
      name("blaster1", counted.substr(0, counted.find(',')));
      name("blaster2", counted.substr(counted.find(',') + 1));
      break;
    case PursuitType::Booster:
      name("boosterType", counted);
      break;
    case PursuitType::PowerUp:
      name("powerUpType", counted);
      break;
    default:
      break;
  }
  return localizationService.GetText(key, parameters);
}

void PursuitAssets::Entry::Fields(FieldVisitor& f) { f.Each(NAMED(sprites, genericSprite)); }

Asset<Sprite> PursuitAssets::GetSprite(PursuitType type, const std::string& subDefinition) const {
  const Entry* entry = entries.Find(type);
  if (entry && !subDefinition.empty() && !entry->sprites.IsEmpty()) {
    const Asset<Sprite>* sprite = entry->sprites.Find(subDefinition);
    if (!sprite) {
      CrashlyticsHelper::LogToCrashlytics("Sprite missing for " + NameOf(type) + " " + subDefinition);
      return {};
    }
    if (*sprite) return *sprite;
  }
  if (entry && entry->genericSprite) return entry->genericSprite;
  CrashlyticsHelper::LogToCrashlytics("Generic picture missing " + NameOf(type) + subDefinition);
  return {};
}

void SlicedProgressBar::Fields(FieldVisitor& f) { f.Each(NAMED(bar, text, minWidth)); }

void SlicedProgressBar::Init(int newGoal, int amount, const LocalizationService& localization) {
  goal = newGoal;
  localizationService = &localization;
  UpdateProcess(amount);
}

void SlicedProgressBar::UpdateProcess(int amount) {
  const float width = Owner().Size().x;
  const float filled = amount < goal ? width * static_cast<float>(amount) / static_cast<float>(goal) : width;
  Rectangle rectangle = bar->GetRectangle();
  rectangle.sizeDelta.x = std::max(filled, minWidth) - width;
  rectangle.anchoredPosition.x = rectangle.sizeDelta.x * rectangle.pivot.x;
  bar->SetRectangle(rectangle);
  bar->SetActive(amount > 0);
  text->SetText(fmt::format("{} / {}", localizationService->GroupDigits(amount),
                            localizationService->GroupDigits(goal)));
}

}  // namespace Vexo::Pimlo
