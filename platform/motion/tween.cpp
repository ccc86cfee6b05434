#include "platform/motion/tween.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "platform/async/completion.h"
#include "platform/async/guard.h"
#include "platform/async/lifetime.h"
#include "platform/async/run.h"
#include "platform/base/error.h"

namespace Vexo {

// Frames rarely add up to whole durations; what is this close, in seconds, has been reached.
static constexpr double hair = 1e-6;
static constexpr double never = std::numeric_limits<double>::infinity();

// A movement with its place in time. Its time counts from its start, delay included.
class Motion {
 public:
  explicit Motion(double duration) : duration(std::max(duration, 0.0)) {}
  virtual ~Motion() = default;

  double duration;  // of one pass
  double delay = 0;
  int passes = 1;
  Loop loop = Loop::Restart;
  Ease ease = Ease::OutQuad;
  std::optional<Curve> curve;
  std::optional<Handle<const HandleTarget>> owner;
  CancelRegistration lifetimeEnd;
  std::function<void()> onStart, onUpdate, onComplete, onKill;
  std::optional<Completion<>> ended;  // for those who wait
  bool paused = false;
  bool isPart = false;

  double Time() const { return time; }
  double End() const { return passes == endless ? never : delay + duration * passes; }
  // Also notices here that the owner is gone, before anything is written or called.
  bool IsOver();

  // On to `to`, calling whatever is due on the way. Values on their way are shown only if `show` is set, so
  // that a jump over many of them writes each but once.
  void Advance(double to, bool show);
  // Goes back to the time `to`, without any callback.
  void Retreat(double to);
  // Goes back to the start, to run again from the time `from`.
  void Restart(double from);
  void Complete();
  void Finish();

  // Returns the time of the next callback.
  virtual double NextCall() const;
  // Leaves out the passes that would only call and show the same again.
  virtual void SkipPasses();
  // Marks the callbacks of this pass as done, without calling them.
  virtual void Hush() { completed = true; }
  virtual void Reset();
  virtual bool IsEmpty() const { return false; }
  // Ends whatever has lost its owner.
  virtual void DropOrphans() { IsOver(); }
  virtual void Drop() { over = true; }
  // Frees all callbacks. Call it only when none of them can be running.
  virtual void Release();

 protected:
  virtual void Play(double sinceDelay, bool show) = 0;
  virtual void FinishParts() {}

  bool GoesBack(int pass) const { return loop == Loop::YoYo && pass % 2 == 1; }
  int PassAt(double sinceDelay) const;
  // The share of the way at a moment of a pass, as ease and direction want it.
  double Way(double sinceDelay, int pass) const;

  double time = 0;
  bool begun = false;

 private:
  bool Call(std::function<void()>& slot);

  bool completed = false;  // if it is part of a sequence: in the present pass of that
  bool over = false;
};

bool Motion::IsOver() {
  if (!over && owner && owner->IsGone()) Finish();
  return over;
}

void Motion::Advance(double to, bool show) {
  const bool arrives = to > End() - hair;
  if (arrives) to = End();
  if (IsOver() || (arrives && completed && time == to)) return;
  time = to;
  if (to < delay - hair) return;

  if (!std::exchange(begun, true) && !Call(onStart)) return;
  Play(std::max(to - delay, 0.0), show || arrives);
  if (IsOver() || time != to) return;
  if ((show || arrives) && !Call(onUpdate)) return;
  if (!arrives) return;
  if (!std::exchange(completed, true) && !Call(onComplete)) return;
  if (!isPart) Finish();
}

void Motion::Retreat(double to) {
  to = std::max(to, 0.0);
  if (IsOver() || time <= to) return;
  time = to;
  if (begun) Play(std::max(to - delay, 0.0), true);
}

void Motion::Restart(double from) {
  Reset();
  time = from;
}

void Motion::Complete() {
  if (IsOver()) return;
  SkipPasses();
  Advance(End(), true);
  Finish();
}

void Motion::Finish() {
  if (std::exchange(over, true)) return;
  FinishParts();
  Call(onKill);
  if (ended) ended->TrySet();
}

double Motion::NextCall() const {
  if (over) return never;
  if (!begun) return delay;
  return time < End() ? End() : never;
}

void Motion::SkipPasses() {
  if (passes == endless) passes = PassAt(std::max(time - delay, 0.0)) + 1;
}

void Motion::Reset() {
  Retreat(0);
  completed = false;
}

void Motion::Release() { onStart = onUpdate = onComplete = onKill = nullptr; }

// The very end belongs to the last pass.
int Motion::PassAt(double sinceDelay) const {
  if (duration == 0) return passes == endless ? 0 : passes - 1;
  const int pass = static_cast<int>((sinceDelay + hair) / duration);
  return passes == endless ? pass : std::min(pass, passes - 1);
}

double Motion::Way(double sinceDelay, int pass) const {
  double share = duration == 0 ? 1 : std::clamp(sinceDelay / duration - pass, 0.0, 1.0);
  if (GoesBack(pass)) share = 1 - share;
  if (curve) return curve->At(static_cast<float>(share));
  return ease == Ease::Linear ? share : Apply(ease, static_cast<float>(share));
}

// Answers whether to go on: the function may end this movement or put it elsewhere in time. It may also put
// another function in its own place, so it isn't run where it is kept.
bool Motion::Call(std::function<void()>& slot) {
  if (!slot) return true;
  const double before = time;
  std::function<void()> call = std::exchange(slot, nullptr);
  Guard(call);
  if (IsOver()) return false;
  if (!slot) slot = std::move(call);
  return time == before;
}

// Moves one value from its start to its end.
class ValueMotion final : public Motion {
 public:
  ValueMotion(float duration, std::function<void(float)> move) : Motion(duration), move(std::move(move)) {}

