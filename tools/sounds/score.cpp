/*
 * Turns sound descriptions into Sound values with times in seconds and pitches in hertz.
 * ReadSounds feeds the text line by line to one Reader, whose fields carry over between lines: the
 * last entry of `sounds` is the one being built, and beat, bar, phrases and part limits belong to
 * it. An unindented line begins a sound, and indented lines add phrases, parts and layers to it.
 * Options must be read before the layers, because Add converts beats to seconds at once. Errors
 * thrown on the way get the source and line number in ReadSounds.
 */
#include "score.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <limits>
#include <map>
#include <optional>
#include <stdexcept>

#include "instruments.h"

using Text = std::string_view;

// Pitches are counted in half tones from C0.
static constexpr int octave = 12;

// A4 is 4 * 12 + 9 = 57 and gives 440; 69, an octave higher, gives 880.
static double ToHertz(double pitch) { return 440 * std::exp2((pitch - (4 * octave + 9)) / octave); }

static Text Trim(Text text) {
  const auto begin = text.find_first_not_of(" \t\r");
  if (begin == text.npos) return {};
  return text.substr(begin, text.find_last_not_of(" \t\r") - begin + 1);
}

// Empty parts are dropped, so callers may look at the first character of each part. The parts are
// views into `text`, which must outlive them.
static std::vector<Text> Split(Text text, char by) {
  std::vector<Text> parts;
  while (true) {
    const auto end = text.find(by);
    if (const Text part = Trim(text.substr(0, end)); !part.empty()) parts.push_back(part);
    if (end == text.npos) return parts;
    text.remove_prefix(end + 1);
  }
}

static std::runtime_error Unclear(const std::string& what, Text text) {
  return std::runtime_error(what + " \"" + std::string(text) + "\"");
}

static double ReadNumber(Text text) {
  double value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // from_chars stops at the first character it can't use, so the end is compared too: "12x" is
  // refused. It also refuses a leading '+'.
  if (error != std::errc() || end != text.data() + text.size()) throw Unclear("not a number:", text);
  return value;
}

// A letter with its sharps and flats, taken off the text: half tones above C.
static std::optional<int> TakeTone(Text& text) {
  static constexpr std::array<int, 7> steps = {9, 11, 0, 2, 4, 5, 7};  // from A to G
  if (text.empty() || text[0] < 'A' || text[0] > 'G') return std::nullopt;
  int tone = steps[text[0] - 'A'];
  // The tone is not wrapped into the octave: Cb is -1, so Cb4 becomes 47, the same pitch as B3.
  for (text.remove_prefix(1); !text.empty() && (text[0] == '#' || text[0] == 'b'); text.remove_prefix(1))
    tone += text[0] == '#' ? 1 : -1;
  return tone;
}

static int ReadPitch(Text text) {
  const Text whole = text;
  const std::optional<int> tone = TakeTone(text);
  if (!tone || text.size() != 1 || text[0] < '0' || text[0] > '9') throw Unclear("not a note:", whole);
  return *tone + octave * (text[0] - '0');
}

// What a street organ plays to a tune: the bass on the heavy beats, the chord on the light ones. Each voice
// of the chords moves as little as it can.
class Accompaniment {
 public:
  struct Chord {
    int bass;
    std::vector<int> voices;
  };

  // "G", "Em", "D7"; with another bass, "G/B".
  Chord Next(Text name);

 private:
  // Where the last chord left the voices, and the start for the first one. Next pairs them with
  // the tones by index, so there must be as many voices as each kind in TonesOf has tones.
  std::vector<int> voices = {43, 47, 50};  // G3 B3 D4
  int bass = 31;
};

// What TakeTone leaves of the name is the kind, and nothing left means major. Each kind has three
// tones, so the sevenths go without their fifth: "D7" gives 2, 6 and 12.
static std::vector<int> TonesOf(Text name) {
  static const std::map<Text, std::vector<int>> kinds = {
      {"", {0, 4, 7}},  {"m", {0, 3, 7}}, {"7", {0, 4, 10}},   {"m7", {0, 3, 10}},
      {"6", {0, 4, 9}}, {"o", {0, 3, 6}}, {"maj7", {0, 4, 11}}};
  const Text whole = name;
  const std::optional<int> root = TakeTone(name);
  const auto kind = kinds.find(name);
  if (!root || kind == kinds.end()) throw Unclear("not a chord:", whole);
  std::vector<int> tones;
  for (const int step : kind->second) tones.push_back(*root + step);
  return tones;
}

