#include "puzzle/flow/attempt_recorder.h"

#include <thread>

#include "app/config/app_info.h"
#include "app/core/time_service.h"
#include "app/error/crash_reporting.h"
#include "app/life/global_error_handler.h"
#include "app/support/customer_support_service.h"
#include "platform/async/run.h"
#include "platform/device/files.h"
#include "platform/record/record.h"
#include "state/cloud/player_record.h"
#include "state/levels/dedoduva_session.h"

namespace Vexo::Pimlo {

void AttemptRecorder::Init(const DedoduvaSession& session, int startingTurns) {
  recording->levelId = session.levelId;
  recording->clientCommitHash = appInfo->Instance().commitHash;
  recording->seed = session.seed;
  recording->turns = startingTurns;
  recording->level = std::make_shared<Dedoduva::LevelConfig>(*session.levelConfig);
  recording->activeBoosters = session.activeBoosters;
  ListenForErrors();
}

// An error may be logged on any thread, while the engine appends to the recording on the main one.
void AttemptRecorder::ListenForErrors() {
  const auto receive = [recorder = weak_from_this()](const std::string& message) {
    if (const auto self = recorder.lock()) self->OnErrorReceived(message);
  };
  const int listener = globalErrorHandler->AddErrorReceived(
      [receive, mainThread = std::this_thread::get_id(), poster = Poster()](const std::string& message) {
        if (std::this_thread::get_id() == mainThread)
          receive(message);
        else
          poster.Post([receive, message] { receive(message); });
      });
  lifetime.OnEnd([this, listener] { globalErrorHandler->RemoveErrorReceived(listener); });
}

void AttemptRecorder::OnErrorReceived(const std::string& message) {
  GetAndCacheRecordings(message);
  SaveSessionRecordings(false);
}

bool AttemptRecorder::SaveSessionRecordings(bool forceSave) const {
  if (!forceSave && !Dedoduva::DedoduvaDebuggingOptions::saveReplay) return false;
  try {
    Dedoduva::SaveRecording(*files, *recording);
    return true;
  } catch (const std::exception& error) {
    CrashlyticsHelper::LogToCrashlytics(std::string("Session recordings could not be saved: ") +
                                        error.what());
    return false;
  }
}

void AttemptRecorder::GetAndCacheRecordings(const std::string& errorMessage) {
  recording->saveDate = timeService->UtcNow();
  recording->error = errorMessage;
  customerSupportService->PassReplay(recording);
  debugStorageService->UploadDebugData(WriteJson(*recording));
}

void AttemptRecorder::SilentLogToFirebase(const std::string& message) {
  CrashlyticsHelper::LogToCrashlytics(message);
  GetAndCacheRecordings(message);
}

}  // namespace Vexo::Pimlo
