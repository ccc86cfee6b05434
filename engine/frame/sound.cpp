#include "engine/frame/lists.h"
#include "engine/frame/sound_keys.h"
#include "engine/frame/systems.h"

// The rules ask for sounds by their keys; once a frame each of them is played.
namespace Vexo::Dedoduva {

namespace {

// The matches of a cascade sound higher and higher until the board rests.
class MatchSequenceSoundSystem : public Ecs::ReactiveSystem<DedoduvaEntity>, public Ecs::IInitializeSystem {
 public:
  explicit MatchSequenceSoundSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::BusyFlag)}), context(engine.context) {}

  void Initialize() override { context.SetSoundSequenceCounter(); }

 private:
  void React(const std::vector<DedoduvaEntity*>&) override {
    if (!context.BusyFlag().isBusy) context.SoundSequenceCounter().unintentionalMatchIndex = 0;
  }

  DedoduvaContext& context;
};

class SoundSystem : public Ecs::IInitializeSystem, public Ecs::IExecuteSystem {
 public:
  explicit SoundSystem(const EngineParts& engine)
      : context(engine.context), soundService(engine.soundService) {}

  void Initialize() override { context.SetSounds(); }

  void Execute() override {
    std::vector<std::string_view>& keys = context.Sounds().keys;
    for (std::string_view key : keys) {
      if (key == DedoduvaSoundKeys::matchCascade)
        key =
            Clamp(DedoduvaSoundKeys::matchCascades, context.SoundSequenceCounter().unintentionalMatchIndex++);
      if (soundService) soundService->Play(key);
    }
    keys.clear();
  }

 private:
  DedoduvaContext& context;
  IDedoduvaSoundService* soundService;
};

}  // namespace

const MakeSystem Systems::makeMatchSequenceSoundSystem = Make<MatchSequenceSoundSystem>;
const MakeSystem Systems::makeSoundSystem = Make<SoundSystem>;

}  // namespace Vexo::Dedoduva
