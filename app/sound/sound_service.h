#pragma once

#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "app/life/life_cycle_service.h"
#include "app/sound/sound_assets.h"
#include "platform/base/random.h"
#include "platform/content/forward.h"

namespace Vexo::Pimlo {

// ISoundService plays the game's sounds and music by name, and SoundService implements it.

class GameSettings;

// Creates the sound sources that all sounds share. It sits in the first scene.
class SoundManager final : public Component {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(numberOfAudioSources)); }
  std::vector<Handle<SoundSource>> audioSources;

 private:
  void Created() override;
  int numberOfAudioSources = 20;
};

// A sound that loops or must be stopped is called a "special". It plays until its owner completes or cancels
// it. The music is a special too.
class ISoundService : public IUpdateHandler {
 public:
  using Libraries = std::vector<Asset<SoundLibrary>>;

  virtual void Init(SoundManager& manager) = 0;

  virtual void Play(std::string_view key) = 0;
  virtual void Play(const Asset<SoundEvent>& soundEvent) = 0;
  // Plays the sound at a higher pitch for each step of `offset`.
  virtual void PlayCascaded(std::string_view key, int offset) = 0;
  // Changes the music, unless the same piece is playing already.
  virtual void PlayMusic(std::string_view key) = 0;

  // Returns an empty id when the sound could not start.
  virtual Id PlaySpecial(std::string_view key) = 0;
  // Fades the sound out, and plays the sounds in its `playOnComplete`.
  virtual void CompleteSpecial(Id id) = 0;
  virtual void TryCancelSpecial(Id id) = 0;
  virtual bool IsSpecialPlaying(Id id) const = 0;

  // Volumes run from 0 to 1, and are saved in the device's settings.
  virtual void SetNormalizedSfxVolume(float value) = 0;
  virtual float GetNormalizedSfxVolume() const = 0;
  virtual void SetNormalizedMusicVolume(float value) = 0;
  virtual float GetNormalizedMusicVolume() const = 0;

  // If two events have the same name, the one from the library that was loaded later is used.
  virtual void LoadLibraries(const Libraries& libraries) = 0;
  virtual void UnloadLibraries(const Libraries& libraries) = 0;
  // Loads these libraries in place of those that the previous call loaded.
  virtual Task<> LoadDynamicLibraries(std::vector<std::string> addresses) = 0;
};

class SoundService final : public ISoundService {
 public:
  void Inject(Injector& i) { i(content, gameSettings); }

  void Init(SoundManager& manager) override;
  void Play(std::string_view key) override;
  void Play(const Asset<SoundEvent>& soundEvent) override;
  void PlayCascaded(std::string_view key, int offset) override;
  void PlayMusic(std::string_view key) override;
  Id PlaySpecial(std::string_view key) override;
  void CompleteSpecial(Id id) override;
  void TryCancelSpecial(Id id) override;
  bool IsSpecialPlaying(Id id) const override;
  void SetNormalizedSfxVolume(float value) override;
  float GetNormalizedSfxVolume() const override;
  void SetNormalizedMusicVolume(float value) override;
  float GetNormalizedMusicVolume() const override;
  void LoadLibraries(const Libraries& added) override;
  void UnloadLibraries(const Libraries& removed) override;
  Task<> LoadDynamicLibraries(std::vector<std::string> addresses) override;
  void OnUpdate(float deltaTime) override;

 private:
  using Event = Asset<SoundEvent>;
  enum class SoundJobState { Free, Playing, Fading, Stopped, Special };

  // Tracks what one sound source is playing.
  struct SoundJob {
    Handle<SoundSource> audioSource;
    SoundJobState state = SoundJobState::Free;
    Id id;
    Event soundEvent;
    double endTime = 0;
    Tween fade;          // also holds the delay before the sound begins
    float duration = 0;  // the seconds for which it has been playing
  };

  const Event* Find(std::string_view key) const;
  void RebuildKeyMap();
  SoundJob* Start(SoundJobState state, const Event& soundEvent, int offset);
  double PlayOn(SoundJob& job, const Event& soundEvent, int offset);
  void StartAll(const std::vector<Event>& soundEvents);
  SoundJob* FindSpecial(Id id);
  void Release(SoundJob& job);

  Content* content = nullptr;
  GameSettings* gameSettings = nullptr;

  std::vector<SoundJob> jobs;
  std::deque<SoundJob*> freeJobs;
  Libraries libraries;         // in the order of loading
  Libraries dynamicLibraries;  // those of the last LoadDynamicLibraries
  std::map<std::string, Event, std::less<>> library;
  std::map<const SoundEvent*, double> lastPlays;
  Id musicId;
};

// A component with this interface is given the sound service when its scene is opened.
class ISoundPlayer {
 public:
  virtual ~ISoundPlayer() = default;
  virtual void SetSoundService(ISoundService& service) = 0;
};
void SetSoundServiceOnThisAndInChildren(const Object& object, ISoundService& service);

}  // namespace Vexo::Pimlo
