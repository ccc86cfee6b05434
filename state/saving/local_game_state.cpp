#include "state/saving/local_game_state.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/config/config_service.h"
#include "app/error/crash_reporting.h"
#include "platform/base/log.h"
#include "platform/content/content.h"
#include "platform/device/clock.h"
#include "platform/device/preferences.h"
#include "platform/record/record.h"

namespace Vexo::Pimlo {

void GameOwner::Fields(FieldVisitor& f) {
  f("Path", path);
  f("IsLinked", isLinked);
}

template <class T>
static T ReadNote(const Preferences& preferences, std::string_view key) {
  const std::string text = preferences.Get(key);
  try {
    return text.empty() ? T() : ReadJson<T>(text, key);
  } catch (const Error& error) {
    LogWarning(error.what());
    return {};
  }
}

GameState ReadGameState(std::string_view text, std::string_view source) {
  const Json json = Json::Parse(text, source);
  if (!json.AsObject()) throw Error(fmt::format("{}: expected an object, found {}", source, json.KindName()));
  GameState document;
  FillFromTree(document, json, source);
  return document;
}

std::string SaveStampOf(DateTime utc) {
  const CalendarTime t = utc.Calendar();
  return fmt::format("{:02}/{:02}/{:04} {:02}:{:02}:{:02}", t.month, t.day, t.year, t.hour, t.minute,
                     t.second);
}

std::optional<DateTime> ParseSaveStamp(std::string_view stamp) {
  constexpr std::string_view form = "MM/dd/yyyy HH:mm:ss";
  if (stamp.size() != form.size() || stamp[2] != '/' || stamp[5] != '/') return std::nullopt;
  return DateTime::Parse(fmt::format("{}-{}-{}T{}Z", stamp.substr(6, 4), stamp.substr(0, 2),
                                     stamp.substr(3, 2), stamp.substr(11)));
}

GameState& LocalGameState::Load() {
  if (std::string text = preferences->Get(gameStateKey); !text.empty()) {
    try {
      return Adopt(ReadGameState(text, gameStateKey));
    } catch (const Error& error) {
      CrashlyticsHelper::LogToCrashlytics(
          fmt::format("Local game state cannot be loaded! Exception: {}", error.what()));
      KeepUnreadable(std::move(text));
    }
  }
  // The local stamp is erased too. If it stayed, it would equal the cloud's stamp, and the empty default game
  // would be uploaded over the player's real one.
  Erase();
  return Current();
}

void LocalGameState::KeepUnreadable(std::string text) {
  const auto key = [](int number) { return fmt::format("{}{}", unreadableKey, number); };
  int number = 1;
  while (preferences->Has(key(number))) number++;
  preferences->Set(key(number), std::move(text));
}

GameState& LocalGameState::Adopt(GameState document) {
  return *documents.emplace_back(std::make_unique<GameState>(std::move(document)));
}

std::string LocalGameState::Write() {
  GameState& document = Current();
  // This uses the device's clock and not TimeService, which the debug menu can shift, because stamps are
  // compared with those of other devices.
  document.info.syncTimeStamp = SaveStampOf(clock->UtcNow());
  document.compatibleGameVersionConfig.SetPlatformVersionConfig(configService->PlatformVersionConfig());
  std::string text = WriteJson(document);
  preferences->Set(gameStateKey, text);
  if (settled) {
    Remember(*std::exchange(settled, std::nullopt));
    preferences->Erase(unconfirmedStampsKey);
  }
  LogInfo("Saved GameState to player prefs.");
  return text;
}

void LocalGameState::Erase() {
  preferences->Erase(gameStateKey);
  for (const std::string_view key :
       {localStampKey, localFingerprintKey, localPurchasesKey, unconfirmedStampsKey, ownerKey})
    preferences->Erase(key);
  Adopt(ReadDefault());
}

GameState LocalGameState::ReadDefault() const {
  constexpr std::string_view address = "Configs/default_gamestate";
  const auto text = content->BuiltInText(address);
  if (!text) throw NotFound(fmt::format("The application came without \"{}\"", address));
  return ReadGameState(*text, address);
}

std::string LocalGameState::LocalStamp() const { return preferences->Get(localStampKey); }

std::string LocalGameState::LocalFingerprint() const { return preferences->Get(localFingerprintKey); }

std::vector<PurchaseState> LocalGameState::LocalPurchases() const {
  if (preferences->Has(localPurchasesKey))
    return ReadNote<std::vector<PurchaseState>>(*preferences, localPurchasesKey);
  std::vector<PurchaseState> purchases = Current().shop.history;
  const std::optional<DateTime> saved = ParseSaveStamp(LocalStamp());
  std::erase_if(purchases, [&](const PurchaseState& purchase) {
    // A stamp is cut to the second. An uncut date would lie after the very save that holds the purchase.
    return ParseSaveStamp(SaveStampOf(purchase.date)) > saved;
  });
  return purchases;
}

void LocalGameState::Remember(const SettledGame& game) {
  preferences->Set(localStampKey, game.stamp);
  preferences->Set(localFingerprintKey, game.fingerprint);
  preferences->Set(localPurchasesKey, WriteJson(game.purchases));
}

// The stamps are stored one per line, the oldest first.
void LocalGameState::NoteUpload() {
  constexpr std::ptrdiff_t stampsKept = 200;
  const std::string line = Current().info.syncTimeStamp + "\n";
  std::string lines = preferences->Get(unconfirmedStampsKey);
  if (!lines.ends_with(line)) lines += line;
  if (std::ranges::count(lines, '\n') > stampsKept) lines.erase(0, lines.find('\n') + 1);
  preferences->Set(unconfirmedStampsKey, std::move(lines));
}

void LocalGameState::ConfirmUpload(const SettledGame& upload) {
  const std::string lines = "\n" + preferences->Get(unconfirmedStampsKey);
  const std::string line = "\n" + upload.stamp + "\n";
  const std::size_t found = lines.find(line);
  const bool isNoted = found != std::string::npos;
  if (isNoted) preferences->Set(unconfirmedStampsKey, lines.substr(found + line.size()));
  // Two saves within a second have the same stamp, and the later one counts.
  if (isNoted || upload.stamp == LocalStamp()) Remember(upload);
}

GameOwner LocalGameState::Owner() const { return ReadNote<GameOwner>(*preferences, ownerKey); }

void LocalGameState::SetOwner(const GameOwner& owner) { preferences->Set(ownerKey, WriteJson(owner)); }

}  // namespace Vexo::Pimlo
