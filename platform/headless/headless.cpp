/*
 * Runs the application without a window and lets a test act on it and look into it. Step is the
 * centre: it moves the clock, runs one frame, notes new sounds and throws if an error was logged.
 * Run, RunUntil and Tap all advance through Step, so that check covers their frames too. Searches,
 * counts and touches go to the run that is current at the time of the call, so they keep working
 * after a restart.
 */
#include "platform/headless/headless.h"

#include <fmt/format.h>
#include <stdlib.h>
#include <time.h>

#include <map>

#include "platform/base/random.h"
#include "platform/canvas/canvas.h"
#include "platform/canvas/text.h"
#include "platform/canvas/touches.h"
#include "platform/motion/tween.h"
#include "platform/sound/sounds.h"

namespace Vexo {

namespace fs = std::filesystem;

LogBook::LogBook()
    : listener(AddLogListener([this](const LogLine& line) {
        // Writing and copying use the same mutex, so a line logged on another thread cannot move
        // the list during a copy.
        std::lock_guard lock(mutex);
        lines.push_back(line);
      })) {}

// The listener points to this object, so it must go before the list and the mutex do.
LogBook::~LogBook() { RemoveLogListener(listener); }

std::vector<LogLine> LogBook::Lines(std::size_t skipped) const {
  std::lock_guard lock(mutex);
  // The cap keeps the start within the list: with 8 lines and 10 skipped, the result is empty.
  return {lines.begin() + static_cast<std::ptrdiff_t>(std::min(skipped, lines.size())), lines.end()};
}

std::vector<std::string> LogBook::Lines(LogKind kind) const {
  std::vector<std::string> conditions;
  // Lines takes the lock itself and returns a copy. Locking here as well would lock the same mutex
  // twice.
  for (const LogLine& line : Lines())
    if (line.kind == kind) conditions.push_back(line.condition);
  return conditions;
}

std::string Holdings::Text() const {
  return fmt::format("{} tasks, {} tweens, {} objects, {} assets, {} catalogs, {} listeners of the log",
                     tasks, tweens, objects, assets, catalogs, logListeners);
}

// A headless run need not survive a power cut, so the stores in these folders do not wait for the disk.
static ProcessFolders PrepareFolders(const HeadlessSetup& setup, const fs::path& own) {
  // This runs while the arguments for `process` are prepared, so the flag is set before the
  // process is constructed.
  KeyValueStore::flushesToDisk = false;
  const fs::path server = setup.serverFolder.empty() ? own / "server" : setup.serverFolder;
  return {.device = setup.deviceFolder.empty() ? own / "device" : setup.deviceFolder,
          .server = server,
          .hosts = server / "hosts",
          .content = setup.contentFolder,
          .packed = setup.contentFolder,
          .tests = own};
}

Headless::Headless(HeadlessSetup setup)
    : clock(setup.start),
      process(PrepareFolders(setup, folder.Path()), clock, *this, std::move(setup.phone)) {
  // Only the width decides: with a width of zero the rest of the safe area is ignored.
  const bool isWhole = setup.safeArea.width == 0;
  device.phone.screen.Resize(setup.screen,
                             isWhole ? Rect{0, 0, setup.screen.x, setup.screen.y} : setup.safeArea);
  SeedCosmeticRandom(setup.seed);
  // The 1 replaces a zone that is already set, and tzset makes the C library take over the new
  // value.
  setenv("TZ", setup.zone.c_str(), 1);
  tzset();
  SetLogToConsole(false);
}

Headless::~Headless() { SetLogToConsole(true); }

void Headless::Step(double seconds) {
  // The clock moves first, so the frame already sees the new time.
  clock.Step(seconds);
  application.Frame(seconds);
  // Sounds are noted before the log is checked, so they are recorded even if the check throws.
  Listen();
  CheckLog();
}

// The map sorts new voices by id, and `lastSound` keeps those still playing from being noted
// twice. If it is 4 and the voices are 7, 3 and 5, then 5 and 7 are noted and it becomes 7.
void Headless::Listen() {
  std::map<std::uint64_t, std::string> begun;
  for (const Voice& voice : Vexo::Run::Current().Get<Sounds>().Voices())
    if (voice.id > lastSound) begun[voice.id] = voice.clip->Name();
  for (const auto& [id, name] : begun) sounds.push_back(name);
  if (!begun.empty()) lastSound = begun.rbegin()->first;
}

void Headless::Run(double seconds) {
  // The end lies a microsecond early, so that a small rounding error in the sum of sixty steps
  // does not add another frame to Run(1).
  for (const double end = clock.RealTime() + seconds - 1e-6; clock.RealTime() < end;) Step();
}

void Headless::RunUntil(const std::function<bool()>& test, double limit, std::source_location place) {
  // The test is asked before the time is compared, so it may still succeed after the last step. If
  // it is true at once, no frame runs.
  for (const double end = clock.RealTime() + limit; !test(); Step())
    if (clock.RealTime() >= end) {
      std::string text = fmt::format("{}:{}: still not after {} s. There are {}", place.file_name(),
                                     place.line(), limit, Count().Text());
      const std::vector<LogLine> lines = log.Lines();
      // Shows the last five lines: of 8, those from index 3. The comparison keeps the unsigned
      // subtraction from wrapping round when there are fewer.
      for (std::size_t i = lines.size() > 5 ? lines.size() - 5 : 0; i < lines.size(); i++)
        text += fmt::format("\n  {}: {}", NameOf(lines[i].kind), lines[i].condition);
      throw Error(text);
    }
}

Asset<Template> Headless::PutScene(std::string address, std::string_view json) {
  Template scene(Json::Parse(json, address), address, content);
  return content.Put(std::move(address), std::move(scene));
}

Object* Headless::Find(std::string_view path) const {
  for (const Scene* scene : Vexo::Run::Current().Get<Scenes>().All())
    if (Object* found = scene->Find(path)) return found;
  return nullptr;
}

Object& Headless::Existing(std::string_view path) const {
  if (Object* found = Find(path)) return *found;
  std::string_view above = path;
  // Shortens the path to name the nearest parent that exists: for "Shop/Bar/Title" it tries
  // "Shop/Bar", then "Shop".
  while (above.find('/') != std::string_view::npos) {
    above = above.substr(0, above.rfind('/'));
    if (Find(above)) throw NotFound(fmt::format("There is no \"{}\", only \"{}\"", path, above));
  }
  throw NotFound(fmt::format("There is no \"{}\"", path));
}

Holdings Headless::Count() const {
  Vexo::Run& run = Vexo::Run::Current();
  return {.tasks = run.SuspendedTasks(),
          .tweens = run.Get<Tweens>().Count(),
          .objects = run.Get<Scenes>().CountObjects(),
          .assets = content.LoadedAssets(),
          .catalogs = content.Catalogs().size(),
          .logListeners = LogListenerCount()};
}

std::vector<std::string> Headless::ShownTexts() const {
  std::vector<std::string> texts;
  for (const Canvas* canvas : Vexo::Run::Current().Get<Canvases>().InOrder())
    for (const Text* text : canvas->Owner().AllBelow<Text>())
      if (text->IsRunning() && !text->GetText().empty()) texts.push_back(PlainText(text->GetText()));
  return texts;
}

void Headless::Tap(const Object& object) {
  const Vec2 middle = object.ToWorld(Vec3(object.LocalRect().Centre())).XY();
  const std::string reason = Vexo::Run::Current().Get<Touches>().WhatHinders(object, middle);
  if (!reason.empty()) throw Error(reason);
  Tap(middle);
}

void Headless::Tap(Vec2 point) {
  Press(point);
  // The finger is down for one frame and up in the next, so a tap takes two frames.
  Step();
  Lift(point);
  Step();
}

void Headless::Press(Vec2 point, int finger) const {
  Vexo::Run::Current().Get<Touches>().Press(finger, point);
}
void Headless::Move(Vec2 point, int finger) const { Vexo::Run::Current().Get<Touches>().Move(finger, point); }
void Headless::Lift(Vec2 point, int finger) const { Vexo::Run::Current().Get<Touches>().Lift(finger, point); }

void Headless::CheckLog() {
  for (const LogLine& line : log.Lines(checkedLines)) {
    // Counted before the check, so an error that a test catches is not thrown again by the next
    // step. Expected errors are counted too and do not come up later.
    checkedLines++;
    const bool isError =
        line.kind == LogKind::Error || line.kind == LogKind::Assert || line.kind == LogKind::Exception;
    if (isError && !errorsAreExpected) throw Error("The game logged an error: " + line.condition);
  }
}

}  // namespace Vexo
