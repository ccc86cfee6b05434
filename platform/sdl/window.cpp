#include "platform/sdl/window.h"

#include <SDL.h>
#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "platform/canvas/controls.h"
#include "platform/canvas/text.h"
#include "platform/canvas/touches.h"
#include "platform/device/files.h"
#include "platform/device/http_source.h"
#include "platform/draw/png.h"
#include "platform/draw/texture_loader.h"
#include "platform/scene/scenes.h"
#include "platform/scene/template.h"
#include "platform/sound/sounds.h"
#include "platform/world/camera.h"

namespace Vexo {
namespace {

namespace fs = std::filesystem;

// Width by height of the narrowest and the widest screen that the game is made for.
constexpr float narrowest = 864.f / 1920, widest = 1440.f / 1920;

// Without a display every frame has this length, so that the pictures don't depend on the machine's speed.
constexpr double unseenFrame = 1.0 / 60;

fs::path UserFolder() {
  char* path = SDL_GetPrefPath("", "travelling-paper-theatre");
  if (!path) throw Error(std::string("There is no place for the game's data: ") + SDL_GetError());
  fs::path folder = path;
  SDL_free(path);
  return folder;
}

fs::path OwnFolder(const WindowSetup& setup, const TemporaryFolder* temporary) {
  if (temporary) return temporary->Path();
  return setup.folder.empty() ? UserFolder() : setup.folder;
}

ProcessFolders FoldersOf(const fs::path& own) {
  const fs::path content = ContentBesideProgram();
  return {.device = own / "device",
          .server = own / "server",
          .hosts = content.parent_path() / "web",
          .content = content,
          .packed = content,
          .tests = own};
}

std::unique_ptr<Clock> ClockFor(const WindowSetup& setup) {
  if (setup.IsSeen()) return std::make_unique<SystemClock>();
  return std::make_unique<SteppedClock>(SystemClock().UtcNow());
}

// As large as the display allows, in the shape of a phone.
SDL_Point WindowSizeFor(const WindowSetup& setup) {
  if (!setup.IsSeen()) return {static_cast<int>(setup.pictureSize.x), static_cast<int>(setup.pictureSize.y)};
  SDL_Rect room{0, 0, 1080, 1920};
  SDL_GetDisplayUsableBounds(0, &room);
  const int height = std::min(room.h * 9 / 10, room.w * 16 / 9);
  return {height * 9 / 16, height};
}

std::optional<Key> KeyOf(SDL_Keycode code) {
  switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return Key::Escape;
    case SDLK_d:
      return Key::D;
    case SDLK_t:
      return Key::T;
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    default:
      return std::nullopt;
  }
}

}  // namespace

// The library and its window, for as long as the game runs.
struct Window::Sdl {
  SDL_Window* window = nullptr;

  explicit Sdl(const WindowSetup& setup) {
    if (!setup.IsSeen()) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    if (SDL_Init(SDL_INIT_VIDEO) != 0) throw Error(std::string("There is no display: ") + SDL_GetError());
    // Without a display SDL does not fail, but picks a driver that shows nothing.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (setup.IsSeen() && (driver == "offscreen" || driver == "dummy"))
      throw Error("There is no display to open a window on");
    const SDL_Point size = WindowSizeFor(setup);
    window = SDL_CreateWindow(setup.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x,
                              size.y, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) throw Error(std::string("No window could be opened: ") + SDL_GetError());
    SDL_SetWindowMinimumSize(window, 216, 384);
  }
  ~Sdl() {
    SDL_DestroyWindow(window);
    SDL_Quit();
  }
  Sdl(const Sdl&) = delete;
  Sdl& operator=(const Sdl&) = delete;
};

