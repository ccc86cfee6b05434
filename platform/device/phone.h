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

namespace Vexo::Platform {

// What only the window can do for the game, or the test that stands in for it.
class Host {
 public:
  virtual ~Host() = default;
  virtual void OpenUrl(const std::string& url) = 0;
  virtual void WriteClipboard(const std::string& text) = 0;
  virtual bool IsNetworkReachable() const = 0;
  // Saves the next picture drawn.
  virtual void CaptureScreen(const std::filesystem::path& file) = 0;
  // A plain page over everything, in place of another program's screens. Calls `closed` when the player
  // leaves it.
  virtual void ShowPage(const std::string& title, const std::string& text, std::function<void()> closed) = 0;
};

// In pixels, counted from the bottom left corner. The last two members are wishes that the window follows.
class Screen {
 public:
  Vec2 Size() const { return size; }
  // The part without notches, rounded corners and system bars.
  Rect SafeArea() const { return safeArea; }
  // For the host, at the beginning of a frame.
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

  // For the host, before a frame and after it.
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
  // Those of the command line, without the program's name.
  std::vector<std::string> arguments;

  bool HasArgument(std::string_view argument) const;
  // Runs on a developer's desk, with what only serves there.
  bool IsInEditor() const { return HasArgument("--editor"); }
};

// Of this machine and process.
PhoneFacts ReadPhoneFacts(int argumentCount, const char* const* arguments);
bool HasNetwork();

// The phone as the game sees it.
class Phone {
 public:
  Phone(Host& host, PhoneFacts facts) : facts(std::move(facts)), host(host) {}

  const PhoneFacts facts;
  Screen screen;
  Keys keys;

  // Raised at the beginning of a frame. That frame is finished before the phone puts the process to sleep or
  // ends it, so what a listener saves is on disk.
  Event<bool> paused;
  Event<bool> focused;
  Event<> quitting;

  // In any way, by mobile data or a local network. Says nothing of our servers.
  bool IsNetworkReachable() const { return host.IsNetworkReachable(); }
  // Addresses come from remote documents: only web pages, mail drafts and the store are opened.
  void OpenUrl(const std::string& url);
  void WriteClipboard(const std::string& text) { host.WriteClipboard(text); }
  // The file appears some frames later.
  void CaptureScreen(const std::filesystem::path& file) { host.CaptureScreen(file); }
  // The next frame is the last.
  void Quit();

  // For the host. The listeners hear of it at the beginning of the next frame.
  void Pause(bool isPaused);
  void Focus(bool hasFocus);
  void ForgetListeners();

 private:
  Host& host;
};

}  // namespace Vexo::Platform