  void Release() override {
    Motion::Release();
    move = nullptr;
  }

 private:
  void Play(double sinceDelay, bool show) override;

  std::function<void(float)> move;
};

void ValueMotion::Play(double sinceDelay, bool show) {
  if (!show || !move) return;
  const int pass = PassAt(sinceDelay);
  const auto way = static_cast<float>(Way(sinceDelay, pass));
  try {
    move(loop == Loop::Add ? way + pass : way);
  } catch (...) {
    ReportUncaught(std::current_exception());
    Finish();
  }
}

// Movements side by side and one after another. Calls and pauses are parts too, without a value.
class SequenceMotion final : public Motion {
 public:
  SequenceMotion() : Motion(0) { ease = Ease::Linear; }

  void Insert(double at, std::shared_ptr<Motion> part);
  void Shift(double seconds);
  double LastAt() const { return lastAt; }

  double NextCall() const override;
  void SkipPasses() override;
  void Hush() override;
  void Reset() override;
  bool IsEmpty() const override { return parts.empty(); }
  void DropOrphans() override;
  void Drop() override;
  void Release() override;

 private:
  struct Part {
    double at;
    std::shared_ptr<Motion> motion;
  };

  void Play(double sinceDelay, bool show) override;
  void FinishParts() override;

  void Forwards(double to, bool show);
  void Backwards(double to);
  void ResetParts();
  double NextPartCall() const;

