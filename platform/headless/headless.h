#pragma once

#include <functional>
#include <mutex>
#include <source_location>
#include <string>
#include <string_view>
#include <vector>

#include "platform/application.h"
#include "platform/base/log.h"
#include "platform/device/temporary_folder.h"
#include "platform/scene/scenes.h"

namespace Vexo {

// Headless runs the whole application without a window, for tests and tools. HeadlessSetup configures it.

struct HeadlessSetup {
  // An empty path means a temporary folder. Use a device folder again to simulate the next start on that
  // device. Two devices may share a server folder.
  std::filesystem::path deviceFolder, serverFolder;
  std::filesystem::path contentFolder = ContentBesideProgram();
  PhoneFacts phone;
  Vec2 screen{1080, 1920};
  Rect safeArea{};  // without a size: the whole screen
  std::string zone = "UTC";
  DateTime start = DateTime::Of({2026, 3, 2, 9, 0, 0}, TimeKind::Utc);
  std::uint64_t seed = 1;  // for CosmeticRandom
};

// Remembers the lines of the log for as long as it lives.
class LogBook {
 public:
  LogBook();
  ~LogBook();
  LogBook(const LogBook&) = delete;
  LogBook& operator=(const LogBook&) = delete;

  // Returns the lines after the first `skipped` ones.
  std::vector<LogLine> Lines(std::size_t skipped = 0) const;
  // Returns the texts of all lines of one kind.
  std::vector<std::string> Lines(LogKind kind) const;

 private:
  mutable std::mutex mutex;
  std::vector<LogLine> lines;
  std::uint64_t listener;
};

// Counts what a run holds, in order to find leaks. The counts must be the same after ten restarts as after
// one.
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
  const TemporaryFolder folder;
  LogBook log;
  SteppedClock clock;
  Process process;
  LocalServer& server = process.server;  // answers all web addresses
  Device& device = process.device;
  Content& content = process.content;
  EmbeddedServices& services = process.services;
  Application application{process};

  explicit Headless(HeadlessSetup setup = HeadlessSetup());
  ~Headless() override;

  // Runs one frame. Throws if the game logged an error, unless `errorsAreExpected` is set.
  void Step(double seconds = 1.0 / 60);
  void Run(double seconds);
  // Runs frames until the test is true. After `limit` seconds it throws an error that tells what is still
  // going on.
  void RunUntil(const std::function<bool()>& test, double limit = 10,
                std::source_location place = std::source_location::current());
  bool errorsAreExpected = false;
  // Changes the date as a player can in the device's settings.
  void MoveClock(Span span) { clock.Turn(span); }

  // Adds a document at the address, where it overrides an authored one.
  Asset<Template> PutScene(std::string address, std::string_view json);
  // Searches all loaded scenes for a path such as "Shop/Title". Returns null when there is no such object.
  Object* Find(std::string_view path) const;
  // Returns a component of the object at the path. Throws when either is missing.
  template <class T>
  T& Get(std::string_view path) const {
    if (T* found = Existing(path).Get<T>()) return *found;
    throw NotFound("\"" + std::string(path) + "\" has no " + TypeName<T>());
  }
  Holdings Count() const;
  // Returns all texts on the canvases, from back to front, without their tags.
  std::vector<std::string> ShownTexts() const;

  // The addresses of all recordings that began to play, in order.
  std::vector<std::string> sounds;

  // Taps the screen. The finger must reach the middle of the object: if that is covered or input is blocked,
  // Tap throws an error that names what is in the way.
  void Tap(std::string_view path) { Tap(Existing(path)); }
  void Tap(const Object& object);
  void Tap(Vec2 point);
  // These take effect in the next step. Points are pixels from the lower left corner.
  void Press(Vec2 point, int finger = 0) const;
  void Move(Vec2 point, int finger = 0) const;
  void Lift(Vec2 point, int finger = 0) const;

  // These record what the game asked the window to do.
  std::vector<std::string> openedUrls;
  std::string clipboard;
  std::vector<std::filesystem::path> capturedFiles;  // the files stay empty, since nothing is drawn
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

}  // namespace Vexo
