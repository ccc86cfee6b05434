#pragma once

#include <filesystem>
#include <memory>
#include <vector>

#include "platform/application.h"
#include "platform/sdl/drawing.h"
#include "platform/sdl/loudspeaker.h"

union SDL_Event;

namespace Vexo::Platform {

struct WindowSetup {
  std::string title = "The Travelling Paper Theatre";
  PhoneFacts phone;
  std::filesystem::path folder;  // what is remembered; left empty it lies among the user's data
  bool keepsNothing = false;  // for tools: a temporary folder instead, so that they can run beside the game

  // Instead of a window: what would be seen is written into this folder, every `pictureEvery` seconds of the
  // game, until `pictureSeconds` are over. No time is waited for.
  std::filesystem::path pictures;
  double pictureEvery = 0.5, pictureSeconds = 10;
  Vec2 pictureSize{1080, 1920};
  // Instead of a window, for a device test: only what the game itself captures is drawn.
  bool isUnattended = false;

  bool IsSeen() const { return pictures.empty() && !isUnattended; }
};

// The game on a desk: a window in the shape of a phone, with mouse, fingers, keys and loudspeaker.
//
//   Window window({.phone = ReadPhoneFacts(count, arguments)});
//   window.application->Start();
//   while (window.Frame()) {
//   }
class Window final : public Host {
 public:
  explicit Window(WindowSetup setup);
  ~Window() override;

  // Shows one frame. False when the player has closed the window, or the game has ended.
  bool Frame();

 private:
  struct Sdl;

  void OpenUrl(const std::string& url) override;
  void WriteClipboard(const std::string& text) override;
  bool IsNetworkReachable() const override { return HasNetwork(); }
  void CaptureScreen(const std::filesystem::path& file) override { captures.push_back(file); }
  void ShowPage(const std::string& title, const std::string& text, std::function<void()> closed) override;

  void StepClock();
  void Draw();
  void FollowWishes() const;
  void ReadEvents();
  void Handle(const SDL_Event& event);
  void HandleKey(const SDL_Event& event);
  void HandleFinger(const SDL_Event& event);
  void HandleWindow(const SDL_Event& event);
  void Fit();
  // From the window's points to pixels of the game's screen.
  Vec2 PointOf(float x, float y) const;

  const WindowSetup setup;
  const SystemClock wallClock;  // It is made first, so that it counts the whole start.
  std::unique_ptr<Sdl> sdl;
  Drawing drawing;
  std::unique_ptr<Loudspeaker> loudspeaker;  // none when only pictures are wanted
  std::unique_ptr<Clock> clock;

 public:
  Process process;
  std::unique_ptr<Application> application;

 private:
  DrawList list;
  Rect area;  // of the window, where the game is shown
  double lastWallTime = 0;
  double lastTime = 0, nextPicture = 0;
  int pictureNumber = 0;
  bool isHidden = false;
  static constexpr std::int64_t nobody = -1;
  std::vector<std::int64_t>
      fingers;  // on the screen, each at the place of the number that the game knows it by
  std::vector<std::filesystem::path> captures;
};

}  // namespace Vexo::Platform
