#pragma once

#include "app/core/command.h"
#include "platform/device/forward.h"

namespace Vexo::Pimlo {

class IConnectivityService;

// Fetches a text from a web address.
class DownloadCommandAsync final : public ResultCommandAsync<std::string> {
 public:
  void Inject(Injector& i) override { i(http, connectivityService); }
  // The timeout is in seconds and applies to each try.
  DownloadCommandAsync& Init(std::string newAddress, double newTimeout, int newTries) {
    address = std::move(newAddress);
    timeout = newTimeout;
    tries = newTries;
    return *this;
  }

 protected:
  Task<std::string> ExecuteInternal() override;

 private:
  Http* http = nullptr;
  IConnectivityService* connectivityService = nullptr;
  std::string address;
  double timeout = 0;
  int tries = 0;
};

}  // namespace Vexo::Pimlo
