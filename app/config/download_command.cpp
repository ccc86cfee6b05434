#include "app/config/download_command.h"

#include <fmt/format.h>

#include "app/life/connectivity_service.h"
#include "platform/base/log.h"
#include "platform/device/http.h"

namespace Vexo::Pimlo {

Task<std::string> DownloadCommandAsync::ExecuteInternal() {
  if (!connectivityService->IsOnline()) throw NetworkError("No internet connection");
  for (int i = 0; i < tries; i++) {
    const Request request = http->Get(address, timeout);
    co_await request;
    if (!request.HasFailed()) co_return request.Body();
    if (i + 1 < tries)
      LogWarning(fmt::format("Retry {}/{}", i + 2, tries));
    else if (request.IsNetworkError())
      throw NetworkError(fmt::format("'{}' returned error: {}", address, request.ErrorText()));
    else
      throw NetworkError(fmt::format("'{}' returned response code: {}", address, request.Status()));
  }
  throw NetworkError(fmt::format("Unexpected result requesting '{}'", address));
}

}  // namespace Vexo::Pimlo
