#pragma once

#include <memory>

#include "account/settings/settings_panel_controller.h"
#include "app/support/customer_support_service.h"
#include "platform/motion/clip.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Platform {
class Phone;
}

namespace Vexo::Pimlo {

class AppInfo;
class IAuthenticationService;
class IConfigService;
class LocalizationService;
class MainPanelView;
class NotificationDisplay;
class SocialPanelController;
class SocialPanelView;
class SupportBadge;

// MainPanelController runs the first page of the settings. It has four cards: the volumes, the buttons, the
// linked accounts, and the player's id with the game's version.
class MainPanelController final : public ISettingsPanelController, public ICustomerSupportSessionEndListener {
 public:
  void Inject(Platform::Injector& i);
  void Init(MainPanelView& panel);

  Platform::Object& Panel() const override;
  void AddListeners(Platform::Lifetime& listeners) override;
  // The cards come one after the other, and go in the opposite order.
  Platform::Tween PlayCards(bool show) const;

  Platform::Event<> showLanguages;

 private:
  void SetTexts();
  void ShowPlayerId();
  void DescribePlayerToSupport();
  void InitSupportBadge();
  void InitSocialPanel();
  void CopyPlayerId();
  void OnCustomerSupportSessionEnd() override { customerSupportService->RequestUnreadMessageCount(); }

  Platform::Container* container = nullptr;
  Platform::Phone* phone = nullptr;
  AppInfo* appInfo = nullptr;
  IConfigService* configService = nullptr;
  ISoundService* soundService = nullptr;
  LocalizationService* localizationService = nullptr;
  IAuthenticationService* authenticationService = nullptr;
  ICustomerSupportService* customerSupportService = nullptr;

  Platform::Handle<MainPanelView> view;
  std::shared_ptr<SocialPanelController> socialPanelController;  // It is null while nobody is signed in.
  std::shared_ptr<SupportBadge> supportBadge;
  Platform::Lifetime lifetime;
};

class MainPanelView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<Platform::Group> group;
  Platform::Handle<Platform::Object> soundPanel, buttonsPanel, infoPanel;
  Platform::Handle<SocialPanelView> socialPanel;
  Platform::Asset<Platform::Clip> showPanelAnimationClip;  // Each of the four cards plays it.

  Platform::Handle<ClickSlider> musicSlider, sfxSlider;
  Platform::Handle<ClickButton> languageButton, supportButton, dataPolicyButton, playerIdCopyButton;
  Platform::Handle<Platform::TweenSet> copiedTween;
  Platform::Handle<NotificationDisplay> supportNotificationDisplay;
  Platform::Handle<Platform::Text> playerIdLabel, versionLabel, configVersionLabel, copyrightText;
};

}  // namespace Vexo::Pimlo
