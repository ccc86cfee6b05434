#pragma once

#include "map/flow/enter_map_flow_command.h"
#include "map/key_sights/zoom_in_ui_controller.h"
#include "map/popups/popup_crafting_scene_controller.h"
#include "map/strip/level_list_controller.h"
#include "shop/screen/login_bonus_tile.h"
#include "tutorial/stepping/tutorial.h"

// The tutorials that run on the map and in what opens from it.
namespace Vexo::Pimlo {

class CollectibleStateService;
class IConnectivityService;
class LoginBonusStateService;
class UnlockingService;

// Greets a new player, and points at the first level.
class StartGameTutorial final : public BaseTutorial<LevelListButtonInData> {
  bool CanActivateInternal(const LevelListButtonInData& inData) const override;
  Steps BeginInternal(const LevelListButtonInData& inData) override;
};

// Points at the way out of the introduction.
class NextDioramaButtonTutorial final : public BaseTutorial<NextDioramaTutorialInData> {
  bool CanActivateInternal(const NextDioramaTutorialInData& inData) const override;
  Steps BeginInternal(const NextDioramaTutorialInData& inData) override;
};

// These two explain the challenge of the introduction: before its first medal, and after it.
class KeysightTutorial1 final : public BaseTutorial<KeysightTutorialInData> {
  bool CanActivateInternal(const KeysightTutorialInData& inData) const override;
  Steps BeginInternal(const KeysightTutorialInData& inData) override;
};

class KeysightTutorial2 final : public BaseTutorial<KeysightTutorialInData> {
  bool CanActivateInternal(const KeysightTutorialInData& inData) const override;
  Steps BeginInternal(const KeysightTutorialInData& inData) override;
};

// Leads into the workshop.
class PreviewTinkerTableTutorial final : public BaseTutorial<EnterMapFlowTutorialInData> {
  void Inject(Injector& i) override;
  bool CanActivateInternal(const EnterMapFlowTutorialInData& inData) const override;
  Steps BeginInternal(const EnterMapFlowTutorialInData& inData) override;

  Container* container = nullptr;
  UnlockingService* unlockingService = nullptr;
};

// Asks the player to craft the first recipe in the workshop.
class TinkerTableTutorial final : public BaseTutorial<TinkerTableTutorialInData> {
  void Inject(Injector& i) override;
  bool CanActivateInternal(const TinkerTableTutorialInData& inData) const override;
  Steps BeginInternal(const TinkerTableTutorialInData& inData) override;

  CollectibleStateService* collectibleStateService = nullptr;
};

// Leads into the shop while the daily gift waits there.
class PreviewDailyLoginTutorial final : public BaseTutorial<EnterMapFlowTutorialInData> {
  void Inject(Injector& i) override;
  bool CanActivateInternal(const EnterMapFlowTutorialInData& inData) const override;
  Steps BeginInternal(const EnterMapFlowTutorialInData& inData) override;

  Container* container = nullptr;
  IConnectivityService* connectivityService = nullptr;
  LoginBonusStateService* loginBonusStateService = nullptr;
  UnlockingService* unlockingService = nullptr;
};

// Asks the player to take the daily gift in the shop, waits until it has been revealed, and says when the
// next one comes.
class DailyLoginTutorial final : public BaseTutorial<DailyLoginTutorialInData> {
  void Inject(Injector& i) override;
  bool CanActivateInternal(const DailyLoginTutorialInData& inData) const override;
  Steps BeginInternal(const DailyLoginTutorialInData& inData) override;
  void WaitForClaim(LoginBonusController& tile);
  Task<> GiveUpWithout(Handle<LoginBonusView> view);

  IConnectivityService* connectivityService = nullptr;
};

}  // namespace Vexo::Pimlo
