// Opens what has no way to it in a short while, in the started game, and writes what a player sees: as it
// stands, and as a strip of moments where it moves.
//
//   build/dev/gallery pictures                                        # everything, into that folder
//   build/dev/gallery pictures toast --language de --size 864x1920    # one of them, otherwise

#include <algorithm>
#include <cstdio>
#include <functional>

#include "app/config/app_info.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/base/text.h"
#include "platform/device/files.h"
#include "platform/draw/png.h"
#include "platform/headless/headless.h"
#include "platform/sdl/drawing.h"
#include "platform/world/camera.h"
#include "start/game_components.h"
#include "ui/popups/blocking_overlay_scene_controller.h"
#include "ui/popups/popup_message_scene_controller.h"
#include "ui/popups/popup_toast_scene_controller.h"
#include "ui/transitions/transition_screen_controller.h"

namespace {

using namespace Vexo::Platform;
using namespace Vexo::Pimlo;

// What the command line asks for. Only the folder must be given. An empty `only` means every
// exhibit.
struct Wish {
  std::filesystem::path folder;
  std::string language = "en";
  Vec2 size{1080, 1920};
  std::string only;  // one of the names below
};

// The started game, and a camera in front of it.
class Visit {
 public:
  // Returns with a game that is ready for pictures. The language can only be chosen once the
  // service for texts exists and has its data, so the game runs until both are true. The half
  // second afterwards lets the game go on in the new language before an exhibit opens.
  Visit(const Wish& wish, Vec2 size, const char* argument)
      : wish(wish), size(size), app({.phone = {.arguments = {argument}}, .screen = size}) {
    app.application.Start();
    app.RunUntil([&] {
      const auto* texts = Get<LocalizationService>();
      return texts && texts->IsInitialized();
    });
    auto* texts = Get<LocalizationService>();
    Await(texts->SelectLanguage(texts->GetLanguage(wish.language), false));
    app.Run(0.5);
  }

  template <class Service>
  Service* Get() {
    // It asks the current run anew each time. The constructor relies on getting null while the
    // service isn't there yet.
    return Run::Current().Get<Container>().Get<Service>();
  }
  template <class T>
  T Await(const Task<T>& task) {
    // The game has to run on here, as the task is part of it. Take comes after the task is over,
    // when there is a result. The reference may be to a temporary, which lives until the caller's
    // statement ends.
    app.RunUntil([&] { return task.IsOver(); });
    return task.Take();
  }
  template <class Controller>
  Controller* Load() {
    return Await(Get<SceneControllerService>()->LoadAsync<Controller>());
  }

  void Fail() {
    // The flag goes up first, so that it is already set when the error is logged.
    app.errorsAreExpected = true;
    LogError("The curtain is stuck");
  }

  // Lets so much time pass and looks.
  void Look(double seconds) {
    app.Run(seconds);
    // The extra step means that even Look(0) advances the game once before it is drawn.
    app.Step();
    DrawList list;
    PaintScreen(list);
    pictures.push_back(DrawPicture(list, static_cast<int>(size.x), static_cast<int>(size.y)));
  }
  void Look(int times, double seconds) {
    for (int i = 0; i < times; i++) Look(seconds);
  }

  // Lays the pictures out in rows of eight, from left to right, with a gap between them but none
  // at the border. 23 pictures give 22 / 8 + 1 = 3 rows. A single picture gives a sheet of just
  // its own size. At least one Look must have come before, because the first picture sets the size
  // of every cell.
  void Save(const std::string& name) const {
    constexpr int gap = 8, columns = 8;
    const int count = static_cast<int>(pictures.size());
    const int width = pictures[0].width + gap, height = pictures[0].height + gap;
    Bitmap sheet(width * std::min(count, columns) - gap, height * ((count - 1) / columns + 1) - gap);
    // Copies row by row, with four values to a pixel. The tenth picture has i = 9 and goes to
    // column 9 % 8 = 1 and row 9 / 8 = 1, both counted from 0.
    for (int i = 0; i < count; i++)
      for (int y = 0; y < height - gap; y++)
        std::copy_n(pictures[static_cast<std::size_t>(i)].At(0, y), (width - gap) * 4,
                    sheet.At(i % columns * width, i / columns * height + y));
    std::filesystem::create_directories(wish.folder);
    WriteFile(wish.folder / (name + ".png"), WritePng(sheet));
    std::printf("%s\n", (wish.folder / (name + ".png")).c_str());
  }

