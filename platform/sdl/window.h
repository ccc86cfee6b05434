#pragma once

#include <filesystem>
#include <memory>
#include <vector>

#include "platform/application.h"
#include "platform/device/temporary_folder.h"
#include "platform/scene/handle.h"
#include "platform/sdl/drawing.h"
#include "platform/sdl/loudspeaker.h"

union SDL_Event;

namespace Vexo {

// Window runs the game on a desktop computer. WindowSetup configures it.

class Button;

struct WindowSetup {
  std::string title = "The Travelling Paper Theatre";
  PhoneFacts phone;
  std::filesystem::path folder;  // where the game saves; if empty, a folder among the user's data
  bool keepsNothing = false;  // for tools: a temporary folder instead, so that they can run beside the game

  // If this is set, no window opens. A picture is written into this folder every `pictureEvery` seconds of
  // game time, until `pictureSeconds` are over. The game then runs as fast as it can.
  std::filesystem::path pictures;
  double pictureEvery = 0.5, pictureSeconds = 10;
  Vec2 pictureSize{1080, 1920};
  // A device test sets this. No window opens, and only the screenshots that the game takes are drawn.
  bool isUnattended = false;

  bool IsSeen() const { return pictures.empty() && !isUnattended; }
};

// Shows the game in a window in the shape of a phone, and connects mouse, fingers, keys and loudspeaker.
//
//   Window window({.phone = ReadPhoneFacts(count, arguments)});
//   window.application->Start();
//   while (window.Frame()) {
//   }
class Window final : public Host {
 public:
  explicit Window(WindowSetup setup);
  ~Window() override;

  // Shows one frame. Returns false when the player has closed the window or the game has ended.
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
  // Converts from the window's points to pixels of the game's screen.
  Vec2 PointOf(float x, float y) const;

  const WindowSetup setup;
  const std::unique_ptr<TemporaryFolder> temporaryFolder;  // It is null unless the window keeps nothing.
  const SystemClock wallClock;  // It is made first, so that it counts the whole start.
  std::unique_ptr<Sdl> sdl;
  Drawing drawing;
  std::unique_ptr<Loudspeaker> loudspeaker;  // null when only pictures are wanted
  std::unique_ptr<Clock> clock;

 public:
  Process process;
  std::unique_ptr<Application> application;

 private:
  DrawList list;
  Rect area;  // the part of the window that shows the game
  double lastWallTime = 0;
  double lastTime = 0, nextPicture = 0;
  int pictureNumber = 0;
  bool isHidden = false;
  static constexpr std::int64_t nobody = -1;
  std::vector<std::int64_t> fingers;  // the system's ids of the fingers, indexed by the game's finger number
  std::vector<std::filesystem::path> captures;
  Vexo::Handle<Button> pageButton;  // closes the page of ShowPage; null while no page is shown
};

}  // namespace Vexo
