#pragma once

#include <filesystem>
#include <memory>

#include "platform/async/run.h"
#include "platform/content/bundles.h"
#include "platform/content/content.h"
#include "platform/device/device.h"
#include "platform/services/services.h"

namespace Vexo::Platform {

struct Folders {
  std::filesystem::path device;   // what this device remembers
  std::filesystem::path server;   // what the embedded services keep for all devices
  std::filesystem::path content;  // what came with the application
};
// Where the build puts the content: beside the program.
std::filesystem::path ContentBesideProgram();

// The application but for its window: what outlives the in-app restart, and one run after another. The window
// drives it and shows it; tests drive it through Headless.
class Application {
 public:
  Application(const Folders& folders, Clock& clock, HttpSource& internet, Host& host, PhoneFacts facts);
  ~Application();

  // Begins the game with the first scene, now and after every restart.
  void Start();
  // `seconds` after the last one. A restart or the end follow when it is over.
  void Frame(double seconds);
  bool IsOver() const { return over; }

  Device device;
  BundleCache bundles;
  Content content;
  EmbeddedServices services;

 private:
  void Open();

  std::unique_ptr<Run> run;
  bool started = false;
  bool over = false;
};

}  // namespace Vexo::Platform
