#pragma once

#include <array>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/enumeration.h"
#include "platform/base/event.h"
#include "platform/base/vector.h"

namespace Vexo {

// Phone is the game's view of the device: screen, keys, language, pausing and quitting. The window feeds it,
// and does the work behind it as its Host.

// The things that only the window can do for the game. In tests, Headless implements them.
class Host {
 public:
  virtual ~Host() = default;
  virtual void OpenUrl(const std::string& url) = 0;
  virtual void WriteClipboard(const std::string& text) = 0;
  virtual bool IsNetworkReachable() const = 0;
  // Saves the next picture drawn.
  virtual void CaptureScreen(const std::filesystem::path& file) = 0;
  // Shows a plain page over the game, in place of another program's screen. Calls `closed` when the player
  // leaves it.
  virtual void ShowPage(const std::string& title, const std::string& text, std::function<void()> closed) = 0;
};

// The screen, measured in pixels from its lower left corner. The game sets `targetFrameRate` and
// `staysAwake`, and the window follows them.
class Screen {
 public:
  Vec2 Size() const { return size; }
  // The part without notches, rounded corners and system bars.
  Rect SafeArea() const { return safeArea; }
  // The host calls this at the beginning of a frame.
  void Resize(Vec2 newSize, Rect newSafeArea);

  Event<> resized;
  int targetFrameRate = 60;
  bool staysAwake = false;

 private:
  Vec2 size{1080, 1920};
  Rect safeArea{0, 0, 1080, 1920};
};

// Escape is the phone's back key; the others serve debugging.
ENUMERATION(Key, Plain, Escape, D, T, Left, Right);

class Keys {
 public:
  bool WentDown(Key key) const { return Now(key).wentDown; }
  bool IsHeld(Key key) const { return Now(key).held; }

  // The host calls Press and Release before a frame, and EndFrame after it.
  void Press(Key key) { states[static_cast<std::size_t>(key)] = {.wentDown = true, .held = true}; }
  void Release(Key key) { states[static_cast<std::size_t>(key)].held = false; }
  void EndFrame() {
    for (State& state : states) state.wentDown = false;
  }

 private:
  struct State {
    bool wentDown = false;
    bool held = false;
  };
  const State& Now(Key key) const { return states[static_cast<std::size_t>(key)]; }

  std::array<State, 5> states;
};

// Unknown stands for every language that the game doesn't speak.
ENUMERATION(SystemLanguage, ByName, Unknown, English, German, French, Dutch, Italian, Spanish, Portuguese);

// What the device tells of itself.
struct PhoneFacts {
  SystemLanguage language = SystemLanguage::English;
  std::string region = "US";
  std::string platform = "Android";
  std::string platformVersion;
  // The command line, without the program's name.
  std::vector<std::string> arguments;

  bool HasArgument(std::string_view argument) const;
  // Tells whether the game was started with the aids for developers.
  bool IsInEditor() const { return HasArgument("--editor"); }
};

// Reads the facts of this machine and process.
PhoneFacts ReadPhoneFacts(int argumentCount, const char* const* arguments);
bool HasNetwork();

class Phone {
 public:
  Phone(Host& host, PhoneFacts facts) : facts(std::move(facts)), host(host) {}

  const PhoneFacts facts;
  Screen screen;
  Keys keys;

  // These events are raised at the beginning of a frame. That frame is finished before the phone suspends or
  // ends the process, so whatever a listener saves reaches the disk.
  Event<bool> paused;
  Event<bool> focused;
  Event<> quitting;

  // Tells whether there is mobile data or a local network. Our servers may still be unreachable.
  bool IsNetworkReachable() const { return host.IsNetworkReachable(); }
  // Opens only web pages, mail drafts and the store, because the addresses come from remote documents.
  void OpenUrl(const std::string& url);
  void WriteClipboard(const std::string& text) { host.WriteClipboard(text); }
  // The file appears some frames later.
  void CaptureScreen(const std::filesystem::path& file) { host.CaptureScreen(file); }
  // Ends the game after the next frame.
  void Quit();

  // The host calls these. The events are raised at the beginning of the next frame.
  void Pause(bool isPaused);
  void Focus(bool hasFocus);
  void ForgetListeners();

 private:
  Host& host;
};

}  // namespace Vexo
