#pragma once

#include <string>
#include <vector>

#include "platform/content/asset.h"
#include "platform/motion/moves.h"
#include "platform/motion/property.h"

namespace Vexo {

// A Clip is an authored animation: tracks that change properties over time, and events. ClipPlayer and
// Animator play clips through the classes at the end of this file.

// How one property changes: {"of": "Panel/Title", "property": "at.y", "keys": "0: 500, 0.35: 0"}. Times are
// in seconds.
struct ClipTrack {
  std::string path;  // from the object that plays the clip; empty for that object itself
  std::string property;
  Curve keys;
  bool even = false;  // linear between the keys, as for an endless rotation

  void Fields(FieldVisitor& f);
  void AfterRead();
};

// An event that is sent to the object that plays the clip, but not to its children:
// {"at": 0.3, "call": "SoundEvent", "asset": "interface/SfxOpenPopup"}.
struct ClipEvent {
  float time = 0;
  std::string function;
  std::string text;
  float number = 0;
  std::string asset;  // an address

  void Fields(FieldVisitor& f);
};

// A clip is as long as its longest track, unless `length` is greater.
struct Clip {
  float length = 0;
  std::vector<ClipTrack> tracks;
  std::vector<ClipEvent> events;  // in the order of their times

  void Fields(FieldVisitor& f);
  void AfterRead();
};

// A clip whose tracks are bound to an object. It can show any moment of the clip, in any order.
class ClipOnObject {
 public:
  ClipOnObject() = default;
  // Logs a warning for each track whose target the object does not have.
  ClipOnObject(Object& object, Asset<Clip> clip);

  float Length() const { return clip ? clip->length : 0; }
  void Show(float time) const;

 protected:
  struct Track {
    const Curve* keys;
    Property property;
  };

  Handle<Object> object;
  Asset<Clip> clip;
  std::vector<Track> tracks;
};

// A clip that is playing. It remembers its time and which events it has sent.
class RunningClip : public ClipOnObject {
 public:
  RunningClip() = default;
  RunningClip(Object& object, Asset<Clip> clip, bool loop);

  bool Loops() const { return loop; }
  // Advances by `seconds` and shows that moment. Returns true if the end was reached, now or earlier.
  bool Move(float seconds);
  // Sends the events that the last move passed to the object's components. Call it last, because a receiver
  // may replace this clip.
  void CallEvents() const;

 private:
  float time = 0;
  float before = -1, called = -1;  // how far events were due before the last move, and now
  bool loop = false, wentRound = false;
};

// Shows one moment of a clip on the target.
void ShowClip(TweenTarget target, const Asset<Clip>& clip, float time);
void CallClipEvent(Object& object, const ClipEvent& event);

// Plays a clip as a linear tween, so that it can be part of a sequence. A negative duration means the clip's
// own length. The clip's events are not sent.
Tween TweenClip(TweenTarget target, Asset<Clip> clip, float duration = -1, bool reverse = false);

}  // namespace Vexo
