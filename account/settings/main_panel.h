#pragma once

#include <memory>

#include "account/settings/settings_panel_controller.h"
#include "app/support/customer_support_service.h"
#include "platform/device/forward.h"
#include "platform/motion/clip.h"
#include "ui/widgets/click_button.h"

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
  void Inject(Injector& i);
  void Init(MainPanelView& panel);

  Object& Panel() const override;
  void AddListeners(Lifetime& listeners) override;
  // The cards come one after the other, and go in the opposite order.
  Tween PlayCards(bool show) const;

  Event<> showLanguages;

 private:
  void SetTexts();
  void ShowPlayerId();
  void DescribePlayerToSupport();
  void InitSupportBadge();
  void InitSocialPanel();
  void CopyPlayerId();
  void OnCustomerSupportSessionEnd() override { customerSupportService->RequestUnreadMessageCount(); }

  Container* container = nullptr;
  Phone* phone = nullptr;
  AppInfo* appInfo = nullptr;
  IConfigService* configService = nullptr;
  ISoundService* soundService = nullptr;
  LocalizationService* localizationService = nullptr;
  IAuthenticationService* authenticationService = nullptr;
  ICustomerSupportService* customerSupportService = nullptr;

  Handle<MainPanelView> view;
  std::shared_ptr<SocialPanelController> socialPanelController;  // It is null while nobody is signed in.
  std::shared_ptr<SupportBadge> supportBadge;
  Lifetime lifetime;
};

class MainPanelView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Group> group;
  Handle<Object> soundPanel, buttonsPanel, infoPanel;
  Handle<SocialPanelView> socialPanel;
  Asset<Clip> showPanelAnimationClip;  // Each of the four cards plays it.

  Handle<ClickSlider> musicSlider, sfxSlider;
  Handle<ClickButton> languageButton, supportButton, dataPolicyButton, playerIdCopyButton;
  Handle<TweenSet> copiedTween;
  Handle<NotificationDisplay> supportNotificationDisplay;
  Handle<Text> playerIdLabel, versionLabel, configVersionLabel, copyrightText;
};

}  // namespace Vexo::Pimlo
