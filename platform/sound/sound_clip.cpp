#include "platform/sound/sound_clip.h"

#include <sndfile.h>

#include <algorithm>
#include <cstring>
#include <optional>

#include "platform/base/error.h"
#include "platform/base/log.h"
#include "platform/content/asset.h"

namespace Vexo {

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

// Reads a little-endian number.
static std::uint64_t NumberAt(std::string_view bytes, std::size_t place, std::size_t length) {
  std::uint64_t number = 0;
  while (length > 0) number = number << 8 | static_cast<unsigned char>(bytes[place + --length]);
  return number;
}

// Opening a Vorbis file builds its decoder. That takes most of a millisecond, and the start loads a hundred
// sounds. But the first page of the file names the format, and the last page counts the frames (RFC 3533).
// The answer is none for any file that does not look as expected.
static std::optional<SF_INFO> PeekIntoVorbis(std::string_view bytes) {
  constexpr std::size_t packetAt = 28, channelsAt = 39, rateAt = 40, firstPageSize = 58;
  constexpr std::size_t framesInPage = 6, pageHeadSize = 27;
  if (bytes.size() < firstPageSize || !bytes.starts_with("OggS")) return std::nullopt;
  if (!bytes.substr(packetAt).starts_with("\1vorbis")) return std::nullopt;

  const std::size_t last =
      bytes.rfind(std::string_view("OggS\0\4", 6));  // The 4 marks the end of the stream.
  if (last == bytes.npos || bytes.size() - last < pageHeadSize) return std::nullopt;
  const SF_INFO info{.frames = static_cast<sf_count_t>(NumberAt(bytes, last + framesInPage, 8)),
                     .samplerate = static_cast<int>(NumberAt(bytes, rateAt, 4)),
                     .channels = static_cast<int>(NumberAt(bytes, channelsAt, 1))};
  if (info.frames <= 0 || info.samplerate <= 0 || info.channels <= 0) return std::nullopt;
  return info;
}

SoundClip::SoundClip(std::shared_ptr<const std::string> sound, std::string soundName)
    : bytes(std::move(sound)), name(std::move(soundName)) {
  std::optional<SF_INFO> info = PeekIntoVorbis(*bytes);
  if (!info) {
    const SoundReader::File file(*bytes);
    if (!file.handle) throw Error("\"" + name + "\" is no sound: " + sf_strerror(nullptr));
    info = file.info;
  }
  if (info->channels > 2) throw Error("\"" + name + "\" has more than two channels");
  frames = info->frames;
  rate = info->samplerate;
  channels = info->channels;
}

// A damaged sound counts as missing, since the game can be played without it.
std::shared_ptr<const SoundClip> ReadAsset(const AssetFile& file, const SoundClip*) {
  try {
    return std::make_shared<SoundClip>(file.Bytes(), file.address);
  } catch (const Error& error) {
    LogWarning(error.what());
    return nullptr;
  }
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

}  // namespace Vexo
