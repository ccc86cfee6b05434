#include "start/error_screens.h"

#include <fmt/format.h>

#include "account/reset_game_state_command.h"
#include "account/support_meta_data.h"
#include "app/config/app_info.h"
#include "app/life/back_button_service.h"
#include "app/life/global_error_handler.h"
#include "app/life/reload_application_command.h"
#include "app/support/customer_support_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/base/text.h"
#include "platform/content/content.h"
#include "platform/device/phone.h"
#include "platform/scene/scenes.h"
#include "ui/popups/popup_message_scene_controller.h"

namespace Vexo::Pimlo {

void PopupErrorDebugSceneRoot::Fields(FieldVisitor& f) {
  f.Each(NAMED(continueButton, restartButton, deleteGameStateButton, exportButton, condition, stackTrace,
               versionLabel));
}

// The player writes to this address when even the help desk can't be opened.
struct SupportAddress {
  static constexpr std::string_view resourceName = "SupportAddress";
  std::string email;
  void Fields(FieldVisitor& f) { f("Email", email); }
};

static void OpenMailDraft(Container& container) {
  SupportAddress address;
  if (const auto text = container.Get<Content>()->BuiltInText(SupportAddress::resourceName))
    FillFromJson(address, *text, SupportAddress::resourceName);
  const auto escape = [](std::string_view text) { return ReplaceAll(EscapeUrl(text), "+", "%20"); };
  container.Get<Phone>()->OpenUrl(fmt::format("mailto:{}?subject={}&body={}", address.email,
                                              escape("Support"), escape(GetLastError().message)));
}

static void ContactSupport(Container& container, bool hasServices) {
  std::shared_ptr<ICustomerSupportService> own;
  auto* support = hasServices ? container.Get<ICustomerSupportService>() : nullptr;
  if (!support) {
    own = container.Create<HelpshiftCustomerSupportService>();
    support = own.get();
  }
  try {
    if (!support->IsInitialized()) support->Init(container.Create<AppInfo>()->IsDebugMode());
    DescribeLastErrorToSupport(*support);
    support->ShowConversation();
  } catch (const std::exception& error) {
    LogWarning(fmt::format("Helpshift could not be initialized: {}", error.what()));
    OpenMailDraft(container);
  }
  if (own) own->Dispose();
}

static void SetupReleaseScreen(Scene& scene, bool hasServices) {
  Container& container = Run::Current().Get<Container>();
  const auto* root = scene.Roots().front()->Get<PopupMessageSceneRoot>();
  if (root->closeButton) root->closeButton->Owner().SetActive(false);
  auto* sound = hasServices ? container.Get<ISoundService>() : nullptr;
  if (sound) SetSoundServiceOnThisAndInChildren(root->Owner(), *sound);

  auto* texts = hasServices ? container.Get<LocalizationService>() : nullptr;
  const auto text = [&](std::string_view key, const char* english) {
    return texts && texts->IsInitialized() ? texts->GetText(key) : english;
  };
  root->titleLabel->SetText(text(LocaKeys::PopupMessage_Title_Error, "Error"));
  root->errorMessage->SetText(text(LocaKeys::PopupMessage_Body_GenericError, "Oops! Something went wrong."));
  root->appInfo->SetText(container.Create<AppInfo>()->GetInfoString());

  const auto setup = [&](std::size_t index, bool isShown, std::string label, std::function<void()> action) {
    ClickButton& button = *root->buttons.at(index);
    button.acceptMissingSoundService = true;
    button.Owner().SetActive(isShown);
    button.SetText(std::move(label));
    button.clicked.Add(std::move(action));
  };
  const auto removeListeners = [buttons = root->buttons]() {
    for (const Handle<ClickButton>& button : buttons) button->clicked.Clear();
  };
  setup(0, hasServices, text(LocaKeys::General_Button_Restart, "Restart"), [&container, removeListeners] {
    removeListeners();
    container.Create<ReloadApplicationCommand>()->Execute();
  });
  setup(1, !hasServices, text(LocaKeys::General_Button_Quit, "Quit"), [&container, removeListeners] {
    removeListeners();
    container.Get<Phone>()->Quit();
  });
  setup(2, true, text(LocaKeys::PopupMessage_Button_Contact, "Contact Support"),
        [&container, hasServices] { ContactSupport(container, hasServices); });
}

// Lets the game go on where it was, until the next error.
class ResetGlobalErrorHandlerCommand final : public Command {
 public:
  void Inject(Injector& i) override { i(backButtonService, globalErrorHandler); }

 private:
  void ExecuteInternal() override {
    backButtonService->Init();
    globalErrorHandler->Init();
  }

  IBackButtonService* backButtonService = nullptr;
  GlobalErrorHandler* globalErrorHandler = nullptr;
};

static void SetupDebugScreen(Handle<Scene> scene, const LogLine& error, bool hasServices) {
  Container& container = Run::Current().Get<Container>();
  const std::shared_ptr<AppInfo> appInfo = container.Create<AppInfo>();
  const bool isRelease = appInfo->Instance().buildEnvironment == BuildEnvironment::Release;
  const auto* root = scene->Roots().front()->Get<PopupErrorDebugSceneRoot>();
  root->condition->SetText(NameOf(error.kind) + ": " + error.condition);
  root->stackTrace->SetText(error.stack);
  root->versionLabel->SetText(appInfo->GetInfoString());

  const auto setup = [](const Handle<ClickButton>& button, bool isShown, std::function<void()> action) {
    button->acceptMissingSoundService = true;
    button->Owner().SetActive(isShown);
    button->clicked.Add(std::move(action));
  };
  const auto close = [scene, root = Handle<const PopupErrorDebugSceneRoot>(root)] {
    for (const auto& button :
         {root->continueButton, root->restartButton, root->deleteGameStateButton, root->exportButton})
      button->clicked.Clear();
    Run::Current().Get<Scenes>().Unload(scene).Detach();
  };
  setup(root->continueButton, hasServices && !isRelease, [&container, close] {
    close();
    container.Create<ResetGlobalErrorHandlerCommand>()->Execute();
  });
  setup(root->restartButton, hasServices, [&container, close] {
    close();
    container.Create<ReloadApplicationCommand>()->Execute();
  });
  setup(root->deleteGameStateButton, hasServices && !isRelease, [&container, close] {
    close();
    container.Create<ResetGameStateCommandAsync>()->Execute().Detach();
  });
  setup(root->exportButton, !isRelease,
        [appInfo, text = error.condition + "\n" + error.stack] { appInfo->NativeShare(text); });
}

static Task<> LoadErrorScreen(LogLine error, bool hasServices) {
  const bool isDebug = Run::Current().Get<Container>().Create<AppInfo>()->IsDebugMode();
  Scenes& scenes = Run::Current().Get<Scenes>();
  const Handle<Scene> scene =
      co_await scenes.Load(isDebug ? BuildScene::DebugError : BuildScene::ReleaseError);
  if (isDebug)
    SetupDebugScreen(scene, error, hasServices);
  else
    SetupReleaseScreen(*scene, hasServices);
}

void ShowErrorScreen(const LogLine& error, bool hasServices) { LoadErrorScreen(error, hasServices).Detach(); }

}  // namespace Vexo::Pimlo
