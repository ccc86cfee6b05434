/*
 * Runs a game for one exhibit and gathers what it shows and sounds like. The constructor turns the
 * exhibit and the setup into a prepared game, each Look adds a picture and a mark in the list of
 * sounds, and Sheet and SoundLog turn these into one image and one line of text.
 */
#include "tools/gallery/exhibit.h"

#include <algorithm>

#include "app/core/game_settings.h"
#include "platform/device/preferences.h"
#include "platform/record/record.h"
#include "platform/world/camera.h"

namespace Vexo::Pimlo {

std::vector<Exhibit>& Exhibits::All() {
  // Made at the first call, so it is ready even for tables that are built before main.
  static std::vector<Exhibit> all;
  return all;
}

static Game::Prepare Preparation(const Exhibit& exhibit, const std::string& locale) {
  return [&](Headless& app) {
    // The exhibit goes first, so the settings written next replace any that it stored under this
    // key. Both captures are references and must live until the game has called this.
    if (exhibit.prepare) exhibit.prepare(app);
    app.device.preferences.Set(GameSettings::gameSettingsKey,
                               WriteJson(GameSettingsObject{.locale = locale}));
  };
}

static HeadlessSetup SetupOf(const Exhibit& exhibit, const Visit::Setup& visit) {
  HeadlessSetup setup{.screen = visit.size};
  constexpr float notch = 0.055f, systemBar = 0.04f;  // shares of the screen's height
  // On a height of 1920 the safe area starts at 76.8 and is 0.905 * 1920 = 1737.6 high.
  if (visit.hasNotch)
    setup.safeArea = {0, systemBar * visit.size.y, visit.size.x, (1 - notch - systemBar) * visit.size.y};
  return exhibit.hasTutorials ? WithTutorials(setup) : setup;
}

Visit::Visit(const Exhibit& exhibit, const Setup& setup)
    : Game(Saved{exhibit.savedGame ? exhibit.savedGame() : ""}, exhibit.from, SetupOf(exhibit, setup),
           Preparation(exhibit, setup.language)),
      moves(setup.moves),
      closeUp(exhibit.closeUp) {
  if (setup.draws) drawing.emplace(static_cast<int>(setup.size.x), static_cast<int>(setup.size.y));
}

void Visit::Look(double seconds) {
  app.Run(seconds);
  app.Step();
  // Noted before the return, so that SoundLog also works for a visit that doesn't draw.
  soundsBeforePicture.push_back(app.sounds.size());
  if (!drawing) return;
  DrawList list;
  PaintScreen(list);
  pictures.push_back(drawing->Draw(list));
}

void Visit::Look(int times, double seconds) {
  for (int i = 0; i < times; i++) Look(seconds);
}

// Two sounds before the first picture and none before the second give "a.wav b.wav [1] [2] ".
// Sounds after the last picture are left out. A path without a slash stays whole, since npos + 1
// is 0.
std::string Visit::SoundLog() const {
  std::string log;
  std::size_t sound = 0;
  for (int picture = 1; const std::size_t end : soundsBeforePicture) {
    for (; sound < end; sound++) log += app.sounds[sound].substr(app.sounds[sound].rfind('/') + 1) + " ";
    log += "[" + std::to_string(picture++) + "] ";
  }
  return log;
}

Bitmap Visit::Sheet() const {
  if (pictures.empty()) throw Error("The exhibit never calls Look");
  constexpr int gap = 8;
  // A close-up keeps only the first rows of each picture, so 0.5 leaves 960 of 1920. It must not
  // exceed 1, or the copying below would read past the picture.
  const int columns = closeUp < 1 ? 4 : 8;
  const int count = static_cast<int>(pictures.size());
  const int width = pictures[0].width + gap,
            height = static_cast<int>(static_cast<float>(pictures[0].height) * closeUp) + gap;
  Bitmap sheet(width * std::min(count, columns) - gap, height * ((count - 1) / columns + 1) - gap);
  for (int i = 0; i < count; i++)
    for (int y = 0; y < height - gap; y++)
      std::copy_n(pictures[static_cast<std::size_t>(i)].At(0, y), (width - gap) * 4,
                  sheet.At(i % columns * width, i / columns * height + y));
  return sheet;
}

}  // namespace Vexo::Pimlo