// Finds the pitch closest to `to` that differs from `tone` by whole octaves. The second modulo is
// needed because % keeps a minus sign: for tone 0 and to 47, -47 % 12 is -11, which becomes 1 and
// gives 48. A distance of six goes up.
static int Nearest(int tone, int to) {
  const int up = ((tone - to) % octave + octave) % octave;
  return up <= octave / 2 ? to + up : to + up - octave;
}

Accompaniment::Chord Accompaniment::Next(Text name) {
  const std::size_t slash = name.find('/');
  std::vector<int> tones = TonesOf(name.substr(0, slash));
  // Without a slash the whole name goes in; TakeTone takes the root, and the kind that stays in
  // `low` is ignored.
  Text low = slash == name.npos ? name : name.substr(slash + 1);
  const std::optional<int> bassTone = TakeTone(low);
  if (!bassTone) throw Unclear("not a chord:", name);
  bass = Nearest(*bassTone, bass);
  // One octave is enough to come back: from 24 to 38, Nearest goes at most 5 down or 6 up, so 19
  // becomes 31 and 44 becomes 32.
  if (bass < 24) bass += octave;  // C2
  if (bass > 38) bass -= octave;  // D3

  // next_permutation reaches every order only when it starts from the sorted one. Each order gives
  // the tones to other voices: from G (43, 47, 50) to C, the order 7, 0, 4 gives 43, 48, 52 and
  // moves just 3 half tones in all.
  std::sort(tones.begin(), tones.end());
  std::vector<int> best;
  int leastWay = std::numeric_limits<int>::max();
  do {
    std::vector<int> candidate;
    int way = 0;
    for (std::size_t i = 0; i < tones.size(); i++) {
      candidate.push_back(Nearest(tones[i], voices[i]));
      way += std::abs(candidate[i] - voices[i]);
    }
    const bool isInRange = *std::min_element(candidate.begin(), candidate.end()) >= 41 &&  // F3
                           *std::max_element(candidate.begin(), candidate.end()) <= 55;    // G4
    if (isInRange && way < leastWay) leastWay = way, best = candidate;
  } while (std::next_permutation(tones.begin(), tones.end()));
  if (!best.empty()) voices = best;
  return {bass, voices};
}

// Reads one file, line by line.
class Reader {
 public:
  void ReadLine(Text line);
  std::vector<Sound> Finish();

 private:
  void BeginSound(Text head);
  void ReadOption(Text option);
  void BeginPart();
  void ReadLayer(Text text);
  void ReadTune(Text text);
  void ReadChords(Text text);
  std::string Unfold(Text text) const;

  double ReadBeats(Text& token, double usual) const;
  void CheckBar(double beats) const;
  void Add(Layer& layer, double at, double beats, double pitch, double toPitch) const;

  std::vector<Sound> sounds;
  double beat = 0;  // in seconds
  int bar = 0;      // in beats, or 0
  // std::less<> lets Unfold search with a view, without building a string.
  std::map<std::string, std::string, std::less<>> phrases;
  // Layers start at partBegin; partEnd is the furthest that a layer has reached so far.
  double partBegin = 0, partEnd = 0;  // in beats
};

void Reader::ReadLine(Text line) {
  // Must be seen before Trim takes the indentation away. Only a space counts.
  const bool isIndented = !line.empty() && line[0] == ' ';
  line = Trim(line);
  if (line.empty() || line[0] == '#') return;
  if (!isIndented) {
    // The space after the colon keeps a length such as "G4:2" from ending the head. Layers on this
    // line are parted by '+', so a shift such as "+12" needs an indented line.
    const std::size_t colon = line.find(": ");
    BeginSound(line.substr(0, colon));
    if (colon != line.npos)
      for (const Text layer : Split(line.substr(colon + 1), '+')) ReadLayer(layer);
  } else if (sounds.empty()) {
    throw std::runtime_error("this line belongs to no sound");
  } else if (const std::size_t equals = line.find('='); equals != line.npos) {
    // Unfolded when it is defined, so a phrase can use those above it and can never contain
    // itself.
    phrases[std::string(Trim(line.substr(0, equals)))] = Unfold(Trim(line.substr(equals + 1)));
  } else if (line == "part") {
    BeginPart();
  } else {
    ReadLayer(line);
  }
}

