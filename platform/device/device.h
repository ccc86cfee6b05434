#pragma once

#include <filesystem>

#include "platform/device/clock.h"
#include "platform/device/files.h"
#include "platform/device/http.h"
#include "platform/device/phone.h"
#include "platform/device/preferences.h"

namespace Vexo {

class Run;

// Holds the parts of the device that the game uses: clock, files, preferences, network and phone. The window
// or a test creates one per process, and it outlives the in-app restart.
struct Device {
  // The device stores its data in `folder`. Throws when another game is running with that folder.
  Device(const std::filesystem::path& folder, const std::filesystem::path& packedFolder, Clock& clock,
         HttpSource& internet, Host& host, PhoneFacts facts)
      : lock(folder),
        clock(clock),
        files(folder / "files", packedFolder),
        preferences(folder / "preferences.sqlite"),
        http(files, internet),
        phone(host, std::move(facts)) {}

  // Hooks into the run's frames, and binds Clock, Files, Preferences, Http and Phone for injection.
  void Join(Run& run);

  FolderLock lock;
  Clock& clock;
  Files files;
  Preferences preferences;
  Http http;
  Phone phone;
};

}  // namespace Vexo
