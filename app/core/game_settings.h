#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/inject/injector.h"

namespace Vexo::Platform {
class Phone;
class Preferences;
class FieldVisitor;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

// Volumes from 0 to 1.
struct SoundSettings {
  float sfxNormalizedVolume = 1;
  float musicNormalizedVolume = 1;

  void Fields(Platform::FieldVisitor& f);
};

struct GameSettingsObject {
  std::string locale;
  SoundSettings soundSettings;
  int assetBundleFormatVersion = 0;  // of the bundles that fill the cache

  void Fields(Platform::FieldVisitor& f);
};

// What this device remembers besides the player's progress. Whoever changes the record saves it.
class GameSettings {
 public:
  static constexpr std::string_view gameSettingsKey = "GameSettings";

  void Inject(Platform::Injector& i) { i(phone, preferences); }

  // Read with the first use of each run, so that a reset followed by a restart takes effect.
  GameSettingsObject& Instance();
  void Save();
  // Forgets what is stored; the record in use stays as it is.
  void Reset();

 private:
  GameSettingsObject LoadOrCreateGameSettings() const;

  Platform::Phone* phone = nullptr;
  Platform::Preferences* preferences = nullptr;
  std::optional<GameSettingsObject> instance;
};

}  // namespace Vexo::Pimlo