void Reader::BeginSound(Text head) {
  const std::size_t bracket = head.find('(');
  Sound& sound = sounds.emplace_back();
  sound.name = Trim(head.substr(0, bracket));
  // Nothing carries over from the sound before. A bar of 0 turns CheckBar off.
  beat = 0.1, bar = 0, partBegin = partEnd = 0;
  phrases.clear();
  if (bracket == head.npos) return;
  if (head.back() != ')') throw Unclear("a bracket is missing:", head);
  for (const Text option : Split(head.substr(bracket + 1, head.size() - bracket - 2), ','))
    ReadOption(option);
}

void Reader::ReadOption(Text option) {
  Sound& sound = sounds.back();
  if (option == "loop") {
    sound.loop = true;
    return;
  }
  const std::vector<Text> words = Split(option, ' ');
  const Text name = words[0];
  // Checked before words[1] and words[2] are used. "loop", which has no number, has already
  // returned.
  if (words.size() != (name == "cascade" ? 3 : 2)) throw Unclear("not an option:", option);
  const double value = ReadNumber(words[1]);
  if (name == "beat")
    beat = value;
  else if (name == "tempo")
    beat = 60 / value;
  else if (name == "bar")
    bar = static_cast<int>(value);
  else if (name == "level")
    sound.level = value;
  else if (name == "varied")
    sound.variation = value / 100;
  else if (name == "spacing")
    sound.spacing = value;
  else if (name == "fadein")
    sound.fadeIn = value;
  else if (name == "fadeout")
    sound.fadeOut = value;
  else if (name == "cascade")
    sound.cascadeStep = value, sound.cascadeMost = ReadNumber(words[2]);
  else
    throw Unclear("not an option:", option);
}

// Layers of one part sound together; those that follow start where the longest so far has ended.
void Reader::BeginPart() { partBegin = partEnd; }

void Reader::ReadLayer(Text text) {
  // Unfolding comes first, so a phrase may also hold the instrument or "oompah". The string must
  // live until the layer is read, as the readers work on views of it.
  const std::string unfolded = Unfold(text);
  Text(unfolded).starts_with("oompah ") ? ReadChords(unfolded) : ReadTune(unfolded);
  sounds.back().length = partEnd * beat;
}

// Puts phrases in the place of their names.
std::string Reader::Unfold(Text text) const {
  std::string result;
  for (const Text word : Split(text, ' ')) {
    if (!result.empty()) result += ' ';
    if (word[0] != '$') {
      result += word;
      continue;
    }
    const auto phrase = phrases.find(word.substr(1));
    if (phrase == phrases.end()) throw Unclear("no such phrase:", word);
    result += phrase->second;
  }
  return result;
}

// "G4:2" lasts two beats.
double Reader::ReadBeats(Text& token, double usual) const {
  const std::size_t colon = token.find(':');
  if (colon == token.npos) return usual;
  const double beats = ReadNumber(token.substr(colon + 1));
  // The caller goes on with the bare note or chord.
  token = token.substr(0, colon);
  return beats;
}

// Takes the beats since the part began, which must fill whole bars. With a bar of 3, 7.5 beats are
// 2.5 bars, so bar 3 is reported. The tolerance allows for rounding when fractions of beats are
// summed.
void Reader::CheckBar(double beats) const {
  const double bars = bar == 0 ? 0 : beats / bar;
  if (std::abs(bars - std::round(bars)) < 1e-6) return;
  throw std::runtime_error("bar " + std::to_string(static_cast<int>(bars) + 1) + " has the wrong length");
}

void Reader::Add(Layer& layer, double at, double beats, double pitch, double toPitch) const {
  layer.notes.push_back({(partBegin + at) * beat, beats * beat, ToHertz(pitch), ToHertz(toPitch)});
}

