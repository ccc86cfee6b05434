#include "state/levels/dedoduva_debug_utility.h"

#include "platform/device/files.h"
#include "platform/services/share_sheet.h"

namespace Vexo::Pimlo {

std::filesystem::path DedoduvaDebugUtility::RecordingFilePath() const {
  return files->DataFolder() / "recordings.json";
}

void DedoduvaDebugUtility::ExportSessionRecordings() const {
  if (!files->Exists(RecordingFilePath())) return;
  shareSheet->Share({.subject = "Dedoduva Session Recording",
                     .text = {},
                     .files = {RecordingFilePath().string()},
                     .types = {"text/plain"},
                     .title = "Select sharing app"});
}

}  // namespace Vexo::Pimlo
