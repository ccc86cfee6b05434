// Plays the whole game as a person would, by touches and without a window: the proof that it can be played.
// tests/support/traveller.h tells how it plays.
//
//   build/release/tour                                          from the first start to the last curtain
//   build/release/tour --folder saved --until 004_vnq_qasreen   `play --folder saved` goes on from there
//   build/release/tour --pictures pictures --language de --size 864x1920
//
// Whenever it is back on the map it prints a line of JSON; the last one has "Finished": true. It fails at an
// error, a non-fatal report or a missing text, and when it finds nothing to do. A whole tour that is played
// in one go also fails unless it has met every tutorial.
//
// A tour takes half a minute and 80 MB. With pictures it takes three minutes and some 360 MB, because without
// a display the graphics driver draws with the processor and keeps the textures in the program's memory.

#include <fmt/ranges.h>

#include <algorithm>
#include <cstdio>
#include <map>

#include "app/config/album_config_service.h"
#include "app/core/game_settings.h"
#include "app/core/language.h"
#include "platform/canvas/canvas.h"
#include "platform/device/files.h"
#include "platform/device/preferences.h"
#include "platform/draw/png.h"
#include "platform/sdl/drawing.h"
#include "platform/world/camera.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/player/game_state_info_service.h"
#include "state/player/resources_state_service.h"
#include "tests/support/traveller.h"
#include "tools/command_line/command_line.h"
#include "tutorial/tutorial_service.h"

namespace {

using namespace Vexo;
using namespace Vexo::Pimlo;
using Path = std::filesystem::path;

struct Options {
  Path folder, pictures;
  std::string until, language;
  int seed = 1;
  Vexo::CommandLine::Size size{1080, 1920};
};

// The diary lets a tour that was broken off go on with its clock. It is kept beside the saved game.
struct Diary {
  DateTime began = HeadlessSetup().start, now = began;
  int starts = 0;

  void Fields(FieldVisitor& f) {
    f("Began", began);
    f("Now", now);
    f("Starts", starts);
  }
};

Diary OpenDiary(const Path& folder) {
  const std::optional<std::string> text = folder.empty() ? std::nullopt : ReadFile(folder / "tour.json");
  Diary diary = text ? ReadJson<Diary>(*text, "tour.json") : Diary();
  // The game may have been saved after the last entry, and its clock must not run backwards.
  if (diary.starts++ > 0) diary.now = diary.now + Span::Hours(1);
  return diary;
}

// Each start gets its own seed, so that a tour that is killed again and again does not repeat one lost
// attempt.
HeadlessSetup SetupOf(const Options& options, const Diary& diary) {
  HeadlessSetup setup{
      .screen = {static_cast<float>(options.size[0]), static_cast<float>(options.size[1])},
      .start = diary.now,
      .seed = static_cast<std::uint64_t>(options.seed) + (std::uint64_t(diary.starts - 1) << 32)};
  if (!options.folder.empty()) {
    setup.deviceFolder = options.folder / "device";
    setup.serverFolder = options.folder / "server";
  }
  return WithTutorials(setup);
}

bool IsAboutMissingText(const LogLine& line) {
  return line.condition.starts_with("Localization for key") ||
         line.condition.starts_with("Fallback localization for key");
}

// Takes one picture of each screen, tutorial step, location and board, when it is first seen.
class Photographer {
 public:
  Photographer(Game& game, const Traveller& traveller, Path folder)
      : game(game), traveller(traveller), folder(std::move(folder)) {}

  void Look(bool touchFollows) {
    const std::string screen = traveller.Screen();
    const std::string tutorial = game.Get<TutorialService>()->CurrentTutorialName();
    if (tutorial.empty()) tutorialStep = 0;
    if (game.player.SeesTutorial()) {
      if (!touchFollows) return;
      Take(fmt::format("tutorial_{}_{}", tutorial, ++tutorialStep));
      if (screen == "DedoduvaUI") TakeBoardBehindTutorial();
    } else if (!touchFollows) {
      LookAtPassingScreens();
    } else {
      Take("screen_" + screen);
      if (screen == "Map") Take("location_" + game.Get<MapStateService>()->CurrentMapId());
      if (screen == "DedoduvaUI") TakeBoard();
    }
  }

 private:
  void TakeBoard() const { Take("level_" + GetCurrentDedoduvaSession(*game.Get<Container>())->levelId); }

  // After a guided move the board would no longer be the first one.
  void TakeBoardBehindTutorial() const {
    Canvas& overlay = *game.app.Find("Tutorial")->Get<Canvas>();
    overlay.SetEnabled(false);
    TakeBoard();
    overlay.SetEnabled(true);
  }

  // Some screens go by without a touch. They are taken when they have had time to open.
  void LookAtPassingScreens() {
    constexpr double openingSeconds = 0.6;
    const std::vector<ISceneController*> open =
        game.Get<SceneControllerService>()->GetActiveSceneControllers();
    for (const std::string address :
         {"DownloadingScreen", "PopupToast", "PopupToastMissionGoals", "RestedBonusTransition"}) {
      const double now = game.app.clock.RealTime();
      if (std::ranges::count(open, address, &ISceneController::GetSceneAddress) == 0)
        openSince.erase(address);
      else if (now - openSince.try_emplace(address, now).first->second >= openingSeconds)
        Take("screen_" + address);
    }
  }

  // A picture from an earlier start stays.
  void Take(const std::string& name) const {
    const Path file = folder / (name + ".png");
    if (std::filesystem::exists(file)) return;
    DrawList list;
    PaintScreen(list);
    const Vec2 size = game.app.device.phone.screen.Size();
    WriteFile(file, WritePng(DrawPicture(list, static_cast<int>(size.x), static_cast<int>(size.y))));
  }

