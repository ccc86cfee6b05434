#include "platform/sound/sound_clip.h"

#include <sndfile.h>

#include <algorithm>
#include <cstring>

#include "platform/base/error.h"
#include "platform/content/asset.h"

namespace Vexo::Platform {

// A sound file that lies in memory, as libsndfile wants it.
struct SoundReader::File {
  explicit File(const std::string& bytes) : bytes(bytes) {
    static SF_VIRTUAL_IO calls = {&Length, &Seek, &ReadBytes, &Write, &Tell};
    handle = sf_open_virtual(&calls, SFM_READ, &info, this);
  }
  ~File() {
    if (handle) sf_close(handle);
  }
  File(const File&) = delete;
  File& operator=(const File&) = delete;

  const std::string& bytes;
  sf_count_t place = 0;
  SF_INFO info{};
  SNDFILE* handle = nullptr;

 private:
  static File& Of(void* file) { return *static_cast<File*>(file); }

  static sf_count_t Length(void* file) { return static_cast<sf_count_t>(Of(file).bytes.size()); }
  static sf_count_t Tell(void* file) { return Of(file).place; }
  static sf_count_t Write(const void*, sf_count_t, void*) { return 0; }

  static sf_count_t Seek(sf_count_t offset, int from, void* file) {
    const sf_count_t base = from == SEEK_SET ? 0 : from == SEEK_CUR ? Of(file).place : Length(file);
    return Of(file).place = std::clamp<sf_count_t>(base + offset, 0, Length(file));
  }

  static sf_count_t ReadBytes(void* to, sf_count_t count, void* file) {
    count = std::min(count, Length(file) - Of(file).place);
    std::memcpy(to, Of(file).bytes.data() + Of(file).place, static_cast<std::size_t>(count));
    Of(file).place += count;
    return count;
  }
};

SoundClip::SoundClip(std::shared_ptr<const std::string> sound, std::string soundName)
    : bytes(std::move(sound)), name(std::move(soundName)) {
  const SoundReader::File file(*bytes);
  if (!file.handle) throw Error("\"" + name + "\" is no sound: " + sf_strerror(nullptr));
  if (file.info.channels > 2) throw Error("\"" + name + "\" has more than two channels");
  frames = file.info.frames;
  rate = file.info.samplerate;
  channels = file.info.channels;
}

std::shared_ptr<const SoundClip> ReadAsset(const AssetFile& file, const SoundClip*) {
  return std::make_shared<SoundClip>(file.Bytes(), file.address);
}

SoundReader::SoundReader(std::shared_ptr<const SoundClip> played) : clip(std::move(played)) {
  if (clip->bytes) file = std::make_unique<File>(*clip->bytes);
}

SoundReader::~SoundReader() = default;

std::size_t SoundReader::Read(std::span<std::int16_t> samples) {
  if (!file || !file->handle) return 0;
  return static_cast<std::size_t>(
      sf_read_short(file->handle, samples.data(), static_cast<sf_count_t>(samples.size())));
}

void SoundReader::Rewind() {
  if (file && file->handle) sf_seek(file->handle, 0, SEEK_SET);
}

}  // namespace Vexo::Platform
