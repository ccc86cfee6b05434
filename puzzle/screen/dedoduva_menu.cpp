#include "puzzle/screen/dedoduva_menu.h"

#include "app/config/app_info.h"
#include "app/sound/sound_keys.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/motion/moves.h"
#include "puzzle/screen/level_host.h"

namespace Vexo::Pimlo {

void DedoduvaMenuView::Fields(FieldVisitor& f) {
  f.Each(NAMED(options, dedoduvaMenuHeightOpen, dedoduvaMenuHeightClosed, background, menuButton,
               closeMenuButton, quitButton, sfxButton, musicButton, helpButton, exportButton,
               disabledSfxImage, disabledMusicImage));
}

// What was silent when the level began comes back at half its volume.
static float VolumeToRestore(float volume) { return volume < 0.01f ? 0.5f : volume; }

void DedoduvaMenuController::Init(DedoduvaMenuView& newView, ILevelHost& newHost) {
  view = &newView;
  host = &newHost;
  initialSoundVolume = VolumeToRestore(soundService->GetNormalizedSfxVolume());
  initialMusicVolume = VolumeToRestore(soundService->GetNormalizedMusicVolume());
  view->quitButton->SetText(localizationService->GetText(LocaKeys::General_Button_Quit));
  view->options->SetAnchoredPosition({view->options->AnchoredPosition().x, view->dedoduvaMenuHeightClosed});
  view->background->SetAlpha(0);
  ShowPanel(false);
  ShowButtons();
  ShowVolumes();
}

void DedoduvaMenuController::AddListeners(Lifetime& listeners) {
  view->menuButton->clicked.Add(listeners, [this] { OpenMenu(); });
  view->closeMenuButton->clicked.Add(listeners, [this] { CloseWithSound(); });
  view->quitButton->clicked.Add(listeners, [this] { OnQuitButtonClicked(); });
  view->sfxButton->clicked.Add(listeners, [this] { OnToggleSfxClicked(); });
  view->musicButton->clicked.Add(listeners, [this] { OnToggleMusicClicked(); });
  view->helpButton->clicked.Add(listeners, [this] { host->ShowHelp(); });
  view->exportButton->clicked.Add(listeners, [this] { host->ExportSessionRecordings(); });
}

void DedoduvaMenuController::OpenMenu() {
  view->exportButton->Owner().SetActive(appInfo->IsDebugMode());
  soundService->Play(UiSoundKeys::SfxOpenPopup);
  if (std::exchange(isOpen, true)) return;
  ShowPanel(true);
  ShowButtons();
  Slide(view->dedoduvaMenuHeightOpen, Ease::OutBack, 1);
}

void DedoduvaMenuController::CloseWithSound() {
  soundService->Play(UiSoundKeys::SfxClosePopup);
  CloseMenu();
}

bool DedoduvaMenuController::CloseMenu() {
  if (!std::exchange(isOpen, false)) return false;
  ShowButtons();
  Slide(view->dedoduvaMenuHeightClosed, Ease::InSine, 0).AppendCall([this] { ShowPanel(false); });
  return true;
}

Tween DedoduvaMenuController::Slide(float height, Ease ease, float shade) {
  constexpr float duration = 0.1f;
  movement.End();
  return Sequence()
      .Append(SlideYTo(view->options, height, duration).Ease(ease))
      .Join(FadeTo(view->background, shade, duration))
      .On(movement);
}

void DedoduvaMenuController::ShowPanel(bool on) {
  view->options->SetActive(on);
  view->background->Owner().SetActive(on);
}

void DedoduvaMenuController::ShowButtons() {
  view->menuButton->Owner().SetActive(!isOpen);
  view->closeMenuButton->Owner().SetActive(isOpen);
}

void DedoduvaMenuController::ShowVolumes() {
  view->disabledSfxImage->SetEnabled(soundService->GetNormalizedSfxVolume() <= 0);
  view->disabledMusicImage->SetEnabled(soundService->GetNormalizedMusicVolume() <= 0);
}

void DedoduvaMenuController::OnQuitButtonClicked() {
  if (!host->CanPause()) return;
  CloseWithSound();
  host->ShowQuitPopup();
}

void DedoduvaMenuController::OnToggleSfxClicked() {
  soundService->SetNormalizedSfxVolume(soundService->GetNormalizedSfxVolume() > 0 ? 0 : initialSoundVolume);
  ShowVolumes();
}

void DedoduvaMenuController::OnToggleMusicClicked() {
  soundService->SetNormalizedMusicVolume(soundService->GetNormalizedMusicVolume() > 0 ? 0
                                                                                      : initialMusicVolume);
  ShowVolumes();
}

}  // namespace Vexo::Pimlo