  std::vector<Part> parts;  // by their beginnings, then as they were added
  double lastAt = 0;        // where the part added last begins
  int pass = 0;
  double now = 0;  // within the pass; an ease may also turn it back
};

void SequenceMotion::Insert(double at, std::shared_ptr<Motion> part) {
  if (part->passes == endless) part->passes = 1;
  part->isPart = true;
  part->paused = false;
  duration = std::max(duration, at + part->End());
  lastAt = at;
  const auto next = std::upper_bound(parts.begin(), parts.end(), at,
                                     [](double time, const Part& other) { return time < other.at; });
  parts.insert(next, {at, std::move(part)});
}

void SequenceMotion::Shift(double seconds) {
  for (Part& part : parts) part.at += seconds;
  duration += seconds;
}

void SequenceMotion::Play(double sinceDelay, bool show) {
  const int wanted = PassAt(sinceDelay);
  const double present = time;
  while (pass < wanted) {
    GoesBack(pass) ? Backwards(0) : Forwards(duration, false);
    if (IsOver() || time != present) return;
    pass++;
    if (!GoesBack(pass)) ResetParts();
  }
  if (pass > wanted) {
    Backwards(0);
    for (Part& part : parts) part.motion->Hush();
    pass = wanted;
  }
  const double to = std::clamp(Way(sinceDelay, pass), 0.0, 1.0) * duration;
  to < now ? Backwards(to) : Forwards(to, show);
}

// From one call to the next, so that all of them come in the order of their times.
void SequenceMotion::Forwards(double to, bool show) {
  const double present = time;
  for (bool there = false; !there;) {
    now = std::min(NextPartCall(), to);
    there = now > to - hair;
    if (there) now = to;
    for (std::size_t i = 0; i < parts.size() && parts[i].at < now + hair; i++) {
      parts[i].motion->Advance(std::max(now - parts[i].at, 0.0), show && there);
      if (IsOver() || time != present) return;
    }
  }
}

void SequenceMotion::Backwards(double to) {
  now = to;
  for (std::size_t i = parts.size(); i-- > 0;) parts[i].motion->Retreat(to - parts[i].at);
}

void SequenceMotion::ResetParts() {
  now = 0;
  for (std::size_t i = parts.size(); i-- > 0;) parts[i].motion->Reset();
}

double SequenceMotion::NextPartCall() const {
  double next = never;
  for (const Part& part : parts) next = std::min(next, part.at + part.motion->NextCall());
  return next;
}

double SequenceMotion::NextCall() const {
  const double next = Motion::NextCall();
  const bool isEven = ease == Ease::Linear && !curve && !GoesBack(pass);
  return begun && isEven ? std::min(next, delay + pass * duration + NextPartCall()) : next;
}

void SequenceMotion::SkipPasses() {
  const int left = passes == endless ? 1 : passes - pass;
  passes = pass + (loop == Loop::YoYo && left % 2 == 0 ? 2 : 1);
  for (Part& part : parts) part.motion->SkipPasses();
}

void SequenceMotion::Hush() {
  Motion::Hush();
  for (Part& part : parts) part.motion->Hush();
}

void SequenceMotion::Reset() {
  ResetParts();
  pass = 0;
  time = 0;
  Motion::Reset();
}

void SequenceMotion::DropOrphans() {
  if (IsOver()) return;
  for (std::size_t i = 0; i < parts.size(); i++) parts[i].motion->DropOrphans();
}

void SequenceMotion::FinishParts() {
  for (std::size_t i = 0; i < parts.size(); i++) parts[i].motion->Finish();
}

void SequenceMotion::Drop() {
  Motion::Drop();
  for (Part& part : parts) part.motion->Drop();
}

void SequenceMotion::Release() {
  Motion::Release();
  for (Part& part : parts) part.motion->Release();
}

// The handle

static bool IsRunning(const std::shared_ptr<Motion>& motion) { return motion && !motion->IsOver(); }

Tween Tween::Ease(Vexo::Ease ease) const {
  if (!motion) return *this;
  motion->ease = ease;
  motion->curve.reset();
  return *this;
}

Tween Tween::Ease(Curve curve) const {
  if (motion) motion->curve = std::move(curve);
  return *this;
}

Tween Tween::Delay(float seconds) const {
  if (motion) motion->delay = std::max(seconds, 0.0f);
  return *this;
}

Tween Tween::Loops(int passes, Loop loop) const {
  if (!motion) return *this;
  motion->passes = passes == endless ? endless : std::max(passes, 1);
  motion->loop = loop;
  return *this;
}

Tween Tween::On(Handle<const HandleTarget> newOwner) const {
  if (motion) motion->owner = std::move(newOwner);
  return *this;
}

Tween Tween::On(Lifetime& lifetime) const {
  if (motion)
    motion->lifetimeEnd =
        lifetime.Token().OnCancel([weak = std::weak_ptr(motion)] { Tween(weak.lock()).Kill(); });
  return *this;
}

Tween Tween::OnStart(std::function<void()> call) const {
  if (IsRunning(motion)) motion->onStart = std::move(call);
  return *this;
}

Tween Tween::OnUpdate(std::function<void()> call) const {
  if (IsRunning(motion)) motion->onUpdate = std::move(call);
  return *this;
}

Tween Tween::OnComplete(std::function<void()> call) const {
  if (IsRunning(motion)) motion->onComplete = std::move(call);
  return *this;
}

Tween Tween::OnKill(std::function<void()> call) const {
  if (IsRunning(motion)) motion->onKill = std::move(call);
  return *this;
}

static SequenceMotion& AsSequence(Motion& motion) {
  if (auto* sequence = dynamic_cast<SequenceMotion*>(&motion)) return *sequence;
  throw Error("Only what Sequence() made takes parts");
}

// A part that only takes time.
static std::shared_ptr<Motion> Nothing(float seconds) {
  return std::make_shared<ValueMotion>(seconds, nullptr);
}

Tween Tween::Append(Tween part) const {
  return motion ? InsertPart(motion->duration, std::move(part.motion)) : *this;
}

Tween Tween::Join(Tween part) const {
  return motion ? InsertPart(AsSequence(*motion).LastAt(), std::move(part.motion)) : *this;
}

Tween Tween::Insert(float at, Tween part) const { return InsertPart(at, std::move(part.motion)); }

Tween Tween::AppendCall(std::function<void()> call) const {
  return motion ? InsertCall(motion->duration, std::move(call)) : *this;
}

Tween Tween::InsertCall(double at, std::function<void()> call) const {
  const std::shared_ptr<Motion> part = Nothing(0);
  part->onComplete = std::move(call);
  return InsertPart(at, part);
}

Tween Tween::AppendPause(float seconds) const {
  return motion ? InsertPart(motion->duration, Nothing(seconds)) : *this;
}

Tween Tween::PrependPause(float seconds) const {
  if (!IsRunning(motion)) return *this;
  AsSequence(*motion).Shift(seconds);
  return InsertPart(0, Nothing(seconds));
}

Tween Tween::InsertPart(double at, std::shared_ptr<Motion> part) const {
  if (IsRunning(motion) && IsRunning(part)) AsSequence(*motion).Insert(at, std::move(part));
  return *this;
}

void Tween::Complete() const {
  if (motion) motion->Complete();
}

void Tween::Kill() const {
  if (motion) motion->Finish();
}

void Tween::Pause() const {
  if (IsOnItsOwn()) motion->paused = true;
}

void Tween::Resume() const {
  if (IsOnItsOwn()) motion->paused = false;
}

void Tween::Restart(bool withDelay) const {
  if (!IsOnItsOwn()) return;
  motion->Restart(withDelay ? 0 : motion->delay);
  motion->paused = false;
}

void Tween::Rewind() const {
  if (!IsOnItsOwn()) return;
  motion->Restart(0);
  motion->paused = true;
}

static Task<> WaitForEnd(std::shared_ptr<Motion> motion, CancelToken token) {
  token.Check();
  if (!motion) co_return;
  const CancelRegistration cancelling = token.OnCancel([motion] { motion->Complete(); });
  if (!motion->ended) motion->ended.emplace();
  co_await *motion->ended;
  token.Check();
}

Task<> Tween::Wait(CancelToken token) const {
  const bool moves = Playing() && !motion->IsEmpty();
  return WaitForEnd(moves ? motion : nullptr, std::move(token));
}

bool Tween::Active() const { return IsRunning(motion); }

bool Tween::Playing() const { return IsOnItsOwn() && !motion->paused; }

bool Tween::IsOnItsOwn() const { return IsRunning(motion) && !motion->isPart; }

Tween Sequence() { return Run::Current().Get<Tweens>().Add(std::make_shared<SequenceMotion>()); }

Tween TweenWay(float duration, std::function<void(float way)> move) {
  return Run::Current().Get<Tweens>().Add(std::make_shared<ValueMotion>(duration, std::move(move)));
}

Tweens::Tweens(Run& run) {
  run.On(Stage::Tweens, [this, &run] { Step(run.Delta()); });
  // Tweens of destroyed objects end before those objects are freed, since their callbacks may use them.
  run.On(
      Stage::End, [this] { DropOrphans(); }, Order::First);
  run.OnClose(Closing::Tweens, [this] { Drop(); });
}

Tweens::~Tweens() {
  for (const std::shared_ptr<Motion>& motion : motions) motion->Release();
}

Tween Tweens::Add(std::shared_ptr<Motion> motion) {
  motions.push_back(motion);
  return Tween(std::move(motion));
}

void Tweens::Step(double seconds) {
  const std::size_t count = motions.size();  // what is added meanwhile waits for the next frame
  for (std::size_t i = 0; i < count; i++) {
    Motion& motion = *motions[i];
    if (!motion.IsOver() && !motion.isPart && !motion.paused) motion.Advance(motion.Time() + seconds, true);
  }
  std::erase_if(motions, [](const std::shared_ptr<Motion>& motion) {
    if (motion->isPart) return true;
    if (!motion->IsOver()) return false;
    motion->Release();
    return true;
  });
}

void Tweens::DropOrphans() {
  for (std::size_t i = 0; i < motions.size(); i++) motions[i]->DropOrphans();
}

void Tweens::Drop() {
  for (const std::shared_ptr<Motion>& motion : motions) motion->Drop();
}

std::size_t Tweens::Count() const {
  return std::count_if(motions.begin(), motions.end(), [](const std::shared_ptr<Motion>& motion) {
    return !motion->isPart && !motion->IsOver();
  });
}

}  // namespace Vexo
