#include "account/settings/main_panel.h"

#include "account/settings/social_panel.h"
#include "account/support_badge.h"
#include "account/support_meta_data.h"
#include "app/account/authentication_service.h"
#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "app/core/time_service.h"
#include "app/life/global_error_handler.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/device/phone.h"
#include "ui/helpers/elements.h"
#include "ui/motion/animations.h"
#include "ui/widgets/notification_display.h"

namespace Vexo::Pimlo {

void MainPanelController::Inject(Injector& i) {
  i(container, phone, appInfo, configService, soundService, localizationService, authenticationService,
    customerSupportService);
}

void MainPanelController::Init(MainPanelView& panel) {
  view = &panel;
  SetTexts();
  view->musicSlider->SetValue(soundService->GetNormalizedMusicVolume());
  view->sfxSlider->SetValue(soundService->GetNormalizedSfxVolume());
  DescribePlayerToSupport();
  InitSupportBadge();
  InitSocialPanel();
}

Object& MainPanelController::Panel() const { return view->Owner(); }

void MainPanelController::SetTexts() {
  view->languageButton->SetText(
      fmt::format("<sprite name=\"Loca\" color={}> {}", GetHexColor(*view->languageButton->Text()),
                  localizationService->GetText(LocaKeys::PopupSettings_LanguageButton)));
  ShowPlayerId();
  const AppInfoObject& build = appInfo->Instance();
  view->versionLabel->SetText(fmt::format("{}.{}", build.version, build.buildNumber));
  view->configVersionLabel->SetText(std::to_string(configService->ConfigVersion()));
  const int year = container->Get<TimeService>()->LocalNow().Calendar().year;
  view->copyrightText->SetText(fmt::format("© {} The Travelling Paper Theatre", year));
}

void MainPanelController::ShowPlayerId() {
  view->playerIdLabel->SetText(localizationService->GetText(LocaKeys::PopupSettings_PlayerIdLabel) + " " +
                               authenticationService->GetUserId());
}

void MainPanelController::DescribePlayerToSupport() {
  customerSupportService->SetMetaData(
      {{CustomerSupportConstants::ConfigVersion, configService->ConfigVersion()}});
  DescribeProgressToSupport(*container);
  if (!GetLastError().message.empty()) DescribeLastErrorToSupport(*customerSupportService);
}

void MainPanelController::InitSupportBadge() {
  supportBadge = container->Create<SupportBadge>();
  supportBadge->Init(*view->supportNotificationDisplay);
  customerSupportService->AddSessionEndListener(*this);
  lifetime.OnEnd([this] { customerSupportService->RemoveSessionEndListener(*this); });
}

void MainPanelController::InitSocialPanel() {
  const bool isSignedIn = !authenticationService->GetUserId().empty();
  view->socialPanel->Owner().SetActive(isSignedIn);
  if (!isSignedIn) return;
  socialPanelController = container->Create<SocialPanelController>();
  socialPanelController->Init(*view->socialPanel);
  socialPanelController->userIdChanged.Add([this] { ShowPlayerId(); });
}

void MainPanelController::AddListeners(Lifetime& listeners) {
  view->musicSlider->valueChanged.Add(
      listeners, [this](float volume) { soundService->SetNormalizedMusicVolume(volume); });
  view->sfxSlider->valueChanged.Add(listeners,
                                    [this](float volume) { soundService->SetNormalizedSfxVolume(volume); });
  view->languageButton->clicked.Add(listeners, [this] { showLanguages.Raise(); });
  view->supportButton->clicked.Add(listeners, [this] { customerSupportService->ShowFAQs(); });
  view->dataPolicyButton->clicked.Add(
      listeners, [this] { phone->OpenUrl(configService->GetConfig().globalConstants.dataPolicyUrl); });
  view->playerIdCopyButton->clicked.Add(listeners, [this] { CopyPlayerId(); });
  if (socialPanelController) socialPanelController->AddListeners(listeners);

  // Sliders and toggles move by themselves, so touches pass through them while nobody listens.
  view->group->SetBlocksTouches(true);
  listeners.OnEnd([group = view->group] {
    if (group) group->SetBlocksTouches(false);
  });
}

void MainPanelController::CopyPlayerId() {
  phone->WriteClipboard(authenticationService->GetUserId());
  view->copiedTween->Restart();
}

Tween MainPanelController::PlayCards(bool show) const {
  constexpr float secondsApart = 0.075f;
  const Asset<Clip>& clip = view->showPanelAnimationClip;
  std::array cards{view->soundPanel.Get(), view->buttonsPanel.Get(), &view->socialPanel->Owner(),
                   view->infoPanel.Get()};
  if (!show) std::ranges::reverse(cards);
  const Tween sequence = Sequence();
  for (float start = 0; Object * card : cards) {
    sequence.Insert(start, DoPlayAnimation(card, clip, show ? clip->length : clip->length / 2, !show));
    start += secondsApart;
  }
  return sequence;
}

void MainPanelView::Fields(FieldVisitor& f) {
  f.Each(NAMED(group, soundPanel, buttonsPanel, socialPanel, infoPanel, showPanelAnimationClip, musicSlider,
               sfxSlider, languageButton, supportButton, dataPolicyButton, playerIdCopyButton, copiedTween,
               supportNotificationDisplay, playerIdLabel, versionLabel, configVersionLabel, copyrightText));
}

}  // namespace Vexo::Pimlo
