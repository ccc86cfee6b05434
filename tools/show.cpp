// Shows any authored document as a player would see it: a screen, a popup, a single button or a piece of the
// board.
//
//   build/dev/show popups/out_of_turns picture.png
//   build/dev/show screens/loading --size 864x1920 --at 2.5 picture.png

#include <charconv>
#include <cmath>
#include <cstdio>
#include <optional>

#include "platform/canvas/canvas.h"
#include "platform/device/files.h"
#include "platform/draw/png.h"
#include "platform/headless/headless.h"
#include "platform/sdl/window.h"
#include "platform/world/camera.h"
#include "platform/world/renderer.h"
#include "start/game_components.h"

namespace {

using namespace Vexo::Platform;

struct Wish {
  std::vector<std::string> addresses;
  std::string file;  // empty: a window
  Vec2 size{1080, 1920};
  double seconds = 1;  // what moves in has arrived by then
};

std::optional<float> ParseNumber(std::string_view text) {
  float number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  if (!std::isfinite(number) || number < 0) return std::nullopt;
  return number;
}

std::optional<Vec2> ParseSize(std::string_view text) {
  const std::size_t x = text.find('x');
  if (x == std::string_view::npos) return std::nullopt;
  const std::optional<float> width = ParseNumber(text.substr(0, x)), height = ParseNumber(text.substr(x + 1));
  if (!width || !height || *width < 1 || *height < 1 || *width > 8192 || *height > 8192) return std::nullopt;
  return Vec2{*width, *height};
}

std::optional<Wish> ParseArguments(int count, char** arguments) {
  Wish wish;
  for (int i = 1; i < count; ++i) {
    const std::string_view argument = arguments[i];
    if (argument == "--size" || argument == "--at") {
      if (++i == count) return std::nullopt;
      const std::optional<Vec2> size = argument == "--size" ? ParseSize(arguments[i]) : wish.size;
      const std::optional<float> seconds = argument == "--at" ? ParseNumber(arguments[i]) : 0;
      if (!size || !seconds) return std::nullopt;
      wish.size = *size;
      if (argument == "--at") wish.seconds = *seconds;
    } else {
      wish.addresses.emplace_back(argument);
    }
  }
  if (!wish.addresses.empty() && wish.addresses.back().ends_with(".png")) {
    wish.file = std::move(wish.addresses.back());
    wish.addresses.pop_back();
  }
  if (wish.addresses.empty()) return std::nullopt;
  return wish;
}

// A part of a screen gets a canvas to lie on, and the world a camera that looks at it.
void PutOnStage(Object& root) {
  if (root.HasRectangle() && !root.FindBelow<Canvas>()) {
    Object& canvas = MakeObject("Canvas");
    canvas.Add<Canvas>();
    root.SetParent(&canvas);
  }
  if (root.FindBelow<Renderer>() && !Run::Current().Get<Scenes>().Find<Camera>()) {
    Object& camera = MakeObject("Camera");
    camera.SetLocalPosition({0, 0, -10});
    camera.Add<Camera>().SetSize(2);
  }
}

Task<> Load(std::vector<std::string> addresses) {
  for (const std::string& address : addresses) {
    const Handle<Scene> scene = co_await Run::Current().Get<Scenes>().Load(address);
    if (!scene)
      throw NotFound("there is no document \"" + address + "\" in " + ContentBesideProgram().string());
    for (Object* root : scene->Roots()) {
      PutOnStage(*root);
      root->SetActive(true);  // popups wait inactive until they are opened
    }
  }
}

void WritePicture(const Wish& wish) {
  Vexo::Pimlo::RegisterGameComponents();
  Headless app({.screen = wish.size});
  app.errorsAreExpected = true;
  const Task<> loading = Load(wish.addresses);
  app.RunUntil([&] { return loading.IsOver(); });
  loading.Take();
  app.Run(wish.seconds);
  app.Step();

  DrawList list;
  PaintScreen(list);
  const Bitmap picture = DrawPicture(list, static_cast<int>(wish.size.x), static_cast<int>(wish.size.y));
  WriteFile(wish.file, WritePng(picture));
  for (const LogLine& line : app.log.Lines())
    if (line.kind != LogKind::Log)
      std::fprintf(stderr, "%s: %s\n", NameOf(line.kind).c_str(), line.condition.c_str());
  std::printf("%s: %zu triangles in %zu draw calls\n", wish.file.c_str(), list.TriangleCount(),
              list.Batches().size());
}

void OpenWindow(const Wish& wish) {
  Window window({.title = wish.addresses.back(), .phone = ReadPhoneFacts(0, nullptr)});
  const Task<> loading = Load(wish.addresses);
  while (window.Frame()) {
    if (loading.IsOver()) loading.Take();
  }
}

}  // namespace

int main(int count, char** arguments) {
  const std::optional<Wish> wish = ParseArguments(count, arguments);
  if (!wish) {
    std::fprintf(stderr, "usage: show ADDRESS... [--size WIDTHxHEIGHT] [--at SECONDS] [FILE.png]\n");
    return 2;
  }
  try {
    if (wish->file.empty())
      OpenWindow(*wish);
    else
      WritePicture(*wish);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "show: %s\n", error.what());
    return 1;
  }
}
