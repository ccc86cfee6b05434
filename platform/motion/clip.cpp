/*
 * Reads clips and shows them on objects. Reading settles each clip's length and the order of its
 * events. ClipOnObject looks up the property of each track once, and Show writes the curves'
 * values for a given time into them. RunningClip adds a clock: Move advances it and notes the
 * stretch that was passed, and CallEvents then sends the events in that stretch.
 */
#include "platform/motion/clip.h"

#include <algorithm>
#include <charconv>

#include "platform/async/guard.h"
#include "platform/base/log.h"
#include "platform/base/text.h"

namespace Vexo {

static std::string WriteKeys(const Curve& curve) {
  std::string text;
  for (const CurveKey& key : curve.Keys())
    text += (text.empty() ? "" : ", ") + NumberText(key.time) + ": " + NumberText(key.value);
  return text;
}

static bool ReadNumber(std::string_view text, float& number) {
  text = Trim(text);
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The whole text must be a number: "1.5s" is refused.
  return error == std::errc() && end == text.data() + text.size();
}

static bool ReadKeys(std::string_view text, Curve& curve) {
  std::vector<CurveKey> keys;
  for (const std::string_view part : Split(text, ',')) {
    const std::vector<std::string_view> pair = Split(part, ':');
    CurveKey& key = keys.emplace_back();
    // The curve is assigned only after the loop, so a bad key leaves it as it was.
    if (pair.size() != 2 || !ReadNumber(pair[0], key.time) || !ReadNumber(pair[1], key.value)) return false;
  }
  curve = Curve(std::move(keys));
  return true;
}

void ClipTrack::Fields(FieldVisitor& f) {
  f("of", path);
  f("property", property);
  f("keys", keys, TextForm<Curve>(&WriteKeys, &ReadKeys));
  f("even", even);
}

void ClipTrack::AfterRead() {
  if (!even) return;
  std::vector<CurveKey> straight = keys.Keys();
  for (CurveKey& key : straight) key.smooth = false;
  keys = Curve(std::move(straight));
}

void ClipEvent::Fields(FieldVisitor& f) {
  f("at", time);
  f("call", function);
  f.Each(NAMED(text, number, asset));
}

void Clip::Fields(FieldVisitor& f) { f.Each(NAMED(length, tracks, events)); }

void Clip::AfterRead() {
  for (const ClipTrack& track : tracks) length = std::max(length, track.keys.Length());
  // Stable, so that events with equal times are sent in the order in which they are listed.
  std::stable_sort(events.begin(), events.end(),
                   [](const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; });
}

ClipOnObject::ClipOnObject(Object& target, Asset<Clip> shown) : object(&target), clip(std::move(shown)) {
  if (!clip) return;
  for (const ClipTrack& track : clip->tracks) {
    Object* part = track.path.empty() ? &target : target.Find(track.path);
    Property property = part ? FindProperty(*part, track.property) : Property();
    // The track keeps a pointer into the clip's own curve, so the clip's tracks must not be moved
    // or changed afterwards.
    if (property)
      tracks.push_back({&track.keys, std::move(property)});
    else
      LogWarning("Clip " + clip.Address() + ": " + target.Path() + " has no " + track.path +
                 (track.path.empty() ? "" : " with ") + track.property);
  }
}

void ClipOnObject::Show(float time) const {
  for (const Track& track : tracks)
    if (track.property) track.property.set(track.keys->At(time));
}

RunningClip::RunningClip(Object& target, Asset<Clip> shown, bool loop)
    : ClipOnObject(target, std::move(shown)), loop(loop) {
  Show(0);
}

bool RunningClip::Move(float seconds) {
  before = called;
  time += seconds;
  // The small tolerance keeps a rounding error in the summed time from delaying the end by a
  // frame.
  const bool isOver = time > Length() - 1e-5f;
  wentRound = isOver && loop;
  // With a length of 2, going from 1.9 by 0.3 leads to 0.2. The max covers a time that is within
  // the tolerance but still below the length.
  if (wentRound)
    time = Length() > 0 ? std::fmod(std::max(time - Length(), 0.0f), Length()) : 0;
  else
    time = std::min(time, Length());
  called = time;
  Show(time);
  return isOver;
}

void RunningClip::CallEvents() const {
  if (!clip || clip->events.empty()) return;
  // A receiver may replace this clip or destroy the object, so the loops use copies and check the
  // handle before each event.
  const Asset<Clip> held = clip;
  const Handle<Object> target = object;
  const float from = before, to = time;
  const bool round = wentRound;
  // After a round from 1.9 to 0.2, this loop sends what comes after 1.9 and the next one what lies
  // up to 0.2. If a long step ends beyond where it began, the min stops the second loop there, so
  // no event is sent twice. The first move starts from -1, which includes events at 0.
  for (const ClipEvent& event : held->events)
    if (target && event.time > from && (round || event.time <= to)) CallClipEvent(*target, event);
  for (const ClipEvent& event : held->events)
    if (target && round && event.time <= std::min(from, to)) CallClipEvent(*target, event);
}

void ShowClip(TweenTarget target, const Asset<Clip>& clip, float time) {
  if (target) ClipOnObject(*target.object, clip).Show(time);
}

void CallClipEvent(Object& object, const ClipEvent& event) {
  const Handle<Object> target(&object);
  // The size is read anew each time, because a receiver may add or remove components.
  for (std::size_t i = 0; target && i < target->Components().size(); i++)
    Guard([&] { target->Components()[i]->ReceiveClipEvent(event); });
}

Tween TweenClip(TweenTarget target, Asset<Clip> clip, float duration, bool reverse) {
  if (!target || !clip) return {};
  // Read before the clip is moved into the lambda.
  const float length = clip->length;
  return TweenWay(duration < 0 ? length : duration,
                  [shown = ClipOnObject(*target.object, std::move(clip)), length, reverse](float way) {
                    shown.Show(length * (reverse ? 1 - way : way));
                  })
      .Ease(Ease::Linear)
      .On(target.object);
}

}  // namespace Vexo
