#include "instruments.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <map>
#include <numbers>
#include <span>
#include <utility>

// Everything here is made of wood, paper, brass and air: bars that are struck, pipes that are blown, strings
// that are plucked, and noise through something that gives it a pitch. Nothing begins harder than a soft
// mallet.

static constexpr double pi = std::numbers::pi;

// The same noise every time, so that a build gives the same sounds.
class Noise {
 public:
  explicit Noise(const Note& note)
      : state(static_cast<std::uint32_t>(note.at * 7919 + note.hz * 104729) | 1) {}

  float Next() {  // from -1 to 1
    state ^= state << 13, state ^= state >> 17, state ^= state << 5;
    return static_cast<float>(state) / 2147483648.0f - 1;
  }

 private:
  std::uint32_t state;
};

// Lets through what lies around a frequency.
class Band {
 public:
  explicit Band(double sharpness, double hz = 0) : damping(1 / sharpness) { Tune(hz); }

  void Tune(double hz) { step = 2 * std::sin(pi * std::min(hz, sampleRate / 6.5) / sampleRate); }
  double Next(double input) {
    low += step * band;
    band += step * (input - low - damping * band);
    return band * damping;
  }

 private:
  double damping, step = 0, low = 0, band = 0;
};

// From 0 to 1 without a corner.
static double Rise(double share) {
  share = std::clamp(share, 0.0, 1.0);
  return share * share * (3 - 2 * share);
}

static int ToFrames(double seconds) { return static_cast<int>(seconds * sampleRate); }

// The part of `to` that belongs to a sound from the note's beginning on.
static std::span<float> Room(const Note& note, double seconds, Samples& to) {
  const std::size_t begin = ToFrames(note.at), end = begin + ToFrames(seconds);
  if (to.size() < end) to.resize(end);
  return {to.data() + begin, to.data() + end};
}

static double Glide(const Note& note, double share) {
  return note.hz == note.toHz ? note.hz : note.hz * std::pow(note.toHz / note.hz, std::min(share, 1.0));
}

// One way in which a struck thing rings.
struct Mode {
  double ratio, loudness, seconds;  // until it has fallen to a thousandth, at A4
};

// Higher notes die away sooner.
static void Strike(std::span<const Mode> modes, double softness, const Note& note, double loudness,
                   Samples& to) {
  const double slower = std::sqrt(440 / note.hz);
  for (const Mode& mode : modes) {
    const double hz = note.hz * mode.ratio;
    if (hz > 9000) continue;
    const double seconds = mode.seconds * slower;
    const double fall = std::pow(0.001, 1 / (seconds * sampleRate));
    const double turn = 2 * std::cos(2 * pi * hz / sampleRate) * fall;
    double now = std::sin(2 * pi * hz / sampleRate) * mode.loudness * loudness, before = 0;
    int frame = 0;
    for (float& sample : Room(note, seconds, to)) {
      sample += static_cast<float>(now * Rise(frame++ / (softness * sampleRate)));
      before = std::exchange(now, turn * now - fall * fall * before);
    }
  }
}

// The felt or the finger that strikes.
static void Thump(double hz, double seconds, const Note& note, double loudness, Samples& to) {
  Noise noise(note);
  Band band(0.8, hz);
  int frame = 0;
  for (float& sample : Room(note, seconds * 4, to)) {
    const double time = static_cast<double>(frame++) / sampleRate;
    const double size = Rise(time / 0.004) * std::exp(-time / seconds * 2.5);
    sample += static_cast<float>(band.Next(noise.Next()) * size * loudness);
  }
}

static void Bell(const Note& note, double loudness, Samples& to) {
  static constexpr Mode modes[] = {
      {1, 1, 1.5}, {1.003, 0.35, 1.3}, {2.0, 0.16, 0.7}, {3.01, 0.16, 0.4}, {5.4, 0.04, 0.12}};
  Strike(modes, 0.006, note, loudness * 0.85, to);
}

static void Wood(const Note& note, double loudness, Samples& to) {
  static constexpr Mode modes[] = {{1, 1, 0.55}, {3.93, 0.22, 0.12}, {9.5, 0.05, 0.04}};
  Strike(modes, 0.005, note, loudness, to);
  Thump(900, 0.012, note, loudness * 0.5, to);
}

