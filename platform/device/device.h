#pragma once

#include <filesystem>

#include "platform/device/clock.h"
#include "platform/device/files.h"
#include "platform/device/http.h"
#include "platform/device/phone.h"
#include "platform/device/preferences.h"

namespace Vexo::Platform {

class Run;

// All that the game reaches outside of its own memory, made once per process by the window or by a test. It
// outlives the in-app restart.
struct Device {
  // `folder` keeps what the device remembers. Throws when another game is running with it.
  Device(const std::filesystem::path& folder, const std::filesystem::path& packedFolder, Clock& clock,
         HttpSource& internet, Host& host, PhoneFacts facts)
      : lock(folder),
        clock(clock),
        files(folder / "files", packedFolder),
        preferences(folder / "preferences.sqlite"),
        http(files, internet),
        phone(host, std::move(facts)) {}

  // Takes part in its frames, and can be injected there: Clock, Files, Preferences, Http and Phone.
  void Join(Run& run);

  FolderLock lock;
  Clock& clock;
  Files files;
  Preferences preferences;
  Http http;
  Phone phone;
};

}  // namespace Vexo::Platform
