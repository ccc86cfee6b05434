#pragma once

#include <filesystem>
#include <memory>

#include "platform/content/bundles.h"
#include "platform/content/content.h"
#include "platform/device/device.h"
#include "platform/device/local_server.h"
#include "platform/services/services.h"

namespace Vexo::Platform {

// Missing ones are made when they are needed, but for the content.
struct ProcessFolders {
  std::filesystem::path device;   // all that this device remembers
  std::filesystem::path server;   // what the services' servers remember; several devices may share it
  std::filesystem::path hosts;    // what web servers offer, a folder for each: see LocalServer
  std::filesystem::path content;  // the built content
  std::filesystem::path packed;   // catalogs and bundles that are carried along
  std::filesystem::path tests;    // the results and pictures of a device test
};

// The one list of what outlives the in-app restart. The window makes one, and so does each test that stands
// for a new start of the process. Plain values that outlive it, too, are declared as PerProcess and begin
// anew with this.
class Process {
 public:
  // The network answers for the hosts that have no folder; without one they can't be reached.
  Process(const ProcessFolders& folders, Clock& clock, Host& host, PhoneFacts facts,
          std::unique_ptr<HttpSource> network = nullptr);

  // Takes part in the frames of a run. Everything here can be injected there.
  void Join(Run& run);

  LocalServer server;         // a server doesn't notice
  Device device;              // the phone, and what is kept on it
  BundleCache bundles;        // on disk
  Content content;            // with its loaded catalogs, which a restart would only load again
  EmbeddedServices services;  // some may be set up only once
};

}  // namespace Vexo::Platform