static void Knock(const Note& note, double loudness, Samples& to) {
  static constexpr Mode modes[] = {{1, 1, 0.14}, {1.52, 0.6, 0.1}, {2.31, 0.35, 0.07}, {3.6, 0.2, 0.04}};
  Strike(modes, 0.004, note, loudness, to);
  Thump(1200, 0.01, note, loudness * 0.6, to);
}

// Thick card on felt: more of a thud than a click.
static void Card(const Note& note, double loudness, Samples& to) {
  static constexpr Mode modes[] = {{1, 1, 0.09}, {1.7, 0.4, 0.05}};
  Strike(modes, 0.005, note, loudness, to);
  Thump(note.hz * 3, 0.018, note, loudness * 1.4, to);
}

static void Drum(const Note& note, double loudness, Samples& to) {
  double phase = 0;
  int frame = 0;
  for (float& sample : Room(note, 0.7, to)) {
    const double time = static_cast<double>(frame++) / sampleRate;
    phase += note.hz * (1 + 0.7 * std::exp(-time / 0.03)) / sampleRate;
    sample +=
        static_cast<float>(std::sin(2 * pi * phase) * Rise(time / 0.004) * std::exp(-time / 0.11) * loudness);
  }
  Thump(note.hz * 4, 0.02, note, loudness * 0.8, to);
}

// A drop of water, or a small bubble: a tone that flips up.
static void Drop(const Note& note, double loudness, Samples& to) {
  double phase = 0;
  int frame = 0;
  for (float& sample : Room(note, 0.3, to)) {
    const double time = static_cast<double>(frame++) / sampleRate;
    phase += note.hz * (1 + 0.6 * Rise(time / 0.09)) / sampleRate;
    sample +=
        static_cast<float>(std::sin(2 * pi * phase) * Rise(time / 0.006) * std::exp(-time / 0.04) * loudness);
  }
}

// A string, pulled aside a little off its end and let go: the bend runs round and loses its corner.
static void String(const Note& note, double loudness, Samples& to) {
  const double period = sampleRate / note.hz - 0.5;
  const int whole = static_cast<int>(period);
  const double rest = period - whole;
  std::vector<double> loop(whole + 1);
  for (std::size_t i = 0; i < loop.size(); i++) {
    const double place = static_cast<double>(i) / loop.size();
    loop[i] = (place < 0.22 ? place / 0.22 : (1 - place) / 0.78) - 0.5;
  }
  const double keep = std::pow(0.001, 1 / (note.hz * 1.1));
  std::size_t place = 0;
  int frame = 0;
  for (float& sample : Room(note, 1.1, to)) {
    const std::size_t next = (place + 1) % loop.size(), afterNext = (place + 2) % loop.size();
    const double value = loop[place] * rest + loop[next] * (1 - rest);
    const double following = loop[next] * rest + loop[afterNext] * (1 - rest);
    sample += static_cast<float>(value * Rise(frame++ / (0.005 * sampleRate)) * loudness * 1.7);
    loop[place] = (value + following) / 2 * keep;
    place = next;
  }
}

// What a pipe sounds like, by the loudness of its partials.
struct Pipe {
  std::array<double, 7> partials;
  double attack, release, breath;
};

static const Samples& WaveOf(const Pipe& pipe) {
  static thread_local std::map<const Pipe*, Samples> waves;
  Samples& wave = waves[&pipe];
  if (!wave.empty()) return wave;
  wave.resize(4097);
  for (std::size_t i = 0; i < wave.size(); i++)
    for (std::size_t partial = 0; partial < pipe.partials.size(); partial++)
      wave[i] += static_cast<float>(pipe.partials[partial] * std::sin(2 * pi * (partial + 1) * i / 4096));
  return wave;
}

static void Blow(const Pipe& pipe, const Note& note, double loudness, Samples& to) {
  const Samples& wave = WaveOf(pipe);
  Noise noise(note);
  Band breath(6, note.hz * 2);
  double phase = 0, step = 0, swell = 0, chiff = 0;
  int frame = 0;
  for (float& sample : Room(note, note.length + pipe.release, to)) {
    const double time = static_cast<double>(frame) / sampleRate;
    if (frame++ % 32 == 0) {
      const double bellows = std::sin(2 * pi * 5.1 * (time + note.at)) * Rise((time - 0.15) / 0.4);
      step = Glide(note, time / note.length) * (1 + 0.0025 * bellows) / sampleRate;
      swell = 1 + 0.05 * bellows;
      chiff = pipe.breath * (0.3 + std::exp(-time / 0.03));
    }
    phase += step;
    phase -= phase >= 1;
    const double place = phase * 4096;
    const int index = static_cast<int>(place);
    const double tone = wave[index] + (wave[index + 1] - wave[index]) * (place - index);
    const double size = Rise(time / pipe.attack) * Rise((note.length + pipe.release - time) / pipe.release);
    sample += static_cast<float>((tone * swell + chiff * breath.Next(noise.Next())) * size * loudness);
  }
}

