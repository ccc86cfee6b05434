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

using namespace Vexo;
using namespace Vexo::Pimlo;

struct Output {
  std::filesystem::path folder;
  int momentWidth = 240;  // in pixels; a close-up has twice as many
  bool listsSounds = false;
};

void Show(const Exhibit& exhibit, const Visit::Setup& setup, const Output& output) {
  Visit visit(exhibit, setup);
  exhibit.open(visit);
  const std::string name = exhibit.name + (setup.moves ? "_moving" : "");
  const std::filesystem::path file = output.folder / (name + ".png");
  if (output.listsSounds) std::printf("%s: %s\n", name.c_str(), visit.SoundLog().c_str());
  if (!setup.draws) return;
  std::filesystem::create_directories(file.parent_path());
  WriteFile(file, WritePng(visit.Sheet()));
  std::printf("%s\n", file.c_str());
}

// Returns false when the exhibit has failed.
bool ShowStillAndMoving(const Exhibit& exhibit, Visit::Setup setup, const Output& output) {
  const float stripWidth = static_cast<float>(output.momentWidth * (exhibit.closeUp < 1 ? 2 : 1));
  try {
    Show(exhibit, setup, output);
    setup.size = setup.size * (stripWidth / setup.size.x);
    setup.moves = true;
    if (exhibit.moves) Show(exhibit, setup, output);
    return true;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "gallery: %s: %s\n", exhibit.name.c_str(), error.what());
    return false;
  }
}

}  // namespace

int main(int count, char** arguments) {
  Output output;
  std::string only;
  Visit::Setup setup;
  Vexo::CommandLine::Size size{1080, 1920};
  bool dryRun = false;
  Vexo::CommandLine line("Writes pictures of screens and popups in the started game.");
  line.Add("FOLDER", output.folder, "Where the pictures go");
  line.Add("--only", only, "Only the exhibits whose names begin so");
  line.Add("--language", setup.language, "The locale of the texts");
  line.Add("--size", size, "Of the screen, in pixels");
  line.Add("--notch", setup.hasNotch, "A phone with a notch and a system bar");
  line.Add("--moment-width", output.momentWidth, "Of each picture in a strip, in pixels", {60, 1440});
  line.Add("--sounds", output.listsSounds, "Prints the sounds that play before each picture");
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
    failed += !ShowStillAndMoving(exhibit, setup, output);
  }
  if (shown > 0) return failed > 0;
  std::fprintf(stderr, "gallery: there is no \"%s\", only", only.c_str());
  for (const Exhibit& exhibit : all) std::fprintf(stderr, " %s", exhibit.name.c_str());
  std::fprintf(stderr, "\n");
  return 1;
}
