// Shows a level or a recording on the real screen.
//
//   build/dev/watch content/levels/l_0006.json                    a window; the mouse plays
//   build/dev/watch content/levels/l_0006.json --auto             the hints are followed
//   build/dev/watch recordings.json --pictures folder --every 30  no window, but a picture every 30 ticks
//
// --sheet 6x4 puts so many pictures of the board side by side, to follow a movement; --help tells the rest.

#include <fmt/format.h>

#include <cstdio>
#include <ctime>
#include <filesystem>
#include <optional>

#include "app/life/global_error_handler.h"
#include "engine/frame/attempt.h"
#include "engine/frame/input/hint_player.h"
#include "engine/frame/input/recording.h"
#include "platform/device/files.h"
#include "platform/draw/png.h"
#include "platform/headless/headless.h"
#include "platform/sdl/window.h"
#include "platform/world/camera.h"
#include "puzzle/flow/dedoduva_scene_controller.h"
#include "puzzle/flow/level_commands.h"
#include "start/bootstrap.h"
#include "start/game_components.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "tools/attempt_file.h"
#include "tools/command_line/command_line.h"

namespace Vexo::Pimlo {
namespace {

using Dedoduva::DedoduvaRecording;

struct Options {
  std::string file;
  std::filesystem::path pictures;  // empty: a window
  // The limit of 36000 ticks for ten minutes means 60 ticks a second, so 30 ticks are half a
  // second of play.
  int every = 30;
  int from = 0, to = 36000;  // ten minutes
  Vec2 size;
  std::optional<Cell> sheet;
  bool isAuto = false;
  int seed = 1;
};

Options ReadOptions(int count, char** arguments) {
  Options options;
  // Without --sheet the second pair stays {0, 0}, which is read below as no sheet. The first is
  // the screen's size unless --size replaces it.
  CommandLine::Size size{1080, 1920}, sheet{};
  CommandLine line("Shows a level or a recording on the real screen.");
  line.Add("FILE", options.file, "A level definition or a session recording");
  line.Add("--auto", options.isAuto, "Follow the hints");
  // This flag is written straight into a static setting of the engine and not into the options, so
  // it has to be parsed before an attempt starts.
  line.Add("--break", Dedoduva::DedoduvaDebuggingOptions::pauseMode,
           "Stop at a recording's pauses, until a click");
  line.Add("--seed", options.seed, "The seed for a level; recordings have their own", {.least = 0});
  line.Add("--pictures", options.pictures, "Open no window, and write pictures into this folder");
  line.Add("--size", size, "The size of the screen in the pictures");
  line.Add("--every", options.every, "The ticks between two pictures", {.least = 1});
  line.Add("--from", options.from, "The tick of the first picture", {.least = 0});
  line.Add("--to", options.to, "The tick of the last picture", {.least = 0});
  line.Add("--sheet", sheet, "Put so many columns and rows of pictures into one file");
  line.Parse(count, arguments);
  options.size = {static_cast<float>(size[0]), static_cast<float>(size[1])};
  // For 6x4 this becomes Cell{6, 4}, six columns and four rows. Otherwise the optional stays
  // empty, and Add writes each picture to its own file.
  if (sheet[0] > 0) options.sheet = Cell{sheet[0], sheet[1]};
  return options;
}

// Plays the attempt in a game that has been started, and that stays at its loading screen.
class WatchedAttempt {
 public:
  // The recording is moved into shared ownership, because the command in Begin is handed it too.
  WatchedAttempt(const Options& options, DedoduvaRecording given)
      : recorded(std::make_shared<DedoduvaRecording>(std::move(given))), isAuto(options.isAuto) {}

  // Before each frame of the game. False when the attempt has ended.
  bool Frame() {
    // The session is set at once in Begin, while the board is loaded over later frames. Testing
    // the session therefore keeps Begin from running a second time during the load.
    if (!session && HasGameStarted()) Begin();
    if (!HasBegun()) return true;
    if (isAuto) FollowHint();
    return !session->outcome;
  }
  // The puzzle is null until Load has finished. Root and Resume use it unchecked, so they may be
  // called only once this is true.
  bool HasBegun() const { return puzzle && puzzle->HasAttempt(); }
  const DedoduvaSceneRoot& Root() const { return *puzzle->sceneRoot; }
  // Zero while the game is loading, which keeps the loop in WritePictures below its last tick
  // until play begins.
  int Tick() const { return HasBegun() ? puzzle->Contexts().dedoduva.Tick().current : 0; }
  // A replay that has stopped at a break goes on.
  void Resume() const { puzzle->ResumeGame(); }

