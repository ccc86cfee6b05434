#pragma once

#include <filesystem>
#include <memory>

#include "platform/content/bundles.h"
#include "platform/content/content.h"
#include "platform/device/device.h"
#include "platform/device/local_server.h"
#include "platform/services/services.h"

namespace Vexo {

// Process holds everything that outlives a restart of the game. ProcessFolders tells it where its files are.

// Missing folders are created when they are needed, except for the content folder.
struct ProcessFolders {
  std::filesystem::path device;   // all that this device remembers
  std::filesystem::path server;   // what the services' servers remember; several devices may share it
  std::filesystem::path hosts;    // what web servers offer, a folder for each: see LocalServer
  std::filesystem::path content;  // the built content
  std::filesystem::path packed;   // catalogs and bundles that are carried along
  std::filesystem::path tests;    // the results and pictures of a device test
};

// Holds everything that outlives the in-app restart. The window creates one, and so does each test that
// simulates a new start of the process. Single values that outlive a restart are declared as PerProcess; they
// are reset when a Process is created.
class Process {
 public:
  // `network` answers for the hosts that have no folder. If it is null, those hosts cannot be reached.
  Process(const ProcessFolders& folders, Clock& clock, Host& host, PhoneFacts facts,
          std::unique_ptr<HttpSource> network = nullptr);

  // Hooks the members into the frames of the run, and binds them there so that they can be injected.
  void Join(Run& run);

  LocalServer server;         // a server is not affected by the game's restart
  Device device;              // the phone, and what is kept on it
  BundleCache bundles;        // the downloads are on disk
  Content content;            // a restart would only load the same catalogs again
  EmbeddedServices services;  // some services may be set up only once
};

}  // namespace Vexo
