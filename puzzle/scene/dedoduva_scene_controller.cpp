/*
 * Runs single attempts at a level, and the loop that strings them together. Open builds the
 * attempt and Play starts its engine and registers for updates; OnUpdate then drives the engine
 * until its endDedoduva callback sets the completion that Play waits for. Open has to come before
 * Play, which uses the attempt unchecked. PlayLevelsCommandAsync repeats this pair, with the
 * transition screen covering the board while levels change.
 */
#include "puzzle/scene/dedoduva_scene_controller.h"

#include <fmt/format.h>

#include "app/life/game_context_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/sound/sound_keys.h"
#include "app/text/loca_keys.h"
#include "platform/base/random.h"
#include "platform/content/content.h"
#include "ui/popups/popup_message_scene_controller.h"
#include "ui/popups/popup_toast_scene_controller.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

using namespace Platform;
using Dedoduva::OutcomeType;

void DedoduvaSceneController::Inject(Injector& i) { i(content, lifeCycleService, soundService); }

void DedoduvaSceneController::Open(const std::string& levelId) {
  const auto level = content->Get<Dedoduva::LevelConfig>(levelId);
  if (!level) throw NotFound("There is no level " + levelId);
  // The lookup comes first, so an unknown id throws while the old attempt is still intact. The old
  // attempt must be gone before the adapter below is replaced, because its engine was given a
  // pointer to it.
  Dispose();
  soundServiceAdapter.emplace(*soundService);
  ended = Completion<OutcomeType>();
  attempt.emplace(
      *sceneRoot,
      Dedoduva::EngineSetup{.level = level.Pointer(),
                            .levelId = levelId,
                            .seed = CosmeticRandom().Next(INT32_MAX),
                            .turns = level->turns,
                            .soundService = &*soundServiceAdapter,
                            .callbacks = {.endDedoduva =
                                              [this](OutcomeType outcome) {
                                                // The attempt must not be reset here, since the call
                                                // comes from its own engine. It only stops getting
                                                // frames.
                                                Stop();
                                                ended.TrySet(outcome);
                                              },
                                          .skipPostPuzzlePhase =
                                              [this] { attempt->engine->SetSpeed(skipBlasterPhaseSpeed); }}});
}

Task<OutcomeType> DedoduvaSceneController::Play() {
  soundService->PlayMusic(MusicSoundKeys::ActionMusic);
  attempt->engine->BeginPlay();
  lifeCycleService->Register(*this);
  isRunning = true;
  return ended.Wait();
}

void DedoduvaSceneController::Dispose() {
  Stop();
  attempt.reset();
}

void DedoduvaSceneController::Stop() {
  // The flag lets both the end of an attempt and a later Dispose call this, with one Deregister
  // for each Register.
  if (std::exchange(isRunning, false)) lifeCycleService->Deregister(*this);
}

// Pads to at least four digits: 7 gives "l_0007", and 12345 gives "l_12345".
static std::string LevelId(int number) { return fmt::format("l_{:04}", number); }

Task<> PlayLevelsCommandAsync::ExecuteInternal() {
  auto* puzzle = co_await sceneControllerService->LoadAsync<DedoduvaSceneController>(
      LoadOption::UnloadOtherSceneControllers);
  if (!puzzle) co_return;  // another screen was opened in its place
  gameContextService->SwitchContext(GameContext::Dedoduva);
  // Levels have to be numbered without gaps, since the first missing id ends the loop.
  for (int number = 1; content->Exists(LevelId(number));) {
    puzzle->Open(LevelId(number));
    co_await transitionScreenController->Hide();
    const OutcomeType outcome = co_await puzzle->Play();
    if (Dedoduva::IntersectsWith(outcome, OutcomeType::Win))
      number++;
    else
      co_await TellLoss(outcome);
    // After a win the number is already that of the next level, so the last win prepares no hint.
    // The screen is still covered then, until the popup has been loaded.
    if (content->Exists(LevelId(number))) transitionScreenController->PrepareHintForIris({});
    co_await transitionScreenController->Show(TransitionScreenType::IrisFade);
  }
  auto* popup = co_await sceneControllerService->LoadAsync<PopupOutOfContentSceneController>();
  co_await transitionScreenController->Hide();
  if (popup) co_await popup->ShowMessage();
}

Task<> PlayLevelsCommandAsync::TellLoss(OutcomeType outcome) {
  constexpr float readingTime = 2;
  auto* toast = co_await sceneControllerService->LoadAsync<PopupToastSceneController>();
  if (!toast) co_return;
  // Outcomes are compared as flags, and a loss without OutOfTurns gets the title for lack of
  // space.
  const bool isOutOfTurns = Dedoduva::IntersectsWith(outcome, OutcomeType::OutOfTurns);
  co_await toast->ShowAndAwait(std::string(isOutOfTurns ? LocaKeys::PopupLoseDedoduva_OutOfTurns_Title
                                                        : LocaKeys::PopupLoseDedoduva_OutOfSpace_Title));
  co_await Seconds(readingTime);
}

}  // namespace Vexo::Pimlo
