#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace Vexo {

struct AssetFile;

// A recorded sound, kept compressed in memory. Its length is known at once, but it is only decoded when a
// loudspeaker plays it.
class SoundClip {
 public:
  // `bytes` hold an Ogg Vorbis or WAV file. Errors refer to the clip by `name`.
  SoundClip(std::shared_ptr<const std::string> bytes, std::string name);
  // Makes a silent clip of this length, for tests.
  explicit SoundClip(float length) : frames(static_cast<std::int64_t>(length * rate)) {}

  const std::string& Name() const { return name; }                                         // its address
  float Length() const { return static_cast<float>(static_cast<double>(frames) / rate); }  // in seconds
  int Rate() const { return rate; }
  int Channels() const { return channels; }  // 1 or 2
  std::int64_t Frames() const { return frames; }

 private:
  friend class SoundReader;

  std::shared_ptr<const std::string> bytes;
  std::string name;
  int rate = 44100;
  int channels = 1;
  std::int64_t frames = 0;
};

std::shared_ptr<const SoundClip> ReadAsset(const AssetFile& file, const SoundClip*);

// Decodes a clip from its beginning.
class SoundReader {
 public:
  explicit SoundReader(std::shared_ptr<const SoundClip> clip);
  ~SoundReader();
  SoundReader(const SoundReader&) = delete;
  SoundReader& operator=(const SoundReader&) = delete;

  // Reads the next samples, with the channels interleaved. It returns fewer than asked for only at the end.
  std::size_t Read(std::span<std::int16_t> samples);
  void Rewind();

 private:
  friend class SoundClip;
  struct File;

  std::shared_ptr<const SoundClip> clip;
  std::unique_ptr<File> file;
};

}  // namespace Vexo
