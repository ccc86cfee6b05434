/*
 * Finds the recorded attempt in the data folder, and either parses it for a replay or hands the
 * file to the share sheet.
 */
#include "state/levels/dedoduva_debug_utility.h"

#include "engine/frame/input/recording.h"
#include "platform/device/files.h"
#include "platform/services/share_sheet.h"

namespace Vexo::Pimlo {

std::filesystem::path DedoduvaDebugUtility::RecordingFilePath() const {
  return files->DataFolder() / "recordings.json";
}

std::shared_ptr<const Dedoduva::DedoduvaRecording> DedoduvaDebugUtility::TryLoad() const {
  // The option is tested first, so the file is neither read nor parsed in ordinary play.
  if (!Dedoduva::DedoduvaDebuggingOptions::replay) return nullptr;
  const std::optional<std::string> text = files->Read(RecordingFilePath());
  if (!text) return nullptr;
  return std::make_shared<Dedoduva::DedoduvaRecording>(
      Dedoduva::ReadRecording(*text, RecordingFilePath().string()));
}

void DedoduvaDebugUtility::ExportSessionRecordings() const {
  if (!files->Exists(RecordingFilePath())) return;
  // The recording goes out as an attached file, named by its path, and the text stays empty.
  shareSheet->Share({.subject = "Dedoduva Session Recording",
                     .text = {},
                     .files = {RecordingFilePath().string()},
                     .types = {"text/plain"},
                     .title = "Select sharing app"});
}

}  // namespace Vexo::Pimlo
