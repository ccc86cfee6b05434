#pragma once

#include <string>
#include <vector>

#include "platform/content/asset.h"
#include "platform/motion/moves.h"
#include "platform/motion/property.h"

namespace Vexo::Platform {

// How one property changes: {"of": "Panel/Title", "property": "at.y", "keys": "0: 500, 0.35: 0"}. Times are
// in seconds.
struct ClipTrack {
  std::string path;  // below the object that plays the clip; empty for that one itself
  std::string property;
  Curve keys;
  bool even = false;  // straight from key to key, for what goes round and round

  void Fields(FieldVisitor& f);
  void AfterRead();
};

// Something to be told to the object that plays the clip, and not to those below:
// {"at": 0.3, "call": "SoundEvent", "asset": "interface/SfxOpenPopup"}.
struct ClipEvent {
  float time = 0;
  std::string function;
  std::string text;
  float number = 0;
  std::string asset;  // an address

  void Fields(FieldVisitor& f);
};

// A movement that was authored. Its length is that of its longest track, unless it names a longer one.
struct Clip {
  float length = 0;
  std::vector<ClipTrack> tracks;
  std::vector<ClipEvent> events;  // in the order of their times

  void Fields(FieldVisitor& f);
  void AfterRead();
};

// A clip laid over an object, ready to show any moment of it in any order.
class ClipOnObject {
 public:
  ClipOnObject() = default;
  // What the clip names and the object doesn't have is a warning.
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

// A clip on its way through time.
class RunningClip : public ClipOnObject {
 public:
  RunningClip() = default;
  RunningClip(Object& object, Asset<Clip> clip, bool loop);

  bool Loops() const { return loop; }
  // Shows what comes `seconds` later. True when the end was reached meanwhile, or had been before.
  bool Move(float seconds);
  // Tells the object's components what lay on the way of the last move. Whoever is told may put another clip
  // in the place of this one, so it is the last thing to do.
  void CallEvents() const;

 private:
  float time = 0;
  float before = -1, called = -1;  // up to when events were called, before the last move and now
  bool loop = false, wentRound = false;
};

// One moment of a clip.
void ShowClip(TweenTarget target, const Asset<Clip>& clip, float time);
void CallClipEvent(Object& object, const ClipEvent& event);

// A clip as a part of other movements, evenly, in its own length unless another is given. It calls no events.
Tween TweenClip(TweenTarget target, Asset<Clip> clip, float duration = -1, bool reverse = false);

}  // namespace Vexo::Platform