 private:
  void Begin() {
    // Needs a running game, so the application has to be started before the first call of Frame.
    Container& container = Run::Current().Get<Container>();
    auto* maps = container.Get<MapStateService>();
    // The command takes a map level along with the recording, and the first one of the current map
    // serves. That map must have at least one level.
    container.Create<CreateAndBindDedoduvaSessionCommand>()
        ->Init(*maps->CurrentMapLevels().front(), recorded)
        .Execute();
    session = GetCurrentDedoduvaSession(container);
    lifetime.Run(Load(container));
  }

  Task<> Load(Container& container) {
    // Everything below needs the loaded scene. Once the puzzle is set, the rest runs without
    // another wait, so no frame sees a puzzle whose hints have no context.
    co_await container.Create<LoadDedoduvaCommandAsync>()->Execute();
    puzzle = container.Get<DedoduvaSceneController>();
    hints.context = &puzzle->Contexts().dedoduva;
    puzzle->Replay().onBreak = [this] { puzzle->PauseGame(); };
    // A click or tap on the board resumes a paused replay. The subscription hangs on the lifetime,
    // since it captures this object.
    puzzle->sceneRoot->input->pointerDown.Add(lifetime, [this] { Resume(); });
  }

  void FollowHint() {
    // Frame runs before the game's own step, so the hint is asked for the tick to come: at tick 41
    // it is the move for 42.
    const Dedoduva::DedoduvaInputEvent move = hints.ReadCurrentEvent(Tick() + 1);
    if (move != Dedoduva::noInput) puzzle->sceneRoot->input->SetCurrentInputEvent(move);
  }

  std::shared_ptr<const DedoduvaRecording> recorded;
  bool isAuto;
  Dedoduva::HintPlayer hints;
  std::shared_ptr<DedoduvaSession> session;
  DedoduvaSceneController* puzzle = nullptr;
  // Declared last and so destroyed first, while the hints and the session that the load and the
  // callbacks work with still exist.
  Lifetime lifetime;
};

// The window and the headless run start with the same facts, so an attempt begins from the same
// state in both.
const PhoneFacts staysAtLoadingScreen{.arguments = {"--loading-screen", "--no-tutorials"}};

// Writes each picture into a file of its own, or many of them together.
class PictureFiles {
 public:
  // The options are kept by reference and must outlive this object.
  explicit PictureFiles(const Options& options)
      : options(options), drawing(static_cast<int>(options.size.x), static_cast<int>(options.size.y)) {}

  void Add(const WatchedAttempt& watched) {
    PaintScreen(list);
    const Bitmap picture = drawing.Draw(list);
    // A new file begins whenever the count is zero, and is named after the tick of its first
    // picture: tick 120 gives 00120.png. The leading zeros keep the files in the order of play.
    if (number++ == 0) name = fmt::format("{:05}.png", watched.Tick());
    if (!options.sheet) return Write(picture);
    const Rect board = BoardOnScreen(watched.Root());
    // Both sizes include the gap, so they are the distance from one picture to the next. The copy
    // below takes the gap off again.
    const int width = static_cast<int>(board.width) + gap, height = static_cast<int>(board.height) + gap;
    if (number == 1) sheet = Bitmap(width * options.sheet->x, height * options.sheet->y);
    // Fills the sheet row by row. With 6x4, the eighth picture has index 7 and lands in column 7 %
    // 6 = 1 and row 7 / 6 = 1.
    const int left = (number - 1) % options.sheet->x * width, top = (number - 1) / options.sheet->x * height;
    for (int y = 0; y < height - gap; y++)
      std::copy_n(picture.At(static_cast<int>(board.x), static_cast<int>(board.y) + y), (width - gap) * 4,
                  sheet.At(left, top + y));
    // A full sheet is written at once, and the count returns to zero, so the next picture opens a
    // new sheet under a new name.
    if (number == options.sheet->x * options.sheet->y) Finish();
  }
  // Writes a sheet that the attempt left partly filled. After a full sheet, or without sheets, the
  // count is zero and nothing is written twice.
  void Finish() {
    if (options.sheet && number > 0) Write(sheet);
  }

