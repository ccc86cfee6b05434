/*
 * Creates the session of an attempt, binds it in the container, and works out what a win has
 * changed. An ordinary session points to a level of the player, while a replay session contains
 * its own level. The results all go through Win(), so they agree on whether the attempt is won.
 */
#include "state/levels/dedoduva_session.h"

#include <limits>

#include "engine/frame/input/recording.h"
#include "platform/base/random.h"

namespace Vexo::Pimlo {

using Dedoduva::DedoduvaRecording;

const DedoduvaOutcome* DedoduvaSession::Win() const {
  // The saved win comes first, so the results are already right while the board is still moving
  // and `outcome` is empty.
  if (savedWin) return &*savedWin;
  return outcome && Dedoduva::IntersectsWith(outcome->type, Dedoduva::OutcomeType::Win) ? &*outcome : nullptr;
}

LevelListProgressionType DedoduvaSession::ListProgression() const {
  return Win() ? Win()->metaProgression.listProgression : LevelListProgressionType::None;
}

int DedoduvaSession::ProgressDelta() const {
  // The badges are read from the level now and compared with those from before the win: 3 stars
  // now and 1 before give 2.
  return Win() ? level->Badges() - Win()->metaProgression.GetPreviousBadgeAmount() : 0;
}

std::shared_ptr<DedoduvaSession> GetCurrentDedoduvaSession(Container& container) {
  return container.TryGetShared<DedoduvaSession>();
}

static std::shared_ptr<DedoduvaSession> CreateSession(BaseLevel& level) {
  auto session = std::make_shared<DedoduvaSession>();
  session->level = &level;
  session->levelId = level.LevelId();
  session->sessionId = NewId().Text();
  session->seed = CosmeticRandom().Next(std::numeric_limits<int>::max());
  return session;
}

// A replay brings a level of its own, which is not part of the saved game.
struct ReplaySession : DedoduvaSession {
  MapLevelConfig config;
  MapLevelState state;
  // The level refers to `config` and `state`, so both must be declared before it and live as long
  // as it does.
  MapLevel ownLevel{-1, -1, config, &state, false};
};

static std::shared_ptr<DedoduvaSession> CreateReplaySession(
    std::shared_ptr<const DedoduvaRecording> recording, std::string stageId) {
  auto session = std::make_shared<ReplaySession>();
  session->level = &session->ownLevel;
  // The id is also put into the config, because `ownLevel` takes its LevelId() from there.
  session->levelId = session->config.levelId = recording->levelId.value_or("");
  session->config.stageId = std::move(stageId);
  session->seed = recording->seed;
  session->levelConfig = recording->level;
  session->activeBoosters = recording->activeBoosters;
  // The recording is moved last, since the lines above still read from it.
  session->replay = std::move(recording);
  return session;
}

CreateAndBindDedoduvaSessionCommand& CreateAndBindDedoduvaSessionCommand::Init(
    BaseLevel& baseLevel, std::shared_ptr<const DedoduvaRecording> recording) {
  level = &baseLevel;
  replay = std::move(recording);
  return *this;
}

std::shared_ptr<DedoduvaSession> CreateAndBindDedoduvaSessionCommand::ExecuteInternal() {
  // Init must have set the level even for a replay, which takes its stage from it.
  const auto session = replay ? CreateReplaySession(replay, level->StageId()) : CreateSession(*level);
  container->BindTemporary(session);
  return session;
}

}  // namespace Vexo::Pimlo
