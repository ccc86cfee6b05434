#include "platform/device/http.h"

#include "platform/device/files.h"

namespace Vexo {

std::string Request::ErrorText() const {
  if (IsNetworkError()) return transfer->progress.networkError;
  if (IsHttpError()) return "HTTP status " + std::to_string(Status());
  return {};
}

Http::~Http() {
  for (const Running& each : running)
    if (each.id) source.Stop(each.id);
}

Request Http::Get(std::string address, double timeout) {
  return Begin({.url = std::move(address), .timeout = timeout});
}

Request Http::Get(std::string address, Receiver receive) {
  return Begin({.url = std::move(address)}, std::move(receive));
}

Request Http::Head(std::string address, double timeout) {
  return Begin({.url = std::move(address), .onlyHead = true, .timeout = timeout});
}

Request Http::Done() {
  auto transfer = std::make_shared<Request::Transfer>();
  transfer->progress = {.isDone = true, .status = 200};
  transfer->over.TrySet();
  return Request(std::move(transfer));
}

void Http::Deliver() {
  std::erase_if(running, [this](const Running& each) { return Advance(each); });
}

Request Http::Begin(HttpCall call, Receiver receive) {
  const bool isOwnFile = call.url.starts_with('/');
  const HttpSource::Id id = isOwnFile ? 0 : source.Start(call);
  auto transfer = std::make_shared<Request::Transfer>();
  transfer->call = std::move(call);
  transfer->receive = std::move(receive);
  running.push_back({transfer, id});
  return Request(std::move(transfer));
}

// Returns true when the transfer is over.
bool Http::Advance(const Running& each) {
  const std::shared_ptr<Request::Transfer> transfer = each.transfer.lock();
  if (!transfer || transfer->isAborted) {
    if (each.id) source.Stop(each.id);
    if (!transfer) return true;
    transfer->progress.networkError = "The transfer was given up";
    transfer->progress.isDone = true;
  } else if (each.id) {
    transfer->progress = source.Look(each.id);
  } else {
    ReadOwnFile(*transfer);
  }
  if (!transfer->progress.isDone) return false;
  Finish(*transfer);
  transfer->over.TrySet();
  return true;
}

void Http::ReadOwnFile(Request::Transfer& transfer) const {
  HttpProgress& progress = transfer.progress;
  progress.isDone = true;
  try {
    if (std::optional<std::string> text = files.Read(transfer.call.url)) {
      progress.status = 200;
      progress.received = progress.length = text->size();
      if (!transfer.call.onlyHead) progress.body = std::move(*text);
    } else {
      progress.networkError = "There is no file " + transfer.call.url;
    }
  } catch (const std::exception& error) {
    progress.networkError = error.what();
  }
}

void Http::Finish(Request::Transfer& transfer) {
  HttpProgress& progress = transfer.progress;
  if (!transfer.receive || !progress.networkError.empty() || progress.status >= 400) return;
  try {
    transfer.receive(std::exchange(progress.body, {}));
  } catch (const std::exception& error) {
    progress.networkError = error.what();
  }
}

}  // namespace Vexo