Window::Window(WindowSetup given)
    : setup(std::move(given)),
      temporaryFolder(setup.keepsNothing ? std::make_unique<TemporaryFolder>() : nullptr),
      sdl(std::make_unique<Sdl>(setup)),
      drawing(sdl->window),
      loudspeaker(setup.IsSeen() ? std::make_unique<Loudspeaker>() : nullptr),
      clock(ClockFor(setup)),
      process(FoldersOf(OwnFolder(setup, temporaryFolder.get())), *clock, *this, setup.phone, MakeNetwork()),
      application(std::make_unique<Application>(process)) {
  Fit();
}

Window::~Window() { application.reset(); }

bool Window::Frame() {
  ReadEvents();
  const bool isSeen = setup.IsSeen();
  if (!isSeen) StepClock();
  const double now = clock->RealTime();
  const double passed = now - std::exchange(lastTime, now);
  application->Frame(isSeen ? passed : unseenFrame);
  if (application->IsOver()) return false;

  if (!setup.pictures.empty() && now >= nextPicture) {
    captures.push_back(setup.pictures / fmt::format("{:03}.png", ++pictureNumber));
    nextPicture += setup.pictureEvery;
  }
  if (isSeen || !captures.empty()) Draw();
  if (isSeen) FollowWishes();
  return isSeen || setup.isUnattended || now < setup.pictureSeconds;
}

// Without a display nothing is waited for. In a device test the clock still counts a slow frame for as long
// as it took, so that the game measures the times that a player would meet.
void Window::StepClock() {
  const double now = wallClock.RealTime();
  const double worked = now - std::exchange(lastWallTime, now);
  static_cast<SteppedClock&>(*clock).Step(std::max(unseenFrame, setup.isUnattended ? worked : 0));
}

void Window::Draw() {
  PaintScreen(list);
  // The first frame of a run shows the cover that all later loading hides behind, so it has to be whole.
  TextureLoader* loader = setup.IsSeen() ? &Run::Current().Get<TextureLoader>() : nullptr;
  if (loader) drawing.Receive(*loader, Run::Current().FrameNumber() <= 1);
  drawing.Draw(list, loader);
  if (!captures.empty()) {
    const std::string picture = WritePng(drawing.Read());
    for (const fs::path& file : std::exchange(captures, {})) WriteFile(file, picture);
  }
  drawing.Show();
  if (loudspeaker) loudspeaker->Play(Run::Current().Get<Sounds>().Voices());
}

// Keeps the screen awake if the game asks for it, and limits the frame rate where the display does not.
void Window::FollowWishes() const {
  const Screen& screen = process.device.phone.screen;
  const bool isKeptAwake = SDL_IsScreenSaverEnabled() == SDL_FALSE;
  if (screen.staysAwake && !isKeptAwake) SDL_DisableScreenSaver();
  if (!screen.staysAwake && isKeptAwake) SDL_EnableScreenSaver();
  const double left = lastTime + 1.0 / std::max(screen.targetFrameRate, 1) - clock->RealTime();
  if (left > 0.002) SDL_Delay(static_cast<Uint32>(left * 1000) - 1);
}

void Window::OpenUrl(const std::string& url) { SDL_OpenURL(url.c_str()); }

void Window::WriteClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

void Window::ShowPage(const std::string& title, const std::string& text, std::function<void()> closed) {
  Object& page = Copy(*process.content.Get<Template>("screens/plain_page"));
  page.Find("Panel/Title")->Get<Text>()->SetText(title);
  page.Find("Panel/Message")->Get<Text>()->SetText(text);
  pageButton = page.Find("Panel/Close")->Get<Button>();
  pageButton->clicked.Add([closed, page = Vexo::Handle<Object>(&page)] {
    Destroy(*page);
    closed();
  });
}

void Window::ReadEvents() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) Handle(event);
  // The game stands still while the window is minimised. It has had one more frame to hear of the pause.
  while (isHidden && SDL_WaitEvent(&event)) {
    Handle(event);
    lastTime = clock->RealTime();
  }
}

