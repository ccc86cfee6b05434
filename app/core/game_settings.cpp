/*
 * Keeps one settings record in memory and stores it as JSON under a single preferences key.
 * Instance loads the record when none is held yet and hands out a reference, so callers edit it in
 * place before they save.
 */
#include "app/core/game_settings.h"

#include "app/core/language.h"
#include "platform/base/error.h"
#include "platform/base/log.h"
#include "platform/device/preferences.h"
#include "platform/record/record.h"

namespace Vexo::Pimlo {

void SoundSettings::Fields(FieldVisitor& f) {
  f("SfxNormalizedVolume", sfxNormalizedVolume, Declared(1));
  f("MusicNormalizedVolume", musicNormalizedVolume, Declared(1));
}

void GameSettingsObject::Fields(FieldVisitor& f) {
  f("Locale", locale);
  f("SoundSettings", soundSettings);
  f("BundleFormat", assetBundleFormatVersion);
}

GameSettingsObject& GameSettings::Instance() {
  if (!instance) instance = LoadOrCreateGameSettings();
  return *instance;
}

// Writing goes through Instance, so a Save before any other use loads the record first, and a Save
// after Reset stores the settings in memory again.
void GameSettings::Save() { preferences->Set(gameSettingsKey, WriteJson(Instance())); }

void GameSettings::Reset() { preferences->Erase(gameSettingsKey); }

GameSettingsObject GameSettings::LoadOrCreateGameSettings() const {
  const GameSettingsObject fresh{.locale = std::string(ToLanguage(phone->facts.language).locale)};
  const std::string text = preferences->Get(gameSettingsKey);
  if (text.empty()) return fresh;
  try {
    // Filling a copy leaves `fresh` untouched, so text that fails halfway gives the plain defaults
    // and not a half-filled record.
    GameSettingsObject stored = fresh;
    FillFromJson(stored, text, gameSettingsKey);
    return stored;
  } catch (const Error& error) {
    LogInfo(error.what());
    return fresh;
  }
}

}  // namespace Vexo::Pimlo
