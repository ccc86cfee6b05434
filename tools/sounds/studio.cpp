#include "studio.h"

#include <algorithm>
#include <cmath>
#include <numbers>

static constexpr double usualLoudness = -21;  // decibels: of the loudest tenth of a second
static constexpr double usualOfLoops = -25;   // on the whole
static constexpr double highestPeak = 0.5;
static constexpr double phoneRollOff = 700;  // hertz

static double ToFactor(double decibels) { return std::pow(10, decibels / 20); }

// What went in a while ago, again and again.
class Delay {
 public:
  explicit Delay(double seconds) : samples(static_cast<std::size_t>(seconds * sampleRate)) {}

  float& Next() {
    place = place + 1 == samples.size() ? 0 : place + 1;
    return samples[place];
  }

 private:
  Samples samples;
  std::size_t place = 0;
};

// Echoes that grow dull and pass through each other, a little different on each side.
static Samples Echoes(const Samples& dry, int side) {
  Samples echoes(dry.size() + sampleRate * 3 / 4);
  for (const double seconds : {0.0253, 0.029, 0.0322, 0.0367, 0.0396}) {
    Delay delay(seconds + side * 0.0005);
    float dull = 0;
    for (std::size_t i = 0; i < echoes.size(); i++) {
      float& echo = delay.Next();
      echoes[i] += echo / 5;
      dull += (echo - dull) * 0.5f;
      echo = (i < dry.size() ? dry[i] : 0) + dull * 0.7f;
    }
  }
  for (const double seconds : {0.0126, 0.0051}) {
    Delay delay(seconds + side * 0.0004);
    for (float& sample : echoes) {
      float& echo = delay.Next();
      const float now = sample;
      sample = echo - now * 0.5f;
      echo = now + sample * 0.5f;
    }
  }
  return echoes;
}

static void AddRoom(std::vector<Samples>& sides, double share) {
  Samples both = sides[0];
  if (sides.size() == 2)
    for (std::size_t i = 0; i < both.size(); i++) both[i] = (both[i] + sides[1][i]) / 2;
  for (std::size_t side = 0; side < sides.size(); side++) {
    const Samples echoes = Echoes(both, static_cast<int>(side));
    sides[side].resize(echoes.size());
    for (std::size_t i = 0; i < echoes.size(); i++) sides[side][i] += static_cast<float>(echoes[i] * share);
  }
}

// Takes away what a phone can't play and what would be sharp in the ear.
static void Smooth(Samples& samples) {
  const double slow = 1 - std::exp(-2 * std::numbers::pi * 45 / sampleRate);
  const double fast = 1 - std::exp(-2 * std::numbers::pi * 8000 / sampleRate);
  double floor = 0, soft = 0;
  for (float& sample : samples) {
    floor += (sample - floor) * slow;
    soft += (sample - floor - soft) * fast;
    sample = static_cast<float>(soft);
  }
}

// What rings on after the end of a loop is heard at its beginning.
static void Close(Samples& samples, std::size_t length) {
  samples.resize(std::max(samples.size(), length));
  for (std::size_t i = length; i < samples.size(); i++) samples[i % length] += samples[i];
  samples.resize(length);
}

static void CutSilence(std::vector<Samples>& sides) {
  const auto isHeard = [](float sample) { return std::abs(sample) > 0.0008f; };
  std::size_t length = 1;
  for (const Samples& side : sides)
    length = std::max<std::size_t>(length,
                                   std::find_if(side.rbegin(), side.rend(), isHeard).base() - side.begin());
  for (Samples& side : sides) {
    side.resize(length);
    const std::size_t fade = std::min<std::size_t>(length, sampleRate / 50);
    for (std::size_t i = 0; i < fade; i++) side[length - 1 - i] *= static_cast<float>(i) / fade;
  }
}

// Takes away what is below `frequency`, by 12 decibels an octave.
static std::vector<Samples> HighPass(std::vector<Samples> sides, double frequency) {
  const double k = std::tan(std::numbers::pi * frequency / sampleRate);
  const double scale = 1 / (1 + std::numbers::sqrt2 * k + k * k);
  const double first = 2 * (k * k - 1) * scale, second = (1 - std::numbers::sqrt2 * k + k * k) * scale;
  for (Samples& side : sides) {
    double held = 0, heldLonger = 0;
    for (float& sample : side) {
      const double in = sample, out = in * scale + held;
      held = -2 * in * scale - first * out + heldLonger;
      heldLonger = in * scale - second * out;
      sample = static_cast<float>(out);
    }
  }
  return sides;
}

// In decibels. The ear is less keen on low tones, so these count for less.
static double LoudnessInTheEar(const std::vector<Samples>& sides, bool onTheWhole) {
  const std::size_t window = sampleRate / 10;
  std::vector<double> powers(sides[0].size() / window + 1);
  for (const Samples& side : sides) {
    double low = 0;
    for (std::size_t i = 0; i < side.size(); i++) {
      low += (side[i] - low) * 0.03;
      const double heard = side[i] - 0.6 * low;
      powers[i / window] += heard * heard / window / sides.size();
    }
  }
  double power = *std::max_element(powers.begin(), powers.end());
  if (onTheWhole) {
    power = 0;
    for (const double each : powers) power += each / powers.size();
  }
  return 10 * std::log10(power + 1e-12);
}

// A phone's loudspeaker plays little below 700 Hz, and headphones play everything. A short sound is judged by
// the mean of both, so that neither misses it. Loops and music lie under the others and need no such lift.
static double LoudnessOf(const std::vector<Samples>& sides, bool isLoop) {
  const double full = LoudnessInTheEar(sides, isLoop);
  return isLoop ? full : (full + LoudnessInTheEar(HighPass(sides, phoneRollOff), false)) / 2;
}

static void AddLayer(const Layer& layer, std::vector<Samples>& sides) {
  if (layer.notes.empty()) return;
  const double begin = layer.notes.front().at;
  Samples played;
  for (Note note : layer.notes) {
    note.at -= begin;
    Play(layer.instrument, note, layer.loudness, played);
  }
  const auto offset = static_cast<std::size_t>(begin * sampleRate);
  for (std::size_t side = 0; side < sides.size(); side++) {
    const double share = 1 - std::max(0.0, side == 0 ? layer.side : -layer.side);
    sides[side].resize(std::max(sides[side].size(), offset + played.size()));
    for (std::size_t i = 0; i < played.size(); i++)
      sides[side][offset + i] += static_cast<float>(played[i] * share);
  }
}

Recording Record(const Sound& sound) {
  const bool isWide = std::any_of(sound.layers.begin(), sound.layers.end(),
                                  [](const Layer& layer) { return layer.side != 0; });
  std::vector<Samples> sides(isWide ? 2 : 1);
  for (const Layer& layer : sound.layers) AddLayer(layer, sides);
  AddRoom(sides, 0.16);
  for (Samples& side : sides) Smooth(side);
  if (sound.loop)
    for (Samples& side : sides) Close(side, static_cast<std::size_t>(std::lround(sound.length * sampleRate)));

  double factor =
      ToFactor((sound.loop ? usualOfLoops : usualLoudness) + sound.level - LoudnessOf(sides, sound.loop));
  for (const Samples& side : sides)
    for (const float sample : side) factor = std::min(factor, highestPeak / std::abs(sample));
  for (Samples& side : sides)
    for (float& sample : side) sample *= static_cast<float>(factor);
  if (!sound.loop) CutSilence(sides);
  return {std::move(sides)};
}
