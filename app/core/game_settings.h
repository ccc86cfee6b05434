#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "platform/record/forward.h"

namespace Vexo::Pimlo {

// GameSettings stores what this device remembers besides the player's progress, such as language and volumes.

// Volumes from 0 to 1.
struct SoundSettings {
  float sfxNormalizedVolume = 1;
  float musicNormalizedVolume = 1;

  void Fields(FieldVisitor& f);
};

struct GameSettingsObject {
  std::string locale;
  SoundSettings soundSettings;
  int assetBundleFormatVersion = 0;  // the format of the bundles in the cache

  void Fields(FieldVisitor& f);
};

// Code that changes the record must call Save.
class GameSettings {
 public:
  static constexpr std::string_view gameSettingsKey = "GameSettings";

  void Inject(Injector& i) { i(phone, preferences); }

  // The record is read at its first use in each run, so a Reset takes effect after a restart.
  GameSettingsObject& Instance();
  void Save();
  // Deletes the stored settings. The record in memory stays as it is.
  void Reset();

 private:
  GameSettingsObject LoadOrCreateGameSettings() const;

  Phone* phone = nullptr;
  Preferences* preferences = nullptr;
  std::optional<GameSettingsObject> instance;
};

}  // namespace Vexo::Pimlo
