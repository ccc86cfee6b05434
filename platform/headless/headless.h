#pragma once

#include <functional>
#include <mutex>
#include <source_location>
#include <string>
#include <string_view>
#include <vector>

#include "platform/application.h"
#include "platform/base/log.h"
#include "platform/scene/scenes.h"

namespace Vexo::Platform {

struct HeadlessSetup {
  // Left empty they are fresh, and gone afterwards. The same device folder again is the next start on that
  // device; another device may share its server folder.
  std::filesystem::path deviceFolder, serverFolder;
  std::filesystem::path contentFolder = ContentBesideProgram();
  PhoneFacts phone;
  Vec2 screen{1080, 1920};
  Rect safeArea{};  // without a size: the whole screen
  std::string zone = "UTC";
  DateTime start = DateTime::Of({2026, 3, 2, 9, 0, 0}, TimeKind::Utc);
  std::uint64_t seed = 1;  // of looks
};

// Remembers the lines of the log for as long as it lives.
class LogBook {
 public:
  LogBook();
  ~LogBook();
  LogBook(const LogBook&) = delete;
  LogBook& operator=(const LogBook&) = delete;

  // Without the first `skipped` ones.
  std::vector<LogLine> Lines(std::size_t skipped = 0) const;
  // The conditions of all lines of one kind.
  std::vector<std::string> Lines(LogKind kind) const;

 private:
  mutable std::mutex mutex;
  std::vector<LogLine> lines;
  std::uint64_t listener;
};

// What a run holds on to. The same after ten restarts as after one.
struct Holdings {
  std::size_t tasks = 0, tweens = 0, objects = 0, assets = 0, catalogs = 0, logListeners = 0;

  bool operator==(const Holdings&) const = default;
  std::string Text() const;
};

// The application without window, loudspeaker and waiting, for tests and tools: the same code, stepped frame
// by frame. All clocks move only by steps, so a minute takes no time.
//
//   Headless app;
//   app.PutScene("Shop", R"({"name": "Shop", …})");
//   app.RunUntil([&] { return app.Find("Shop/Title") != nullptr; });
//
// Making one begins a new process as far as the game can tell. One lives at a time.
class Headless final : public Host {
 public:
  const std::filesystem::path folder;  // a fresh one, gone afterwards
  LogBook log;
  SteppedClock clock;
  Process process;
  LocalServer& server = process.server;  // of all web addresses
  Device& device = process.device;
  Content& content = process.content;
  EmbeddedServices& services = process.services;
  Application application{process};

  explicit Headless(HeadlessSetup setup = HeadlessSetup());
  ~Headless() override;

  // One frame. Throws when the game logged an error meanwhile, unless that is expected.
  void Step(double seconds = 1.0 / 60);
  void Run(double seconds);
  // Throws, and tells what is still going on, when the test isn't true after `limit` seconds.
  void RunUntil(const std::function<bool()>& test, double limit = 10,
                std::source_location place = std::source_location::current());
  bool errorsAreExpected = false;
  // As a player does who sets the device's clock.
  void MoveClock(Span span) { clock.Turn(span); }

  // Puts a document in the place of an authored one.
  Asset<Template> PutScene(std::string address, std::string_view json);
  // "Shop/Title", through all loaded scenes. None when there is no such object.
  Object* Find(std::string_view path) const;
  // The component of an object that must be there.
  template <class T>
  T& Get(std::string_view path) const {
    if (T* found = Existing(path).Get<T>()) return *found;
    throw NotFound("\"" + std::string(path) + "\" has no " + TypeName<T>());
  }
  Holdings Count() const;
  // All words on the canvases, from back to front, without their tags.
  std::vector<std::string> ShownTexts() const;

  // The addresses of all recordings that began to play, in order.
  std::vector<std::string> sounds;

  // A finger on the screen. It must reach the middle of what is tapped: if that is covered, or touches are
  // stopped, these throw and name what is in the way.
  void Tap(std::string_view path) { Tap(Existing(path)); }
  void Tap(const Object& object);
  void Tap(Vec2 point);
  // These wait for the next step. Points are pixels from the lower left corner.
  void Press(Vec2 point, int finger = 0) const;
  void Move(Vec2 point, int finger = 0) const;
  void Lift(Vec2 point, int finger = 0) const;

  // What the game asked the window for.
  std::vector<std::string> openedUrls;
  std::string clipboard;
  std::vector<std::filesystem::path> capturedFiles;  // stay empty: nothing is drawn here
  struct Page {
    std::string title, text;
    std::function<void()> close;
  };
  std::vector<Page> pages;
  bool hasNetwork = true;

 private:
  void OpenUrl(const std::string& url) override { openedUrls.push_back(url); }
  void WriteClipboard(const std::string& text) override { clipboard = text; }
  bool IsNetworkReachable() const override { return hasNetwork; }
  void CaptureScreen(const std::filesystem::path& file) override { capturedFiles.push_back(file); }
  void ShowPage(const std::string& title, const std::string& text, std::function<void()> closed) override {
    pages.push_back({title, text, std::move(closed)});
  }

  Object& Existing(std::string_view path) const;
  void CheckLog();
  void Listen();

  std::size_t checkedLines = 0;
  std::uint64_t lastSound = 0;
};

}  // namespace Vexo::Platform
