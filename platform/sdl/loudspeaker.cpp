#include "platform/sdl/loudspeaker.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <algorithm>
#include <array>

#include "platform/base/log.h"

namespace Vexo {

static constexpr float longestKept = 6;  // seconds; what is longer is read piece by piece

static ALenum FormatOf(const SoundClip& clip) {
  return clip.Channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16;
}

static void Fill(ALuint buffer, const SoundClip& clip, const std::vector<std::int16_t>& samples) {
  alBufferData(buffer, FormatOf(clip), samples.data(),
               static_cast<ALsizei>(samples.size() * sizeof samples[0]), clip.Rate());
}

// A sound that is being read while it plays, about a second ahead.
class Stream {
 public:
  explicit Stream(const Voice& voice) : clip(voice.clip), reader(voice.clip), loop(voice.loop) {
    alGenBuffers(static_cast<ALsizei>(buffers.size()), buffers.data());
  }
  ~Stream() { alDeleteBuffers(static_cast<ALsizei>(buffers.size()), buffers.data()); }
  Stream(const Stream&) = delete;
  Stream& operator=(const Stream&) = delete;

  void Begin(ALuint source) {
    for (const ALuint buffer : buffers) Queue(source, buffer);
  }

  void GoOn(ALuint source) {
    ALint played = 0;
    for (alGetSourcei(source, AL_BUFFERS_PROCESSED, &played); played > 0; played--) {
      ALuint buffer = 0;
      alSourceUnqueueBuffers(source, 1, &buffer);
      Queue(source, buffer);
    }
    // After a very long frame the source has played all its buffers and stopped, so it is started again.
    ALint state = 0, queued = 0;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    alGetSourcei(source, AL_BUFFERS_QUEUED, &queued);
    if (state == AL_STOPPED && queued > 0) alSourcePlay(source);
  }

 private:
  void Queue(ALuint source, ALuint buffer) {
    samples.resize(static_cast<std::size_t>(clip->Rate() / 4 * clip->Channels()));
    std::size_t filled = reader.Read(samples);
    while (loop && filled < samples.size()) {
      reader.Rewind();
      const std::size_t more = reader.Read(std::span(samples).subspan(filled));
      if (more == 0) break;
      filled += more;
    }
    if (filled == 0) return;
    samples.resize(filled);
    Fill(buffer, *clip, samples);
    alSourceQueueBuffers(source, 1, &buffer);
  }

  std::shared_ptr<const SoundClip> clip;
  SoundReader reader;
  bool loop;
  std::array<ALuint, 4> buffers{};
  std::vector<std::int16_t> samples;
};

struct Loudspeaker::Channel {
  std::uint64_t voice = 0;
  ALuint source = 0;
  std::unique_ptr<Stream> stream;
  bool isLeaving = false;  // silent since the last frame; stopping at full loudness would click

  Channel() { alGenSources(1, &source); }
  ~Channel() {
    alSourceStop(source);
    alSourcei(source, AL_BUFFER, 0);
    stream.reset();
    alDeleteSources(1, &source);
  }
};

Loudspeaker::Loudspeaker() {
  device = alcOpenDevice(nullptr);
  context = device ? alcCreateContext(device, nullptr) : nullptr;
  if (!context || !alcMakeContextCurrent(context))
    LogWarning("There is no loudspeaker: the game stays silent");
}

Loudspeaker::~Loudspeaker() {
  channels.clear();
  for (const auto& [clip, kept] : ready) alDeleteBuffers(1, &kept.buffer);
  alcMakeContextCurrent(nullptr);
  if (context) alcDestroyContext(context);
  if (device) alcCloseDevice(device);
}

void Loudspeaker::Play(const std::vector<Voice>& voices) {
  if (!context) return;
  std::erase_if(channels, [](const std::unique_ptr<Channel>& channel) { return channel->isLeaving; });
  for (const std::unique_ptr<Channel>& channel : channels) {
    const auto isMine = [&](const Voice& voice) { return voice.id == channel->voice; };
    channel->isLeaving = std::none_of(voices.begin(), voices.end(), isMine);
    if (channel->isLeaving) alSourcef(channel->source, AL_GAIN, 0);
  }
  for (const Voice& voice : voices) {
    const auto isOurs = [&](const std::unique_ptr<Channel>& channel) { return channel->voice == voice.id; };
    const auto found = std::find_if(channels.begin(), channels.end(), isOurs);
    const bool isNew = found == channels.end();
    Channel& channel = isNew ? Begin(voice) : **found;
    alSourcef(channel.source, AL_GAIN, voice.gain);
    alSourcef(channel.source, AL_PITCH, voice.pitch);
    if (channel.stream) channel.stream->GoOn(channel.source);
    if (isNew) alSourcePlay(channel.source);
  }
  DropUnused();
}

Loudspeaker::Channel& Loudspeaker::Begin(const Voice& voice) {
  Channel& channel = *channels.emplace_back(std::make_unique<Channel>());
  channel.voice = voice.id;
  if (voice.clip->Length() > longestKept) {
    channel.stream = std::make_unique<Stream>(voice);
    channel.stream->Begin(channel.source);
  } else {
    alSourcei(channel.source, AL_BUFFER, static_cast<ALint>(BufferOf(voice.clip)));
    alSourcei(channel.source, AL_LOOPING, voice.loop);
  }
  return channel;
}

unsigned Loudspeaker::BufferOf(const std::shared_ptr<const SoundClip>& clip) {
  const auto [entry, isNew] = ready.try_emplace(clip.get(), Ready{clip, 0});
  if (!isNew) return entry->second.buffer;
  std::vector<std::int16_t> samples(static_cast<std::size_t>(clip->Frames() * clip->Channels()));
  samples.resize(SoundReader(clip).Read(samples));
  alGenBuffers(1, &entry->second.buffer);
  Fill(entry->second.buffer, *clip, samples);
  return entry->second.buffer;
}

void Loudspeaker::DropUnused() {
  std::erase_if(ready, [](const auto& entry) {
    if (!entry.second.clip.expired()) return false;
    alDeleteBuffers(1, &entry.second.buffer);
    return true;
  });
}

void Loudspeaker::Pause() {
  for (const std::unique_ptr<Channel>& channel : channels) alSourcePause(channel->source);
}

void Loudspeaker::Resume() {
  for (const std::unique_ptr<Channel>& channel : channels) {
    ALint state = 0;
    alGetSourcei(channel->source, AL_SOURCE_STATE, &state);
    if (state == AL_PAUSED) alSourcePlay(channel->source);
  }
}

}  // namespace Vexo
