/*
 * Moves values from the server to `fetched` and from there to `active`, and saves both sets on the
 * device. Text and Flag see only the active values and the defaults, so a plain Fetch changes
 * nothing for them until FetchAndActivate runs. The installation's token is made once and then
 * read from its own file.
 */
#include "platform/services/remote_config.h"

#include "platform/base/random.h"
#include "platform/base/text.h"

namespace Vexo {

static constexpr std::string_view serverKey = "remote_config";

void LocalRemoteConfig::Kept::Fields(FieldVisitor& f) {
  f("Fetched", fetched);
  f("Active", active);
  f("FetchedAt", fetchedAt);
}

LocalRemoteConfig::LocalRemoteConfig(LocalServices& services)
    : fetch(services, "RemoteConfig.Fetch"),
      services(services),
      kept(TryReadRecord<Kept>(services.DeviceFile("remote_config.json"))) {}

Task<> LocalRemoteConfig::SetMinimumInterval(double seconds) {
  minimumInterval = seconds;
  co_return;
}

Task<> LocalRemoteConfig::SetDefaults(RemoteValues values) {
  defaults = std::move(values);
  co_return;
}

Task<> LocalRemoteConfig::Fetch() {
  RemoteValues values = co_await fetch.Call("", [this] {
    return ReadJson<RemoteValues>(services.Server().Get(serverKey).value_or("{}"), serverKey);
  });
  // An exception from the call skips these lines, so the old values and their time stay.
  kept.fetched = std::move(values);
  kept.fetchedAt = services.Time().UtcNow().UnixSeconds();
  Keep();
}

Task<> LocalRemoteConfig::FetchAndActivate() {
  const auto age = static_cast<double>(services.Time().UtcNow().UnixSeconds() - kept.fetchedAt);
  // Before the first fetch fetchedAt is 0, so the age is huge and a fetch follows. With the
  // default interval of 43200 seconds, an age of 36000 only activates what is already there. A
  // negative age means that the clock was set back, which could otherwise hold up fetching for a
  // long time.
  if (age >= minimumInterval || age < 0) co_await Fetch();
  kept.active = kept.fetched;
  Keep();
}

std::string LocalRemoteConfig::Text(const std::string& key) const {
  // An active value hides the default even when it is empty.
  for (const RemoteValues* values : {&kept.active, &defaults})
    if (const auto found = values->find(key); found != values->end()) return found->second;
  return {};
}

bool LocalRemoteConfig::Flag(const std::string& key) const {
  const std::string text = Text(key);
  return text == "1" || EqualIgnoringCase(text, "true");
}

void LocalRemoteConfig::SetOnServer(const RemoteValues& values) {
  services.Server().Put(serverKey, WriteJson(values));
}

// Values that the device cannot keep are fetched again at the next start.
void LocalRemoteConfig::Keep() const { TryWriteRecord(services.DeviceFile("remote_config.json"), kept); }

Task<std::string> LocalInstallation::Token() {
  return token.Call("", [this] {
    const std::filesystem::path file = services.DeviceFile("installation.txt");
    std::optional<std::string> known = ReadFile(file);
    // emplace returns the new text, so the file and the caller get the same one.
    if (!known) WriteFile(file, known.emplace(NewId().Text()));
    return *known;
  });
}

}  // namespace Vexo
