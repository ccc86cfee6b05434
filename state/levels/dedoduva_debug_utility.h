#pragma once

#include <filesystem>

#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"

namespace Vexo::Dedoduva {
struct DedoduvaRecording;
}

namespace Vexo::Pimlo {

// Knows where the recording of the last attempt is kept, and loads or shares it for debugging.
class DedoduvaDebugUtility {
 public:
  void Inject(Injector& i) { i(files, shareSheet); }

  // The puzzle writes this file.
  std::filesystem::path RecordingFilePath() const;
  // Loads the attempt in that file, to be played again. The result is null unless
  // `DedoduvaDebuggingOptions::replay` is on.
  std::shared_ptr<const Dedoduva::DedoduvaRecording> TryLoad() const;
  // Does nothing while there is no recording.
  void ExportSessionRecordings() const;

 private:
  Files* files = nullptr;
  INativeShare* shareSheet = nullptr;
};

}  // namespace Vexo::Pimlo
