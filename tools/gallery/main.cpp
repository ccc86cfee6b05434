// Takes the started game straight to each screen and popup, and writes what a player sees there: a picture,
// and a strip of moments for what moves. exhibit.h tells how to add something.
//
//   build/dev/gallery pictures                                               # everything, into that folder
//   build/dev/gallery pictures --only toast --language de --size 864x1920    # a part, in German

#include <algorithm>
#include <cstdio>

#include "platform/device/files.h"
#include "platform/draw/png.h"
#include "tools/command_line/command_line.h"
#include "tools/gallery/exhibit.h"

namespace {

using namespace Vexo::Platform;
using namespace Vexo::Pimlo;

void Show(const Exhibit& exhibit, const Visit::Setup& setup, const std::filesystem::path& file) {
  Visit visit(exhibit, setup);
  exhibit.open(visit);
  if (!setup.draws) return;
  std::filesystem::create_directories(file.parent_path());
  WriteFile(file, WritePng(visit.Sheet()));
  std::printf("%s\n", file.c_str());
}

// Returns false when the exhibit has failed.
bool ShowStillAndMoving(const Exhibit& exhibit, Visit::Setup setup, const std::filesystem::path& folder) {
  const float stripWidth = exhibit.closeUp < 1 ? 480 : 240;  // of each moment, in pixels
  try {
    Show(exhibit, setup, folder / (exhibit.name + ".png"));
    setup.size = setup.size * (stripWidth / setup.size.x);
    setup.moves = true;
    if (exhibit.moves) Show(exhibit, setup, folder / (exhibit.name + "_moving.png"));
    return true;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "gallery: %s: %s\n", exhibit.name.c_str(), error.what());
    return false;
  }
}

}  // namespace

int main(int count, char** arguments) {
  std::filesystem::path folder;
  std::string only;
  Visit::Setup setup;
  Vexo::CommandLine::Size size{1080, 1920};
  bool dryRun = false;
  Vexo::CommandLine line("Writes pictures of screens and popups in the started game.");
  line.Add("FOLDER", folder, "Where the pictures go");
  line.Add("--only", only, "Only the exhibits whose names begin so");
  line.Add("--language", setup.language, "The locale of the texts");
  line.Add("--size", size, "Of the screen, in pixels");
  line.Add("--dry-run", dryRun, "Opens the exhibits without drawing, to find those that fail");
  line.Parse(count, arguments);
  setup.size = {static_cast<float>(size[0]), static_cast<float>(size[1])};
  setup.draws = !dryRun;

  std::vector<Exhibit>& all = Exhibits::All();
  std::ranges::sort(all, {}, &Exhibit::name);
  int shown = 0, failed = 0;
  for (const Exhibit& exhibit : all) {
    if (!exhibit.name.starts_with(only)) continue;
    shown++;
    failed += !ShowStillAndMoving(exhibit, setup, folder);
  }
  if (shown > 0) return failed > 0;
  std::fprintf(stderr, "gallery: there is no \"%s\", only", only.c_str());
  for (const Exhibit& exhibit : all) std::fprintf(stderr, " %s", exhibit.name.c_str());
  std::fprintf(stderr, "\n");
  return 1;
}