void Window::Handle(const SDL_Event& event) {
  Touches& touches = Run::Current().Get<Touches>();
  switch (event.type) {
    case SDL_QUIT:
      isHidden = false;
      return process.device.phone.Quit();
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      return HandleKey(event);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      if (event.button.state == SDL_PRESSED) return touches.Press(0, PointOf(event.button.x, event.button.y));
      return touches.Lift(0, PointOf(event.button.x, event.button.y));
    case SDL_MOUSEMOTION:
      return touches.Move(0, PointOf(event.motion.x, event.motion.y));
    case SDL_MOUSEWHEEL:
      return touches.Wheel(PointOf(event.wheel.mouseX, event.wheel.mouseY), event.wheel.preciseY);
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      return HandleFinger(event);
    case SDL_RENDER_DEVICE_RESET:
    case SDL_RENDER_TARGETS_RESET:
      return drawing.ForgetTextures();
    case SDL_WINDOWEVENT:
      return HandleWindow(event);
    default:
      return;
  }
}

void Window::HandleKey(const SDL_Event& event) {
  const std::optional<Key> key = KeyOf(event.key.keysym.sym);
  if (!key || event.key.repeat) return;
  Keys& keys = process.device.phone.keys;
  if (event.type == SDL_KEYUP) return keys.Release(*key);
  // A page stands for another program, so the game behind it gets no keys.
  if (!pageButton) return keys.Press(*key);
  if (*key == Key::Escape) pageButton->Click();
}

// SDL numbers fingers as it likes; the game wants small numbers, and 0 is the mouse's.
void Window::HandleFinger(const SDL_Event& event) {
  int width = 0, height = 0;
  SDL_GetWindowSize(sdl->window, &width, &height);
  const Vec2 point =
      PointOf(event.tfinger.x * static_cast<float>(width), event.tfinger.y * static_cast<float>(height));
  auto finger = std::find(fingers.begin(), fingers.end(), event.tfinger.fingerId);
  if (finger == fingers.end()) {
    if (event.type != SDL_FINGERDOWN) return;
    finger = std::find(fingers.begin(), fingers.end(), nobody);
    if (finger == fingers.end()) finger = fingers.insert(finger, nobody);
    *finger = event.tfinger.fingerId;
  }
  const int number = static_cast<int>(finger - fingers.begin()) + 1;
  Touches& touches = Run::Current().Get<Touches>();
  if (event.type == SDL_FINGERDOWN) return touches.Press(number, point);
  if (event.type == SDL_FINGERMOTION) return touches.Move(number, point);
  touches.Lift(number, point);
  *finger = nobody;
}

void Window::HandleWindow(const SDL_Event& event) {
  Phone& phone = process.device.phone;
  switch (event.window.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      return Fit();
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return phone.Focus(true);
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return phone.Focus(false);
    case SDL_WINDOWEVENT_MINIMIZED:
      phone.Pause(true);
      application->Frame(0);
      loudspeaker->Pause();
      isHidden = true;
      return;
    case SDL_WINDOWEVENT_RESTORED:
      if (!std::exchange(isHidden, false)) return;
      loudspeaker->Resume();
      return phone.Pause(false);
    default:
      return;
  }
}

void Window::Fit() {
  const Vec2 window = drawing.WindowSize();
  Vec2 size{std::min(window.x, std::round(window.y * widest)),
            std::min(window.y, std::round(window.x / narrowest))};
  area = {std::floor((window.x - size.x) / 2), std::floor((window.y - size.y) / 2), size.x, size.y};
  drawing.SetArea(area);
  process.device.phone.screen.Resize(size, {0, 0, size.x, size.y});
}

Vec2 Window::PointOf(float x, float y) const {
  int width = 1, height = 1;
  SDL_GetWindowSize(sdl->window, &width, &height);
  const float pixels = drawing.WindowSize().x / static_cast<float>(std::max(width, 1));
  return {x * pixels - area.x, area.height - (y * pixels - area.y)};
}

}  // namespace Vexo
