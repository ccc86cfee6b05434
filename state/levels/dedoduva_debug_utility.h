#pragma once

#include <filesystem>

#include "platform/inject/injector.h"

namespace Vexo::Platform {
class Files;
class ShareSheet;
}  // namespace Vexo::Platform

namespace Vexo::Dedoduva {
struct DedoduvaRecording;
}

namespace Vexo::Pimlo {

// Knows where the recording of the last attempt is kept, and loads or shares it for debugging.
class DedoduvaDebugUtility {
 public:
  void Inject(Platform::Injector& i) { i(files, shareSheet); }

  // The puzzle writes this file.
  std::filesystem::path RecordingFilePath() const;
  // Loads the attempt in that file, to be played again. The result is null unless
  // `DedoduvaDebuggingOptions::replay` is on.
  std::shared_ptr<const Dedoduva::DedoduvaRecording> TryLoad() const;
  // Does nothing while there is no recording.
  void ExportSessionRecordings() const;

 private:
  Platform::Files* files = nullptr;
  Platform::ShareSheet* shareSheet = nullptr;
};

}  // namespace Vexo::Pimlo