 private:
  static constexpr int gap = 4;

  // With a little around it; in pixels from the upper left corner.
  Rect BoardOnScreen(const DedoduvaSceneRoot& root) const {
    // Screen positions count upwards from the bottom, but rows of a picture count downwards. On a
    // screen 1920 high, a board from 400 to 1500 starts at row 1920 - 1500 = 420 and is 1520 - 420
    // = 1100 high. The limits keep the copy in Add inside the picture.
    const Vec2 low = root.GetScreenPosition({-1, -1}), high = root.GetScreenPosition({8, 8});
    const float left = std::max(low.x, 0.f), top = std::max(options.size.y - high.y, 0.f);
    return {left, top, std::min(high.x, options.size.x) - left,
            std::min(options.size.y - low.y, options.size.y) - top};
  }

  void Write(const Bitmap& picture) {
    WriteFile(options.pictures / name, WritePng(picture));
    number = 0;
  }

  const Options& options;
  PictureDrawing drawing;
  DrawList list;
  Bitmap sheet;
  std::string name;
  int number = 0;
};

void WritePictures(const Options& options, DedoduvaRecording recording) {
  Headless app({.phone = staysAtLoadingScreen, .screen = options.size});
  app.application.Start();
  app.errorsAreExpected = true;
  WatchedAttempt watched(options, std::move(recording));
  PictureFiles pictures(options);
  constexpr int firstTickOfPlay = 2;  // The first has run before the goals are announced.
  double longest = 0, whole = 0;      // milliseconds of the processor
  int frames = 0, longestTick = 0, next = options.from;
  bool isGoingOn = true;
  // When the attempt ends, Frame returns false, but the body still runs to its end, so the last
  // state can be pictured too.
  while (isGoingOn && watched.Tick() < options.to) {
    const std::clock_t start = std::clock();
    isGoingOn = watched.Frame();
    app.Step();
    const double time = static_cast<double>(std::clock() - start) * 1000 / CLOCKS_PER_SEC;
    if (!GetLastError().message.empty()) throw Error(GetLastError().message);
    if (!watched.HasBegun()) continue;
    // Nobody can click here, so a replay that stopped at a break is resumed in the same frame.
    watched.Resume();
    // The first frame with a board is left out of the times.
    if (frames++ > 0) {
      if (time > longest) longestTick = watched.Tick();
      longest = std::max(longest, time);
      whole += time;
    }
    // With --from 0 and --every 30, the pictures are due at ticks 2, 32 and 62. The distance is
    // counted from the tick that was drawn, so a late picture moves the following ones.
    if (watched.Tick() < std::max(next, firstTickOfPlay)) continue;
    next = watched.Tick() + options.every;
    pictures.Add(watched);
  }
  pictures.Finish();
  // Warnings and errors go to the error stream, which leaves the line with the times alone on the
  // standard output.
  for (const LogLine& line : app.log.Lines())
    if (line.kind != LogKind::Log)
      std::fprintf(stderr, "%s: %s\n", NameOf(line.kind).c_str(), line.condition.c_str());
  std::printf("%d frames, %.2f ms each and %.2f ms at most (tick %d), without drawing\n", frames,
              whole / frames, longest, longestTick);
}

void OpenWindow(const Options& options, DedoduvaRecording recording) {
  Window window({.title = options.file, .phone = staysAtLoadingScreen, .keepsNothing = true});
  window.application->Start();
  // Declared after the window, so the attempt is destroyed first, while the game it listens to
  // still exists. WritePictures keeps the same order.
  WatchedAttempt watched(options, std::move(recording));
  bool isOpen = true;
  while (isOpen && watched.Frame()) isOpen = window.Frame();
}

}  // namespace
}  // namespace Vexo::Pimlo

int main(int count, char** arguments) {
  using namespace Vexo::Pimlo;
  try {
    RegisterGameComponents();
    const Options options = ReadOptions(count, arguments);
    const DedoduvaRecording attempt = Vexo::Dedoduva::ReadAttempt(options.file, options.seed);
    if (options.pictures.empty())
      OpenWindow(options, attempt);
    else
      WritePictures(options, attempt);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
