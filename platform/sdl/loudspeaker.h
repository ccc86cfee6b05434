#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "platform/sound/sounds.h"

struct ALCcontext_struct;
struct ALCdevice_struct;

namespace Vexo::Platform {

// Plays what a run lists as its voices. Short sounds are kept ready, long ones are read while they play. On a
// machine without a loudspeaker it does nothing.
class Loudspeaker {
 public:
  Loudspeaker();
  ~Loudspeaker();
  Loudspeaker(const Loudspeaker&) = delete;
  Loudspeaker& operator=(const Loudspeaker&) = delete;

  // After each frame.
  void Play(const std::vector<Voice>& voices);
  // In the background all is silent, and goes on where it was.
  void Pause();
  void Resume();

 private:
  struct Channel;
  struct Ready {
    std::weak_ptr<const SoundClip> clip;
    unsigned buffer;
  };

  Channel& Begin(const Voice& voice);
  unsigned BufferOf(const std::shared_ptr<const SoundClip>& clip);
  void DropUnused();

  ALCdevice_struct* device = nullptr;
  ALCcontext_struct* context = nullptr;
  std::vector<std::unique_ptr<Channel>> channels;
  std::unordered_map<const SoundClip*, Ready> ready;
};

}  // namespace Vexo::Platform