 private:
  // Only a reference, so the wish must outlive the visit.
  const Wish& wish;
  Vec2 size;
  Headless app;
  std::vector<Bitmap> pictures;
};

void LoadingScreen(Visit& visit, bool moves) {
  visit.Look(0);
  if (!moves) return;
  // Detached rather than awaited: Await would run the game to the end of the fading, and the strip
  // would miss it.
  visit.Get<TransitionScreenController>()->Hide().Detach();
  visit.Look(6, 0.1);
}

// The strip has 15 moments of the opening, about 0.45 seconds, and 8 of the closing. The still
// waits a full second instead, so that the popup has come to rest.
void Message(Visit& visit, bool moves) {
  auto* popup = visit.Load<PopupMessageSceneController>();
  popup
      ->ShowAndAwait(LocaKeys::PopupMessage_Title_Update, LocaKeys::PopupMessage_Body_RecommendedUpdate,
                     LocaKeys::PopupMessage_Button_Update, true)
      .Detach();
  if (!moves) return visit.Look(1);
  visit.Look(15, 0.03);
  popup->Close();
  visit.Look(8, 0.04);
}

// The second parameter goes unused, since the table at the end asks for no strip of this one.
void Question(Visit& visit, bool) {
  visit.Load<PopupMessageSceneController>()
      ->ShowAndAwait(LocaKeys::PopupMessage_Title_Notice, "PopupMessage_Body_TransactionTimedOut",
                     LocaKeys::General_Button_Restart, LocaKeys::PopupMessage_Button_Contact)
      .Detach();
  visit.Look(1);
}

void OutOfContent(Visit& visit, bool) {
  visit.Load<PopupOutOfContentSceneController>()->ShowMessage().Detach();
  visit.Look(1);
}

// The strip looks closely where something moves and skips the rests with one long Look each. That
// makes 14 + 1 + 9 + 1 + 7 = 32 pictures, which fill four rows. If a duration in the toast
// changes, these times must follow.
void Toast(Visit& visit, bool moves) {
  auto* toast = visit.Load<PopupToastSceneController>();
  if (!moves) {
    toast->ShowAndAwait("Toast_Ad_Skipped").Detach();
    return visit.Look(1);
  }
  toast->ShowAndAwait("PopupToast_Out_Of_Moves", "PopupToast_Shuffling").Detach();
  visit.Look(14, 0.033);
  visit.Look(1.15);
  visit.Look(9, 0.033);
  visit.Look(1.4);
  visit.Look(7, 0.033);
}

void Overlay(Visit& visit, bool moves) {
  visit.Load<BlockingOverlaySceneController>()->SetSceneRootActive(true);
  if (!moves) return visit.Look(2);
  visit.Look(0.5);
  visit.Look(15, 0.08);
}

void Iris(Visit& visit, bool moves) {
  auto* transition = visit.Get<TransitionScreenController>();
  // The loading screen has to be gone before the transition can be shown again, so this one is
  // awaited. The popup then gives the iris something to close over.
  visit.Await(transition->Hide());
  visit.Load<PopupOutOfContentSceneController>()->ShowMessage().Detach();
  // This picture is taken for the still too, whose sheet therefore shows two: the popup, and the
  // iris two seconds later.
  visit.Look(1);
  transition->PrepareHintForIris(moves ? "Bomb" : "Wheel");
  transition->Show(TransitionScreenType::IrisFade).Detach();
  if (!moves) return visit.Look(2);
  visit.Look(15, 0.067);
  transition->Hide().Detach();
  visit.Look(1.9);
  visit.Look(8, 0.067);
}

void ErrorScreen(Visit& visit, bool) {
  // The mode must be set before the error, which brings up the screen.
  visit.Get<AppInfo>()->SetDebugMode(false);
  visit.Fail();
  visit.Look(1);
}

void DebugErrorScreen(Visit& visit, bool) {
  visit.Get<AppInfo>()->SetDebugMode(true);
  visit.Fail();
  visit.Look(1);
}

// A screen to show. `open` gets a fresh game each time and is called a second time, with `moves`
// true, only if the field `moves` is true.
struct Exhibit {
  const char* name;
  void (*open)(Visit&, bool moves);
  bool moves = true;
  const char* argument = "";  // for the game
};
// The names serve both as the word on the command line and as the name of the picture file.
constexpr Exhibit exhibits[] = {{"loading", &LoadingScreen, true, "--loading-screen"},
                                {"message", &Message},
                                {"question", &Question, false},
                                {"out_of_content", &OutOfContent, false},
                                {"toast", &Toast},
                                {"overlay", &Overlay},
                                {"iris", &Iris},
                                {"error", &ErrorScreen, false},
                                {"debug_error", &DebugErrorScreen, false}};

// Gives nothing when the arguments make no sense, and main then prints the usage. A flag that
// lacks its value at the end of the line fails the first two tests and is refused as an unknown
// one.
std::optional<Wish> ParseArguments(int count, char** arguments) {
  Wish wish;
  for (int i = 1; i < count; i++) {
    const std::string_view argument = arguments[i];
    if (argument == "--language" && i + 1 < count) {
      wish.language = arguments[++i];
    } else if (argument == "--size" && i + 1 < count) {
      const std::vector<std::string_view> sides = Split(arguments[++i], 'x');
      // With a single part, as in "864", both read the same one, and the count of sides refuses it
      // below.
      const auto width = ParseWhole(sides[0]), height = ParseWhole(sides.back());
      if (sides.size() != 2 || !width || !height) return std::nullopt;
      if (std::min(*width, *height) < 1 || std::max(*width, *height) > 8192) return std::nullopt;
      wish.size = {static_cast<float>(*width), static_cast<float>(*height)};
    } else if (argument.starts_with("--")) {
      return std::nullopt;
    } else if (wish.folder.empty()) {
      wish.folder = argument;
    } else {
      wish.only = argument;
    }
  }
  if (wish.folder.empty()) return std::nullopt;
  return wish;
}

// False when none has the wanted name.
bool Show(const Wish& wish) {
  bool found = false;
  for (const Exhibit& screen : exhibits) {
    if (!wish.only.empty() && wish.only != screen.name) continue;
    found = true;
    {
      // The braces end this game before the one for the strip starts.
      Visit visit(wish, wish.size, screen.argument);
      screen.open(visit, false);
      visit.Save(screen.name);
    }
    if (!screen.moves) continue;
    // The strip is drawn 240 wide with the same proportions, so 1080x1920 shrinks to about 240x427
    // and eight moments fit side by side.
    Visit visit(wish, wish.size * (240 / wish.size.x), screen.argument);
    screen.open(visit, true);
    visit.Save(std::string(screen.name) + "_moving");
  }
  return found;
}

}  // namespace

// Ends with 0 when the pictures are written, 2 for wrong arguments, and 1 for an unknown name or
// an exception. The components are registered before Show starts the first game.
int main(int count, char** arguments) {
  const std::optional<Wish> wish = ParseArguments(count, arguments);
  if (!wish) {
    std::fprintf(stderr, "usage: gallery FOLDER [NAME] [--language LOCALE] [--size WIDTHxHEIGHT]\n");
    return 2;
  }
  RegisterGameComponents();
  try {
    if (Show(*wish)) return 0;
    std::fprintf(stderr, "gallery: there is no \"%s\", only", wish->only.c_str());
    for (const Exhibit& screen : exhibits) std::fprintf(stderr, " %s", screen.name);
    std::fprintf(stderr, "\n");
  } catch (const std::exception& error) {
    std::fprintf(stderr, "gallery: %s\n", error.what());
  }
  return 1;
}
