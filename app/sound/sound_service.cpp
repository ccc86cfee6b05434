/*
 * Plays sound events on a fixed pool of sound sources, each tracked by a job. A key is looked up
 * in a map built from the loaded libraries, Start takes a free job, and PlayOn sets up its source
 * and works out when the sound ends. OnUpdate then returns finished jobs to the pool, so it has to
 * run regularly. Specials, the music among them, are left alone there until they are completed or
 * cancelled by id. Init must come before the first sound, as it fills the pool.
 */
#include "app/sound/sound_service.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "app/core/game_settings.h"
#include "platform/base/log.h"
#include "platform/content/content.h"
#include "platform/scene/scenes.h"

namespace Vexo::Pimlo {

// As a last play, this makes the time since then infinite, so no finite spacing holds back an
// event's first play.
static constexpr double never = -std::numeric_limits<double>::infinity();
static constexpr double forever = std::numeric_limits<double>::infinity();

// Init copies this list, so the sources must have been created by then. Their number limits how
// many sounds can play at once.
void SoundManager::Created() {
  Object& holder = MakeObject("AudioSources", &Owner());
  for (int i = 0; i < numberOfAudioSources; i++) {
    SoundSource& source = holder.Add<SoundSource>();
    source.SetVolume(0);
    audioSources.push_back(&source);
  }
}

void SoundService::Init(SoundManager& manager) {
  jobs.clear();
  for (const Handle<SoundSource>& source : manager.audioSources) jobs.push_back({.audioSource = source});
  // Pointers are taken only once all jobs are in place, because a growing vector moves its
  // elements.
  for (SoundJob& job : jobs) freeJobs.push_back(&job);
  // Writing the saved volumes back to themselves brings the mixer in line with the settings.
  SetNormalizedSfxVolume(GetNormalizedSfxVolume());
  SetNormalizedMusicVolume(GetNormalizedMusicVolume());
}

void SoundService::RebuildKeyMap() {
  library.clear();
  // The keys are raw pointers to events that may be gone after an unload. Clearing them also means
  // that spacing starts afresh.
  lastPlays.clear();
  for (const Asset<SoundLibrary>& loaded : libraries)
    for (const Event& soundEvent : loaded->clips) {
      if (!soundEvent) {
        LogWarning(
            "SoundService: Library contains a deleted / null clip, please check all sound libraries for "
            "empty array entries.");
        continue;
      }
      const std::string name(soundEvent.Name());
      if (const auto known = library.find(name); known != library.end() && !(known->second == soundEvent))
        LogWarning("SoundService: Library collision, two different clips with the same name found: " + name);
      library[name] = soundEvent;
    }
}

void SoundService::LoadLibraries(const Libraries& added) {
  for (const Asset<SoundLibrary>& one : added) {
    LogInfo(fmt::format("SoundService: Loading Sound library {}", one.Name()));
    if (std::find(libraries.begin(), libraries.end(), one) != libraries.end())
      LogWarning(fmt::format("SoundService: Sound library {} was already loaded", one.Name()));
    else
      libraries.push_back(one);
  }
  RebuildKeyMap();
}

// Sounds that are already playing go on, since each job holds its own handle to its event.
void SoundService::UnloadLibraries(const Libraries& removed) {
  for (const Asset<SoundLibrary>& one : removed) {
    LogInfo(fmt::format("SoundService: Unloading Sound library {}", one.Name()));
    if (std::erase(libraries, one) == 0)
      LogWarning(fmt::format("SoundService: Sound library {} wasn't even loaded.", one.Name()));
  }
  RebuildKeyMap();
}

Task<> SoundService::LoadDynamicLibraries(std::vector<std::string> addresses) {
  Libraries loaded;
  for (const std::string& address : addresses) {
    Asset<SoundLibrary> one = co_await content->Load<SoundLibrary>(address);
    if (!one) throw Error("There is no sound library " + address);
    loaded.push_back(std::move(one));
  }
  // Nothing is replaced until every address has loaded, so a failure above keeps the old set. The
  // old ones leave first, so a library that is in both sets isn't reported as already loaded.
  for (const Asset<SoundLibrary>& old : dynamicLibraries) std::erase(libraries, old);
  dynamicLibraries = loaded;
  LoadLibraries(loaded);
}

// The result points into the map and is valid until the next RebuildKeyMap. An empty key means no
// sound and gives no warning.
const Asset<SoundEvent>* SoundService::Find(std::string_view key) const {
  if (key.empty()) return nullptr;
  const auto found = library.find(key);
  if (found != library.end()) return &found->second;
  LogWarning(fmt::format("SoundService: No such sound in the loaded libraries. (key={})", key));
  return nullptr;
}

SoundService::SoundJob* SoundService::Start(SoundJobState state, const Event& soundEvent, int offset) {
  // A job's `duration` is 0 until OnUpdate adds to it, so this refuses a second start of the same
  // name between two updates.
  for (const SoundJob& job : jobs)
    if (job.state == SoundJobState::Playing && job.duration == 0 &&
        job.soundEvent.Name() == soundEvent.Name())
      return nullptr;
  // A loop has no end time, so without an owner to complete it, it would hold its source for good.
  if (soundEvent->loop && state != SoundJobState::Special) {
    LogError(fmt::format(
        "SoundService: Can't start a looping clip {} as an non-Special (or OnComplete/OnStart) clip.'",
        soundEvent.Name()));
    return nullptr;
  }
  while (!freeJobs.empty() && freeJobs.front()->audioSource.IsGone()) freeJobs.pop_front();
  if (freeJobs.empty()) {
    LogWarning("SoundService: Couldn't Reserve a free SoundJob / Audio Source'");
    return nullptr;
  }
  SoundJob& job = *freeJobs.front();
  freeJobs.pop_front();
  job.id = NewId();
  job.soundEvent = soundEvent;
  // If PlayOn returns 0, the job ends now and is released by the first update at a later time.
  job.endTime = Run::Current().Time() + PlayOn(job, soundEvent, offset);
  job.duration = 0;
  job.state = state;
  StartAll(soundEvent->playOnStart);
  return &job;
}

// Returns how many seconds the sound lasts. That is 0 when it has no clips or was played too recently.
double SoundService::PlayOn(SoundJob& job, const Event& soundEvent, int offset) {
  const SoundEvent& e = *soundEvent;
  const double now = Run::Current().Time();
  double& lastPlay = lastPlays.try_emplace(&e, never).first->second;
  // With a spacing of 0, a second play at the same moment is still dropped, as 0 >= 0.
  if (e.spacing >= now - lastPlay) return 0;
  lastPlay = now;
  if (e.clips.empty()) return 0;
  const Asset<SoundClip>& clip =
      e.clips[static_cast<std::size_t>(CosmeticRandom().Next(static_cast<int>(e.clips.size())))];
  const float volume = CosmeticRandom().Range(e.volume.minValue, e.volume.maxValue);
  // With a base pitch of 1, a pitchOffset of 0.3 and a maximum of 3, offset 2 gives 1.6 and offset
  // 20 gives 4.
  const float pitch = CosmeticRandom().Range(e.pitch.minValue, e.pitch.maxValue) +
                      std::min(e.pitchOffset * static_cast<float>(offset), e.maxPitchOffset);
  SoundSource& source = *job.audioSource;
  source.SetGroup(e.mixerGroup);
  source.SetClip(clip);
  source.SetPitch(pitch);
  source.SetLoops(e.loop);
  source.SetVolume(e.fadeIn > 0 ? 0 : volume);
  if (e.fadeIn > 0) job.fade = VolumeTo(source, volume, e.fadeIn);
  // The fade-in joins the sequence behind the pause, so it begins together with the sound. Killing
  // `job.fade` during the pause also prevents the start.
  if (e.delay > 0)
    job.fade =
        Sequence().AppendPause(e.delay).AppendCall([&source] { source.Play(); }).Append(job.fade).On(&source);
  else
    source.Play();
  if (e.loop) return forever;
  // A higher pitch shortens the clip: 3 seconds at pitch 1.5 with a delay of 0.5 and a fade-in of
  // 1 last 0.5 + max(2, 1) = 2.5.
  return e.delay + std::max(clip ? clip->Length() / pitch : 0, e.fadeIn);
}

void SoundService::StartAll(const std::vector<Event>& soundEvents) {
  for (const Event& soundEvent : soundEvents) Play(soundEvent);
}

void SoundService::Play(std::string_view key) {
  if (const Event* soundEvent = Find(key)) Play(*soundEvent);
}

void SoundService::Play(const Event& soundEvent) {
  if (soundEvent) Start(SoundJobState::Playing, soundEvent, 0);
}

void SoundService::PlayCascaded(std::string_view key, int offset) {
  if (const Event* soundEvent = Find(key)) Start(SoundJobState::Playing, *soundEvent, offset);
}

Id SoundService::PlaySpecial(std::string_view key) {
  const Event* soundEvent = Find(key);
  const SoundJob* job = soundEvent ? Start(SoundJobState::Special, *soundEvent, 0) : nullptr;
  return job ? job->id : Id();
}

// Each start takes a new id and Release clears it, so an old id can't reach a later sound on the
// same source.
SoundService::SoundJob* SoundService::FindSpecial(Id id) {
  const auto found = std::find_if(jobs.begin(), jobs.end(), [&](const SoundJob& job) {
    return job.state == SoundJobState::Special && job.id == id;
  });
  return found == jobs.end() ? nullptr : &*found;
}

void SoundService::CompleteSpecial(Id id) {
  SoundJob* job = FindSpecial(id);
  if (!job) return;
  const Event soundEvent = job->soundEvent;
  // Once the state is Fading, the id is no longer found, so completing twice has no effect, and
  // OnUpdate doesn't start `playOnComplete` again.
  job->state = SoundJobState::Fading;
  job->endTime = Run::Current().Time() + soundEvent->fadeOut;
  job->fade.Kill();
  if (job->audioSource) job->fade = VolumeTo(*job->audioSource, 0, soundEvent->fadeOut);
  StartAll(soundEvent->playOnComplete);
}

// Unlike CompleteSpecial, this cuts the sound off at once and starts nothing after it.
void SoundService::TryCancelSpecial(Id id) {
  SoundJob* job = FindSpecial(id);
  if (!job) return;
  job->fade.Kill();
  if (job->audioSource) job->audioSource->Stop();
  job->endTime = Run::Current().Time();
  job->state = SoundJobState::Stopped;
}

bool SoundService::IsSpecialPlaying(Id id) const {
  const SoundJob* job = const_cast<SoundService*>(this)->FindSpecial(id);
  return job && job->audioSource && job->audioSource->IsPlaying();
}

// An unknown or empty key fades out the current music and leaves silence. Otherwise the old piece
// fades on its own job while the new one starts on another, so the change needs a second free
// source.
void SoundService::PlayMusic(std::string_view key) {
  const Event* next = Find(key);
  if (const SoundJob* playing = FindSpecial(musicId); playing && next) {
    const auto& clips = (*next)->clips;
    const bool samePiece = playing->audioSource &&
                           std::find(clips.begin(), clips.end(), playing->audioSource->Clip()) != clips.end();
    if (playing->soundEvent == *next || samePiece) return;
  }
  CompleteSpecial(musicId);
  const SoundJob* job = next ? Start(SoundJobState::Special, *next, 0) : nullptr;
  musicId = job ? job->id : Id();
}

void SoundService::OnUpdate(float deltaTime) {
  const double now = Run::Current().Time();
  for (SoundJob& job : jobs) {
    if (job.state == SoundJobState::Playing) job.duration += deltaTime;
    // A job is kept through its exact end time: one that ends at 12.5 is released by the first
    // update after 12.5.
    if (job.state == SoundJobState::Free || job.state == SoundJobState::Special || job.endTime >= now)
      continue;
    // This must precede Release, which clears the event. Starting sounds inside the loop is
    // possible because Start reuses jobs and never resizes the vector.
    if (job.state == SoundJobState::Playing) StartAll(job.soundEvent->playOnComplete);
    Release(job);
  }
}

void SoundService::Release(SoundJob& job) {
  job.state = SoundJobState::Free;
  job.id = {};
  job.soundEvent = {};
  job.endTime = never;
  job.fade.Kill();  // Otherwise the fade would change the volume of the next sound.
  // A job whose source is gone stays out of the pool.
  if (!job.audioSource) return;
  job.audioSource->Stop();
  freeJobs.push_back(&job);
}

static float ToDecibels(float normalized) {
  constexpr float nullVolume = -80, minVolume = -40, maxVolume = 0;
  // Zero drops straight to -80 dB, while values just above it start near -40; 0.5 gives -20, and 1
  // or more gives 0.
  return normalized <= 0 ? nullVolume : LerpUnclamped(minVolume, maxVolume, Clamp01(normalized));
}

void SoundService::SetNormalizedSfxVolume(float value) {
  Run::Current().Get<Sounds>().mixer.Set("SfxVolume", ToDecibels(value));
  gameSettings->Instance().soundSettings.sfxNormalizedVolume = value;
  gameSettings->Save();
}

float SoundService::GetNormalizedSfxVolume() const {
  return gameSettings->Instance().soundSettings.sfxNormalizedVolume;
}

void SoundService::SetNormalizedMusicVolume(float value) {
  Run::Current().Get<Sounds>().mixer.Set("MusicVolume", ToDecibels(value));
  gameSettings->Instance().soundSettings.musicNormalizedVolume = value;
  gameSettings->Save();
}

float SoundService::GetNormalizedMusicVolume() const {
  return gameSettings->Instance().soundSettings.musicNormalizedVolume;
}

void SetSoundServiceOnThisAndInChildren(const Object& object, ISoundService& service) {
  // Only players that exist at the time of the call get the service, so those added later need
  // another call.
  for (ISoundPlayer* player : object.AllBelow<ISoundPlayer>()) player->SetSoundService(service);
}

}  // namespace Vexo::Pimlo
