#include "tests/engine/support/play.h"

#include <fmt/format.h>

#include <utility>

#include "engine/frame/stand_in_ui.h"

namespace Vexo::Dedoduva {

class Play::Ports : public StandInUI,
                    public IDedoduvaInputProvider,
                    public IDedoduvaWorldAnimations,
                    public IDedoduvaSoundService {
 public:
  Ports(class Play& play, std::vector<RecordedInput> inputs) : replay(std::move(inputs)), play(play) {}

  DedoduvaInputEvent next = noInput;
  DebuggingInputProvider replay;

 private:
  template <class... Arguments>
  void Note(fmt::format_string<Arguments...> text, Arguments&&... arguments) {
    play.calls.push_back(fmt::format(text, std::forward<Arguments>(arguments)...));
  }

  void Init() override {}
  DedoduvaInputEvent ReadCurrentEvent(int) override { return std::exchange(next, noInput); }

  void SetTurns(int turns) override { Note("SetTurns {}", turns); }
  void DeregisterTurnsListener() override { Note("DeregisterTurnsListener"); }
  void RegisterTurnsListener(float delay) override { Note("RegisterTurnsListener {:.3f}", delay); }
  void IncrementBlasterStar() override { Note("IncrementBlasterStar"); }
  void ActivatePowerUp(PowerUpType powerUp) override { Note("ActivatePowerUp {}", NameOf(powerUp)); }
  void OnPowerUpUsed(PowerUpType powerUp) override { Note("OnPowerUpUsed {}", NameOf(powerUp)); }
  void OnPowerUpCancelled() override { Note("OnPowerUpCancelled"); }
  void PlayPowerUpAnimation(PowerUpType powerUp, Vec2 from, Vec2 to) override {
    Note("PlayPowerUpAnimation {} {} {} {} {}", NameOf(powerUp), from.x, from.y, to.x, to.y);
  }
  void ShowToast(LocaWorkaround first, LocaWorkaround second) override {
    Note("ShowToast {} {}", NameOf(first), NameOf(second));
  }
  void UpdateBusyState(bool isBusy) override { Note("UpdateBusyState {}", isBusy); }
  void ShowPostPuzzlePhase(std::function<void()> onComplete) override {
    Note("ShowPostPuzzlePhase");
    play.banner = std::move(onComplete);
    if (!play.holdsBanner) play.banner();
  }
  void ShowPostPuzzlePhaseSkipable() override { Note("ShowPostPuzzlePhaseSkipable"); }

  void PrepareAnimationFor(const std::vector<std::shared_ptr<BoosterConfig>>&) override {}
  void PlayTurnBoosterAnimation(int newAmount, int oldAmount, const TurnBoosterConfig&) override {
    Note("PlayTurnBoosterAnimation {} {}", newAmount, oldAmount);
  }
  void PlaySmartBoosterAnimation() override { Note("PlaySmartBoosterAnimation"); }
  void PlayPlacementBoosterSfx(Cell bomb, Cell line) override {
    Note("PlayPlacementBoosterSfx {} {} {} {}", bomb.x, bomb.y, line.x, line.y);
  }
  void ShakeCamera() override { Note("ShakeCamera"); }

  void Play(std::string_view key) override { Note("Play {}", key); }
  void PlayCascaded(std::string_view, int) override {}
  Id PlaySpecial(std::string_view) override { return {}; }
  void CompleteSpecial(const Id&) override {}
  void TryCancelSpecial(const Id&) override {}

  class Play& play;
};

Play::Play(const PlaySetup& setup)
    : recording{.seed = setup.seed,
                .turns = setup.level.turns,
                .level = std::make_shared<LevelConfig>(setup.level)},
      ports(std::make_unique<Ports>(*this, setup.replay)),
      engine({.level = recording.level,
              .levelId = "test",
              .seed = setup.seed,
              .turns = setup.level.turns,
              .activeBoosters = setup.boosters,
              .inputProvider = ports.get(),
              .debugInputProvider = &ports->replay,
              .recording = &recording,
              .ui = ports.get(),
              .worldAnimations = ports.get(),
              .soundService = ports.get(),
              .callbacks = {
                  .boosterAnimationsFinished = [this] { calls.push_back("BoosterAnimationsFinished"); },
                  .endDedoduva = [this](OutcomeType how) { ends.push_back(how); },
                  .skipPostPuzzlePhase = [this] { calls.push_back("SkipPostPuzzlePhase"); }}}),
      context(engine.contexts.dedoduva) {
  engine.BeginPlay();
}

Play::~Play() = default;

void Play::Run(int ticks) {
  for (int i = 0; i < ticks; ++i) engine.RunFrame(1);
}

bool Play::Rest(int mostTicks) {
  for (int i = 0; i < mostTicks; ++i) {
    Run(1);  // what the last tick began is noticed in this one
    if (!context.BusyFlag().isBusy) return true;
  }
  return false;
}

void Play::Do(const DedoduvaInputEvent& event) {
  ports->next = event;
  Run(1);
}

DedoduvaEntity* Play::Square(Cell cell) const { return context.Grid().squares[cell.x][cell.y]; }

DedoduvaEntity* Play::Token(Cell cell) const {
  const DedoduvaEntity* square = Square(cell);
  return square && square->HasContent() ? square->Content().sqob : nullptr;
}

std::string Play::Rows() const { return BoardRows(context); }

int Play::Tick() const { return context.Tick().current; }

}  // namespace Vexo::Dedoduva
