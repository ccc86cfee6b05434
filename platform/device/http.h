#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "platform/async/completion.h"
#include "platform/device/http_source.h"

namespace Vexo::Platform {

class Files;

// One transfer, as far as it has come at the beginning of this frame. Letting go of the last handle gives it
// up.
class Request {
 public:
  bool IsDone() const { return transfer->progress.isDone; }
  // 400 and above.
  bool IsHttpError() const { return Status() >= 400; }
  // There was no answer, or only a part of one.
  bool IsNetworkError() const { return !transfer->progress.networkError.empty(); }
  bool HasFailed() const { return IsHttpError() || IsNetworkError(); }
  std::string ErrorText() const;

  int Status() const { return transfer->progress.status; }
  std::uint64_t ReceivedBytes() const { return transfer->progress.received; }
  // 0 when the server doesn't tell.
  std::uint64_t Length() const { return transfer->progress.length; }
  // Empty until it is done, and when the answer went to a file.
  const std::string& Body() const { return transfer->progress.body; }
  // Ends as a network error.
  void Abort() const { transfer->isAborted = true; }
  Task<> Wait() const { return transfer->over.Wait(); }

 private:
  friend class Http;
  struct Transfer {
    HttpCall call;
    std::filesystem::path file;
    HttpProgress progress;
    bool isAborted = false;
    Completion<> over;
  };
  explicit Request(std::shared_ptr<Transfer> transfer) : transfer(std::move(transfer)) {}

  std::shared_ptr<Transfer> transfer;
};

inline TaskAwaiter<Task<>> operator co_await(const Request& request) {
  return TaskAwaiter<Task<>>(request.Wait());
}

// Fetches from web addresses, and from absolute paths within the application's folders. Nothing here throws:
// what went wrong is told by the request.
class Http {
 public:
  Http(const Files& files, HttpSource& source) : files(files), source(source) {}
  ~Http();

  // To memory, or to a file that appears once it is complete. The time-out is in seconds for the whole
  // transfer, 0 is none.
  Request Get(std::string address, std::filesystem::path file = {}, double timeout = 0);
  // Tells status and length only.
  Request Head(std::string address, double timeout = 0);
  // One that needs no transfer, as what it would fetch is here already.
  static Request Done();

  // For the beginning of a frame.
  void Deliver();

 private:
  struct Running {
    std::weak_ptr<Request::Transfer> transfer;
    HttpSource::Id id;  // 0 for a file of our own
  };

  Request Begin(HttpCall call, std::filesystem::path file);
  bool Advance(const Running& running);
  void ReadOwnFile(Request::Transfer& transfer) const;
  void Finish(Request::Transfer& transfer) const;

  const Files& files;
  HttpSource& source;
  std::vector<Running> running;
};

}  // namespace Vexo::Platform
