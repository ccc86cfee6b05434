#pragma once

#include <map>
#include <string>

#include "platform/services/local.h"

namespace Vexo {

// RemoteConfig is the port for values that the developers set on a server, such as test groups and player
// segments.

using RemoteValues = std::map<std::string, std::string>;

// Fetched values are only visible once they are activated.
class RemoteConfig {
 public:
  virtual ~RemoteConfig() = default;

  // Sets the minimum time between two fetches by FetchAndActivate.
  virtual Task<> SetMinimumInterval(double seconds) = 0;
  // Replaces all earlier defaults. A default is used when neither the server nor the device has a value.
  virtual Task<> SetDefaults(RemoteValues values) = 0;
  virtual Task<> Fetch() = 0;
  virtual Task<> FetchAndActivate() = 0;

  // These return an empty text and false when there is no such value.
  virtual std::string Text(const std::string& key) const = 0;
  virtual bool Flag(const std::string& key) const = 0;
};

// The server's values are a JSON object of texts, under the key "remote_config".
class LocalRemoteConfig final : public RemoteConfig {
 public:
  explicit LocalRemoteConfig(LocalServices& services);

  Task<> SetMinimumInterval(double seconds) override;
  Task<> SetDefaults(RemoteValues values) override;
  Task<> Fetch() override;
  Task<> FetchAndActivate() override;
  std::string Text(const std::string& key) const override;
  bool Flag(const std::string& key) const override;

  // Tests set the values that the server gives from now on with this.
  void SetOnServer(const RemoteValues& values);
  Operation<RemoteValues> fetch;

 private:
  void Keep() const;

  LocalServices& services;
  struct Kept {
    RemoteValues fetched, active;
    std::int64_t fetchedAt = 0;  // Unix seconds
    void Fields(FieldVisitor& f);
  } kept;
  RemoteValues defaults;
  double minimumInterval = 12 * 3600;
};

// Names this installation of the game, so that a test group can be addressed.
class Installation {
 public:
  virtual ~Installation() = default;
  virtual Task<std::string> Token() = 0;
};

class LocalInstallation final : public Installation {
 public:
  explicit LocalInstallation(LocalServices& services)
      : token(services, "Installation.Token"), services(services) {}
  Task<std::string> Token() override;

  Operation<std::string> token;

 private:
  LocalServices& services;
};

}  // namespace Vexo
