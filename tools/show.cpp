// Shows any authored document as a player would see it: a screen, a popup, a single button or a piece of the
// board.
//
//   build/dev/show popups/out_of_turns picture.png
//   build/dev/show screens/loading --size 864x1920 --at 2.5 picture.png
//   build/dev/show popups/out_of_turns --language de picture.png

#include <cstdio>
#include <map>

#include "app/text/localized.h"
#include "platform/canvas/canvas.h"
#include "platform/device/files.h"
#include "platform/draw/png.h"
#include "platform/headless/headless.h"
#include "platform/record/record.h"
#include "platform/sdl/window.h"
#include "platform/world/camera.h"
#include "platform/world/renderer.h"
#include "start/game_components.h"
#include "tools/command_line/command_line.h"
#include "ui/widgets/click_button.h"

namespace {

using namespace Vexo;

struct Wish {
  std::vector<std::string> addresses;
  std::string file;      // empty: a window
  std::string language;  // empty: the texts stay as they were authored
  Vec2 size;
  double seconds = 1;  // what moves in has arrived by then
};

Wish ReadWish(int count, char** arguments) {
  Wish wish;
  Vexo::CommandLine::Size size{1080, 1920};
  Vexo::CommandLine line("Shows authored documents as a player would see them.");
  line.Add("ADDRESS", wish.addresses,
           "The documents; a FILE.png after them gets a picture in place of the window");
  line.Add("--size", size, "The size of the picture");
  line.Add("--at", wish.seconds, "After how many seconds the picture is taken", {0, 3600});
  line.Add("--language", wish.language, "Show the labels in this language, such as de");
  line.Parse(count, arguments);
  wish.size = {static_cast<float>(size[0]), static_cast<float>(size[1])};
  if (wish.addresses.back().ends_with(".png")) {
    wish.file = std::move(wish.addresses.back());
    wish.addresses.pop_back();
  }
  if (wish.addresses.empty()) throw Error("no document is named");
  return wish;
}

using Texts = std::map<std::string, std::string>;

Texts ReadTexts(const std::string& language) {
  Content& content = *Run::Current().Get<Container>().Get<Content>();
  const Asset<std::string> text = GetAsset<std::string>(content, language);
  if (!text) throw NotFound("there are no texts for the language \"" + language + "\"");
  return ReadJson<Texts>(*text, language);
}

// In the game, controllers fill the labels. Here a label gets the text whose key it names, or whose key or
// English words it shows.
void Translate(Object& root, const std::string& language) {
  Texts texts = ReadTexts(language);
  for (const auto& [key, english] : ReadTexts("en"))
    if (texts.contains(key)) texts.emplace(english, texts[key]);
  for (const Vexo::Pimlo::LocalizedText* label : root.AllBelow<Vexo::Pimlo::LocalizedText>())
    if (label->richText) label->richText->SetText(label->key);
  for (Text* label : root.AllBelow<Text>())
    if (const auto found = texts.find(label->GetText()); found != texts.end()) label->SetText(found->second);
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

Task<> Load(Wish wish) {
  for (const std::string& address : wish.addresses) {
    const Handle<Scene> scene = co_await Run::Current().Get<Scenes>().Load(address);
    if (!scene)
      throw NotFound("there is no document \"" + address + "\" in " + ContentBesideProgram().string());
    for (Object* root : scene->Roots()) {
      PutOnStage(*root);
      if (!wish.language.empty()) Translate(*root, wish.language);
      // Without the game there is no sound service for the clicks.
      for (auto* button : root->AllBelow<Vexo::Pimlo::ClickButton>())
        button->acceptMissingSoundService = true;
      for (auto* toggle : root->AllBelow<Vexo::Pimlo::ClickToggle>())
        toggle->acceptMissingSoundService = true;
      root->SetActive(true);  // popups wait inactive until they are opened
    }
  }
}

void WritePicture(const Wish& wish) {
  Headless app({.screen = wish.size});
  app.errorsAreExpected = true;
  const Task<> loading = Load(wish);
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
  Window window({.title = wish.addresses.back(), .phone = ReadPhoneFacts(0, nullptr), .keepsNothing = true});
  const Task<> loading = Load(wish);
  while (window.Frame()) {
    if (loading.IsOver()) loading.Take();
  }
}

}  // namespace

int main(int count, char** arguments) {
  try {
    const Wish wish = ReadWish(count, arguments);
    Vexo::Pimlo::RegisterGameComponents();
    if (wish.file.empty())
      OpenWindow(wish);
    else
      WritePicture(wish);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "show: %s\n", error.what());
    return 1;
  }
}