  Game& game;
  const Traveller& traveller;
  const Path folder;
  int tutorialStep = 0;
  std::map<std::string, double> openSince;
};

// Starts the game, sends the traveller through it, and watches for trouble meanwhile.
class Tour {
 public:
  explicit Tour(const Options& options)
      : options(options),
        diary(OpenDiary(options.folder)),
        game(SetupOf(options, diary), Game::Until::Launch, [&](Headless& app) {
          if (!options.language.empty())
            app.device.preferences.Set(GameSettings::gameSettingsKey,
                                       WriteJson(GameSettingsObject{.locale = options.language}));
        }) {}

  // Returns false when the tour has failed, and prints why.
  bool Run() {
    try {
      Play();
      return true;
    } catch (const std::exception& error) {
      fmt::print(stderr, "tour: {}\nOn the screen: {}\n", error.what(),
                 fmt::join(game.app.ShownTexts(), " | "));
      return false;
    }
  }

 private:
  void Play() {
    WriteDiary();
    game.AwaitStart();
    if (!options.until.empty() && !game.Get<AlbumConfigService>()->HasMapConfig(options.until))
      throw Error("There is no location " + options.until);
    const bool isWhole = options.until.empty() && diary.starts == 1 && CountAttempts() == 0;

    traveller.looking.Add([this](bool touchFollows) { Watch(touchFollows); });
    traveller.Travel([this] { return !options.until.empty() && Maps().IsMapUnlocked(options.until); });
    if (isWhole) CheckTutorials();
    Print(Standing(), true);
  }

  void Watch(bool touchFollows) {
    CheckForTrouble();
    game.app.sounds.clear();  // Nobody reads this list here, and it would grow for the whole tour.
    if (!options.pictures.empty()) photographer.Look(touchFollows);
    // The player may have let the clock run on.
    if (game.app.clock.UtcNow() > diary.now + Span::Minutes(30)) WriteDiary();

    // A line is printed on coming back to the map, and when a popup of the map has changed the figures.
    const bool isOnMap = traveller.IsOnMap();
    if (isOnMap && (!wasOnMap || (touchFollows && traveller.Screen() == "Map" && Standing() != lastStanding)))
      Print(Standing(), false);
    wasOnMap = isOnMap;
  }

  // An error line needs no check here: the headless application throws at it.
  void CheckForTrouble() {
    const auto& reports = game.app.services.crashReports.Reports();
    if (!reports.empty()) throw Error("The game has reported: " + reports.front().message);
    for (const LogLine& line : game.app.log.Lines(checkedLines)) {
      checkedLines++;
      if (IsAboutMissingText(line)) throw Error(line.condition);
    }
  }

  void CheckTutorials() {
    const std::vector<std::string> played = game.Get<GameStateInfoService>()->GetPlayedTutorials();
    std::vector<std::string> missed = TutorialService::Names();
    std::erase_if(missed, [&](const std::string& name) { return std::ranges::count(played, name) > 0; });
    if (!missed.empty()) throw Error(fmt::format("These tutorials never came: {}", fmt::join(missed, ", ")));
  }

  int CountAttempts() {
    int attempts = 0;
    for (const MapStateController* location : Maps().MapStateControllers())
      for (const BaseLevel* level : location->AllLevels()) attempts += level->SessionCount();
    return attempts;
  }

  std::string Standing() {
    const MapStateController& location = Maps().CurrentMapStateController();
    return fmt::format(
        R"("Location": "{}", "Level": {}, "Stars": {}, "Coins": {}, "Attempts": {}, "Days": {})",
        location.MapId(), std::min(location.CurrentGlobalLevelNumber(), location.LastGlobalLevelNumber()),
        Maps().GlobalStarAmount(), game.Get<ResourcesStateService>()->GetAmount(CurrencyType::Coins),
        CountAttempts(),
        static_cast<int>((game.app.clock.UtcNow() - diary.began).TotalSeconds() /
                         Span::Days(1).TotalSeconds()));
  }

  void Print(const std::string& standing, bool isFinished) {
    WriteDiary();
    fmt::print("{{{}{}}}\n", standing, isFinished ? R"(, "Finished": true)" : "");
    std::fflush(stdout);
    lastStanding = standing;
  }

  void WriteDiary() {
    diary.now = game.app.clock.UtcNow();
    if (!options.folder.empty()) WriteFile(options.folder / "tour.json", WriteJson(diary));
  }

  MapStateService& Maps() { return *game.Get<MapStateService>(); }

  const Options options;
  Diary diary;
  Game game;
  Traveller traveller{game};
  Photographer photographer{game, traveller, options.pictures};
  std::size_t checkedLines = 0;
  bool wasOnMap = false;
  std::string lastStanding;
};

}  // namespace

int main(int count, char** arguments) try {
  Options options;
  Vexo::CommandLine line("Plays the whole game as a person would.");
  line.Add("--folder", options.folder, "Keep everything there, and go on from the game that is saved there");
  line.Add("--until", options.until, "End on arriving at the location with this id");
  line.Add("--seed", options.seed, "Another one deals other boards", {.least = 0});
  line.Add("--size", options.size, "Of the screen, in pixels");
  line.Add("--language", options.language, "The locale of the texts");
  line.Add("--pictures", options.pictures,
           "Write each screen, tutorial step, location and board into this folder");
  line.Parse(count, arguments);
  if (!options.language.empty() &&
      !std::ranges::count(LanguageConstants::supportedLanguages, options.language, &Language::locale))
    throw Error("There is no language " + options.language);
  return Tour(options).Run() ? 0 : 1;
} catch (const std::exception& error) {
  fmt::print(stderr, "tour: {}\n", error.what());
  return 1;
}