void Reader::ReadTune(Text text) {
  Layer layer;
  double now = 0;
  int up = 0;
  // Uses `now` and `up` as they are at the moment of the call. In a glide such as "G4>C5" the
  // shift moves both ends.
  const auto playNote = [&](Text note, double beats) {
    const std::size_t glide = note.find('>');
    const int from = ReadPitch(note.substr(0, glide)) + up;
    const int to = glide == note.npos ? from : ReadPitch(note.substr(glide + 1)) + up;
    Add(layer, now, beats, from, to);
  };

  for (Text word : Split(text, ' ')) {
    // The first word must be the instrument. Loudness and side then hold for the whole layer,
    // wherever they stand, while a shift holds for the notes after it until the next shift.
    if (layer.instrument.empty()) {
      if (!IsInstrument(word)) throw Unclear("not an instrument:", word);
      layer.instrument = word;
    } else if (word == "|") {
      CheckBar(now);
    } else if (word.ends_with('%')) {
      layer.loudness = ReadNumber(word.substr(0, word.size() - 1)) / 100;
    } else if (word[0] == 'L' || word[0] == 'R') {
      layer.side = ReadNumber(word.substr(1)) / (word[0] == 'L' ? -100 : 100);
    } else if (word[0] == '+' || word[0] == '-') {
      // The '+' is cut off because ReadNumber refuses it; the minus stays as the sign.
      up = static_cast<int>(ReadNumber(word[0] == '+' ? word.substr(1) : word));
    } else {
      const bool isShort = word.ends_with('\'');
      // The mark stands after the length and must go before ReadBeats. "G4:2'" sounds for one beat
      // but still takes up two.
      if (isShort) word.remove_suffix(1);
      const double beats = ReadBeats(word, 1);
      // A rest just moves the time on. In "C4&E4:2" the length holds for both notes.
      if (word != ".")
        for (const Text note : Split(word, '&')) playNote(note, isShort ? beats / 2 : beats);
      now += beats;
    }
  }
  CheckBar(now);
  partEnd = std::max(partEnd, partBegin + now);
  sounds.back().layers.push_back(std::move(layer));
}

void Reader::ReadChords(Text text) {
  // The bar is both the usual length of a chord and the divisor below, so it can't be 0.
  if (bar <= 0) throw std::runtime_error("chords need the option \"bar\"");
  Layer bass{.instrument = "bass"}, chords{.instrument = "organ"};
  Accompaniment accompaniment;
  double now = 0;
  for (Text word : Split(text, ' ')) {
    if (word == "oompah" || word == "|") continue;
    if (word.ends_with('%')) {
      bass.loudness = chords.loudness = ReadNumber(word.substr(0, word.size() - 1)) / 100;
      continue;
    }
    const double beats = ReadBeats(word, bar);
    const Accompaniment::Chord chord = accompaniment.Next(word);
    for (int i = 0; i < beats; i++, now++) {
      // Counted from the start of the part, not of the chord, so a chord that enters within a bar
      // keeps the pattern. A bar of 3 goes bass, chord, chord; a bar of 4 goes bass, chord, bass,
      // chord.
      const int place = static_cast<int>(now) % bar;
      if (place == 0 || (bar == 4 && place == 2))
        Add(bass, now, 0.8, chord.bass, chord.bass);
      else
        for (const int voice : chord.voices) Add(chords, now, 0.45, voice, voice);
    }
  }
  CheckBar(now);
  partEnd = std::max(partEnd, partBegin + now);
  sounds.back().layers.push_back(std::move(bass));
  sounds.back().layers.push_back(std::move(chords));
}

// Empties the reader, so it comes after the last line.
std::vector<Sound> Reader::Finish() { return std::move(sounds); }

std::vector<Sound> ReadSounds(Text text, const std::string& source) {
  Reader reader;
  for (int number = 1; !text.empty(); number++) {
    // The last line may lack a line break; then its end is the end of the text.
    const std::size_t end = std::min(text.find('\n'), text.size());
    try {
      reader.ReadLine(text.substr(0, end));
    } catch (const std::exception& error) {
      throw std::runtime_error(source + ", line " + std::to_string(number) + ": " + error.what());
    }
    // remove_prefix must not go past the end, which end + 1 would do after a last line without a
    // break.
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return reader.Finish();
}
