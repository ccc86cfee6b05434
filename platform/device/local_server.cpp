#include "platform/device/local_server.h"

#include <algorithm>

#include "platform/base/text.h"
#include "platform/device/files.h"

namespace Vexo {

namespace fs = std::filesystem;

static bool IsFileName(std::string_view name) {
  return !name.empty() && name.front() != '.' && std::all_of(name.begin(), name.end(), [](char letter) {
    return letter == '.' || letter == '-' || IsPlainName({&letter, 1});
  });
}

HttpSource::Id LocalServer::Start(const HttpCall& call) {
  calls.push_back((call.onlyHead ? "HEAD " : "GET ") + call.url);
  Transfer transfer{.call = call, .answer = {.status = 0}, .start = clock.RealTime()};
  if (isReachable && !Answer(call.url, transfer.answer) && network) transfer.beyond = network->Start(call);
  transfers.emplace(++lastId, std::move(transfer));
  return lastId;
}

HttpProgress LocalServer::Look(Id id) {
  const auto transfer = transfers.find(id);
  HttpProgress progress =
      transfer->second.beyond ? network->Look(transfer->second.beyond) : Progress(transfer->second);
  if (progress.isDone) transfers.erase(transfer);
  return progress;
}

void LocalServer::Stop(Id id) {
  const auto transfer = transfers.find(id);
  if (transfer == transfers.end()) return;
  if (transfer->second.beyond) network->Stop(transfer->second.beyond);
  transfers.erase(transfer);
}

// Returns false when this server does not answer for the address.
bool LocalServer::Answer(const std::string& url, HttpAnswer& answer) {
  if (const auto script = scripts.find(url); script != scripts.end() && !script->second.empty()) {
    answer = script->second.front();
    if (script->second.size() > 1) script->second.pop_front();
    return true;
  }

  const std::size_t scheme = url.find("://");
  if (scheme == std::string::npos) return false;
  const std::string_view address = Split(std::string_view(url).substr(scheme + 3), '?').front();
  const std::vector<std::string_view> names = Split(address, '/');
  if (!IsFileName(names.front()) || !fs::is_directory(folder / names.front())) return false;

  answer = {.status = 404};
  const fs::path file = folder / address;
  if (!std::all_of(names.begin(), names.end(), IsFileName) || fs::is_directory(file)) return true;
  try {
    if (std::optional<std::string> body = ReadFile(file)) answer = {.body = *std::move(body)};
  } catch (const std::exception& error) {
    answer = {.status = 500, .body = error.what()};
  }
  return true;
}

HttpProgress LocalServer::Progress(const Transfer& transfer) const {
  const HttpAnswer& answer = transfer.answer;
  const double passed = clock.RealTime() - transfer.start;
  HttpProgress progress;
  if (passed >= answer.delay && answer.status == 0) {
    progress.networkError = "Couldn't reach the server";
  } else if (passed >= answer.delay) {
    progress.status = answer.status;
    progress.length = answer.body.size();
    const std::size_t end = transfer.call.onlyHead ? 0 : answer.body.size();
    const double sent = std::max(passed - answer.delay, 1e-9) * answer.bytesPerSecond;
    progress.received = sent < static_cast<double>(end) ? static_cast<std::size_t>(sent) : end;
    progress.received = std::min<std::uint64_t>(progress.received, answer.stallsAfter);
    progress.isDone = progress.received == end;
    if (progress.isDone && end > 0) progress.body = answer.body;
  }
  if (!progress.isDone && transfer.call.timeout > 0 && passed >= transfer.call.timeout)
    progress.networkError = "Timed out after " + NumberText(transfer.call.timeout) + " seconds";
  if (!progress.networkError.empty()) progress.isDone = true;
  return progress;
}

}  // namespace Vexo
