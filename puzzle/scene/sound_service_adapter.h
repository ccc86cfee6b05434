#pragma once

#include "app/sound/sound_service.h"
#include "engine/frame/ports.h"

namespace Vexo::Pimlo {

// Lets the puzzle engine play sounds through the sound service.
class SoundServiceAdapter final : public Dedoduva::IDedoduvaSoundService {
 public:
  explicit SoundServiceAdapter(ISoundService& soundService) : soundService(soundService) {}
  void Play(std::string_view key) override { soundService.Play(key); }
  void PlayCascaded(std::string_view key, int offset) override { soundService.PlayCascaded(key, offset); }
  Id PlaySpecial(std::string_view key) override { return soundService.PlaySpecial(key); }
  void CompleteSpecial(const Id& id) override { soundService.CompleteSpecial(id); }
  void TryCancelSpecial(const Id& id) override { soundService.TryCancelSpecial(id); }

 private:
  ISoundService& soundService;
};

}  // namespace Vexo::Pimlo
