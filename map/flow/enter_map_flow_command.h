#pragma once

#include "app/core/command.h"
#include "platform/scene/handle.h"
#include "state/seams/tutorial_service.h"

namespace Vexo::Pimlo {

class ClickButton;
class HudSceneController;
class IAdminCommandsService;
class ICustomerSupportService;
class IGameStateService;
class MapFlowTimer;
class MapSceneController;
class MapStateService;
class MapUiSceneController;

// EnterMapFlowCommandAsync runs the steps of an arrival, once the map is visible. First the interface shows
// what the last level has brought. Then come the synchronisation, admin commands, paid purchases, the update
// note, an offer and the tutorials. The result is true when the application must restart.
class EnterMapFlowCommandAsync final : public ResultCommandAsync<bool> {
 public:
  void Inject(Injector& i) override;
  EnterMapFlowCommandAsync& Init(bool newSkipSync, bool newSkipPopups) {
    skipSync = newSkipSync;
    skipPopups = newSkipPopups;
    return *this;
  }

 private:
  Task<bool> ExecuteInternal() override;
  Task<> ProcessSession();
  Task<> DeliverPurchasesOrStartPush();
  void TryStartPushNotifications();
  Task<> Synchronize();
  Task<> ShowUpdateNoteAndOffer();

  Container* container = nullptr;
  MapSceneController* map = nullptr;
  MapUiSceneController* mapUi = nullptr;
  HudSceneController* hud = nullptr;
  MapFlowTimer* mapFlowTimer = nullptr;
  MapStateService* mapStateService = nullptr;
  IGameStateService* gameStateService = nullptr;
  IAdminCommandsService* adminCommandsService = nullptr;
  ICustomerSupportService* customerSupportService = nullptr;
  ITutorialService* tutorialService = nullptr;

  bool skipSync = false, skipPopups = false;
  bool needsRestart = false;
  bool hasSession = false;  // The player comes from a level.
};

// The tutorials get this when an arrival is over and the map's interface is shown.
struct EnterMapFlowTutorialInData final : BaseTutorialInData {
  int globalLevelNumber = 0;
  Handle<ClickButton> craftingButton, shopButton;
};

}  // namespace Vexo::Pimlo