static void Flute(const Note& note, double loudness, Samples& to) {
  static constexpr Pipe pipe{{1, 0.3, 0.14, 0.05, 0.025, 0.01, 0}, 0.035, 0.09, 0.35};
  Blow(pipe, note, loudness * 0.32, to);
}

// Two rows of stopped pipes, one a little higher than the other.
static void Organ(const Note& note, double loudness, Samples& to) {
  static constexpr Pipe pipe{{1, 0.06, 0.33, 0.02, 0.11, 0.01, 0.04}, 0.02, 0.07, 0.25};
  Blow(pipe, note, loudness * 0.17, to);
  Blow(pipe, {note.at, note.length, note.hz * 1.004, note.toHz * 1.004}, loudness * 0.12, to);
}

static void Bass(const Note& note, double loudness, Samples& to) {
  static constexpr Pipe pipe{{1, 0.35, 0.22, 0.08, 0.05, 0.02, 0.01}, 0.025, 0.08, 0.2};
  Blow(pipe, note, loudness * 0.6, to);
}

// Something light is drawn through the air.
static void Air(const Note& note, double loudness, Samples& to) {
  Noise noise(note);
  Band band(1.6), again(1.2);
  int frame = 0;
  const std::span<float> room = Room(note, note.length, to);
  for (float& sample : room) {
    const double share = static_cast<double>(frame++) / room.size();
    const double hz = Glide(note, share);
    band.Tune(hz);
    again.Tune(hz);
    const double size = std::pow(std::sin(pi * std::pow(share, 0.8)), 2);
    sample += static_cast<float>(again.Next(band.Next(noise.Next())) * size * loudness * 3);
  }
}

// Paper that is moved: many small folds giving way, one after another.
static void Paper(const Note& note, double loudness, Samples& to) {
  Noise noise(note);
  Band band(0.9);
  double fold = 0, wanted = 0;
  int frame = 0;
  const std::span<float> room = Room(note, note.length, to);
  for (float& sample : room) {
    const double share = static_cast<double>(frame++) / room.size();
    if (noise.Next() > 1 - 2 * 160.0 / sampleRate) wanted = 0.3 + 0.7 * std::abs(noise.Next());
    wanted *= 0.9985;
    fold += (wanted - fold) * 0.02;
    const double size = Rise(share / 0.15) * Rise((1 - share) / 0.5) * fold;
    band.Tune(Glide(note, share));
    sample += static_cast<float>(band.Next(noise.Next()) * size * loudness * 2.5);
  }
}

// Sparks, confetti, small coal: single grains, fewer and fewer.
static void Sparks(const Note& note, double loudness, Samples& to) {
  Noise noise(note);
  const double seconds = note.length;
  for (double time = 0; time < seconds; time += 0.006 + 0.03 * (1 + noise.Next()) * (0.3 + time / seconds)) {
    const double hz = Glide(note, time / seconds) * std::exp2(noise.Next() * 0.6);
    const Note grain{note.at + time, 0.01, hz, hz};
    const double size = (1 - time / seconds) * (0.6 + 0.4 * noise.Next());
    static constexpr Mode modes[] = {{1, 1, 0.05}, {1.7, 0.4, 0.03}};
    Strike(modes, 0.004, grain, size * loudness * 0.6, to);
  }
}

using Instrument = void (*)(const Note& note, double loudness, Samples& to);

static const std::map<std::string_view, Instrument>& Instruments() {
  static const std::map<std::string_view, Instrument> all = {
      {"bell", Bell}, {"wood", Wood},     {"knock", Knock},  {"card", Card},   {"drum", Drum},
      {"drop", Drop}, {"string", String}, {"flute", Flute},  {"organ", Organ}, {"bass", Bass},
      {"air", Air},   {"paper", Paper},   {"sparks", Sparks}};
  return all;
}

bool IsInstrument(std::string_view name) { return Instruments().contains(name); }

void Play(std::string_view instrument, const Note& note, double loudness, Samples& to) {
  Instruments().at(instrument)(note, loudness, to);
}
