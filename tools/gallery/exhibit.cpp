#include "tools/gallery/exhibit.h"

#include <algorithm>

#include "app/core/game_settings.h"
#include "platform/device/preferences.h"
#include "platform/record/record.h"
#include "platform/sdl/drawing.h"
#include "platform/world/camera.h"

namespace Vexo::Pimlo {

using namespace Platform;

std::vector<Exhibit>& Exhibits::All() {
  static std::vector<Exhibit> all;
  return all;
}

static Game::Prepare Preparation(const Exhibit& exhibit, const std::string& locale) {
  return [&](Headless& app) {
    if (exhibit.prepare) exhibit.prepare(app);
    app.device.preferences.Set(GameSettings::gameSettingsKey,
                               WriteJson(GameSettingsObject{.locale = locale}));
  };
}

static HeadlessSetup SetupOf(const Exhibit& exhibit, Vec2 screen) {
  const HeadlessSetup setup{.screen = screen};
  return exhibit.hasTutorials ? WithTutorials(setup) : setup;
}

Visit::Visit(const Exhibit& exhibit, const Setup& setup)
    : Game(Saved{exhibit.savedGame ? exhibit.savedGame() : ""}, exhibit.from, SetupOf(exhibit, setup.size),
           Preparation(exhibit, setup.language)),
      moves(setup.moves),
      draws(setup.draws),
      closeUp(exhibit.closeUp) {}

void Visit::Look(double seconds) {
  app.Run(seconds);
  app.Step();
  if (!draws) return;
  DrawList list;
  PaintScreen(list);
  const Vec2 size = app.device.phone.screen.Size();
  pictures.push_back(DrawPicture(list, static_cast<int>(size.x), static_cast<int>(size.y)));
}

void Visit::Look(int times, double seconds) {
  for (int i = 0; i < times; i++) Look(seconds);
}

Bitmap Visit::Sheet() const {
  if (pictures.empty()) throw Error("The exhibit never calls Look");
  constexpr int gap = 8;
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
