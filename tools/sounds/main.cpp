// Makes the game's sounds from their descriptions: sounds FROM TO
//
// Every file in the folder FROM is a library. For each of its sounds a recording and the event that plays it
// are written below the folder TO, where the game finds them.

#include <ogg/ogg.h>
#include <sndfile.h>

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "studio.h"
#include "tools/command_line/command_line.h"

using Path = std::filesystem::path;
using Json = nlohmann::ordered_json;

struct Job {
  std::string library;
  Sound sound;
};

static std::string ReadText(const Path& path) {
  std::ifstream file(path);
  std::ostringstream text;
  text << file.rdbuf();
  if (!file) throw std::runtime_error("can't read " + path.string());
  return text.str();
}

static void WriteText(const Path& path, const std::string& text) {
  std::filesystem::create_directories(path.parent_path());
  std::ofstream file(path);
  file << text << '\n';
  if (!file.flush()) throw std::runtime_error("can't write " + path.string());
}

// libsndfile numbers the stream in a file at random. The same sound must give the same bytes, or each build
// has new recordings, which players download again.
static void NumberStream(const Path& path) {
  const std::string text = ReadText(path);
  ogg_sync_state pages;
  ogg_sync_init(&pages);
  std::copy(text.begin(), text.end(), ogg_sync_buffer(&pages, static_cast<long>(text.size())));
  ogg_sync_wrote(&pages, static_cast<long>(text.size()));

  std::ofstream file(path);
  ogg_page page;
  bool hasEnd = false;  // libsndfile doesn't tell when the disk is full
  while (ogg_sync_pageout(&pages, &page) == 1) {
    hasEnd = ogg_page_eos(&page) != 0;
    std::fill_n(page.header + 14, 4, 0);  // the number
    ogg_page_checksum_set(&page);
    file.write(reinterpret_cast<const char*>(page.header), page.header_len);
    file.write(reinterpret_cast<const char*>(page.body), page.body_len);
  }
  ogg_sync_clear(&pages);
  if (!hasEnd || !file.flush()) throw std::runtime_error("can't write " + path.string());
}

static void WriteRecording(const Path& path, const Recording& recording) {
  std::filesystem::create_directories(path.parent_path());
  SF_INFO info{.samplerate = sampleRate,
               .channels = static_cast<int>(recording.sides.size()),
               .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS};
  SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
  if (!file) throw std::runtime_error("can't write " + path.string() + ": " + sf_strerror(nullptr));
  double quality = recording.sides.size() == 2 ? 0.3 : 0.5;
  sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);

  // The encoder can't take a long piece at once.
  const std::size_t step = 4096;
  Samples block;
  for (std::size_t begin = 0; begin < recording.Frames(); begin += step) {
    block.clear();
    for (std::size_t i = begin; i < std::min(begin + step, recording.Frames()); i++)
      for (const Samples& side : recording.sides) block.push_back(side[i]);
    sf_write_float(file, block.data(), static_cast<sf_count_t>(block.size()));
  }
  if (sf_close(file) != 0) throw std::runtime_error("can't write " + path.string());
  NumberStream(path);
}

static Json EventOf(const Job& job) {
  const Sound& sound = job.sound;
  Json event;
  event["mixerGroup"] = job.library.find("music") == std::string::npos ? "Sfx" : "Music";
  if (sound.loop) event["Loop"] = true;
  event["Clips"] = {job.library + "/recordings/" + sound.name};
  if (sound.variation > 0)
    event["Pitch"] = {{"minValue", 1 - sound.variation}, {"maxValue", 1 + sound.variation}};
  if (sound.cascadeStep > 0) {
    event["PitchOffset"] = sound.cascadeStep;
    event["MaxPitchOffset"] = sound.cascadeMost;
  }
  if (sound.fadeIn > 0) event["FadeIn"] = sound.fadeIn;
  if (sound.fadeOut > 0) event["FadeOut"] = sound.fadeOut;
  if (sound.spacing > 0) event["Spacing"] = sound.spacing;
  return event;
}

static void Make(const Job& job, const Path& to) {
  WriteRecording(to / job.library / "recordings" / (job.sound.name + ".ogg"), Record(job.sound));
  WriteText(to / job.library / (job.sound.name + ".json"), EventOf(job).dump(2));
}

// On a few threads: the pieces of music take longer than all the rest.
static void MakeAll(std::vector<Job>& jobs, const Path& to) {
  std::stable_sort(jobs.begin(), jobs.end(),
                   [](const Job& a, const Job& b) { return a.sound.length > b.sound.length; });
  std::atomic<std::size_t> next = 0;
  std::atomic<bool> failed = false;
  std::vector<std::jthread> threads;
  for (int i = 0; i < 3; i++) {
    threads.emplace_back([&] {
      for (std::size_t job = next++; job < jobs.size(); job = next++) {
        try {
          Make(jobs[job], to);
        } catch (const std::exception& error) {
          std::cerr << "sounds: " << jobs[job].sound.name << ": " << error.what() << '\n';
          failed = true;
        }
      }
    });
  }
  threads.clear();
  if (failed) throw std::runtime_error("not all sounds were made");
}

// Removes what earlier runs have made, so that a deleted sound or library is gone, and nothing else.
static void RemoveLibraries(const Path& to) {
  if (!std::filesystem::exists(to)) return;
  std::vector<Path> libraries;
  for (const auto& entry : std::filesystem::directory_iterator(to))
    if (std::filesystem::is_directory(entry.path() / "recordings")) libraries.push_back(entry.path());
  for (const Path& library : libraries) {
    std::filesystem::remove_all(library);
    std::filesystem::remove(library.string() + ".json");
  }
}

int main(int count, char** arguments) try {
  Path from, to;
  Vexo::CommandLine line("Makes the game's sounds from their descriptions.");
  line.Add("FROM", from, "The folder of descriptions, one file for each library");
  line.Add("TO", to, "The folder that gets libraries, events and recordings");
  line.Parse(count, arguments);
  RemoveLibraries(to);

  std::vector<Job> jobs;
  for (const auto& entry : std::filesystem::directory_iterator(from)) {
    const std::string library = entry.path().stem();
    Json events = Json::array();
    for (Sound& sound : ReadSounds(ReadText(entry.path()), entry.path().filename())) {
      events.push_back(library + "/" + sound.name);
      jobs.push_back({library, std::move(sound)});
    }
    std::filesystem::create_directories(to / library / "recordings");
    WriteText(to / (library + ".json"), Json{{"Clips", events}}.dump(2));
  }
  MakeAll(jobs, to);
} catch (const std::exception& error) {
  std::cerr << "sounds: " << error.what() << '\n';
  return 1;
}
