#pragma once

#include <string>

#include "engine/frame/input/recording.h"
#include "platform/base/error.h"
#include "platform/device/files.h"
#include "platform/record/record.h"

namespace Vexo::Dedoduva {

// Reads a recording. A level definition is read as an attempt with this seed and without any input.
inline DedoduvaRecording ReadAttempt(const std::string& file, int seed) {
  const std::optional<std::string> text = ReadFile(file);
  if (!text) throw Error("There is no file " + file);
  const Json json = Json::Parse(*text, file);
  if (json.Find("Level")) return ReadRecording(*text, file);

  DedoduvaRecording attempt;
  attempt.seed = seed;
  attempt.level = std::make_shared<LevelConfig>();
  FillFromTree(*attempt.level, json, file);
  return attempt;
}

}  // namespace Vexo::Dedoduva
