#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "platform/async/completion.h"
#include "platform/device/http_source.h"

namespace Vexo {

// Http starts downloads. Each one is a Request, which tells its progress and can be awaited.

class Files;

// A handle to one transfer. Its state is updated at the beginning of each frame. The transfer is aborted when
// its last handle is destroyed.
class Request {
 public:
  bool IsDone() const { return transfer->progress.isDone; }
  // The server answered with a status of 400 or above.
  bool IsHttpError() const { return Status() >= 400; }
  // There was no answer, or only a part of one, or its receiver has refused it.
  bool IsNetworkError() const { return !transfer->progress.networkError.empty(); }
  bool HasFailed() const { return IsHttpError() || IsNetworkError(); }
  std::string ErrorText() const;

  int Status() const { return transfer->progress.status; }
  std::uint64_t ReceivedBytes() const { return transfer->progress.received; }
  // The total number of bytes, or 0 when the server does not tell it.
  std::uint64_t Length() const { return transfer->progress.length; }
  // The body is empty until the transfer is done, and when the answer went to a receiver.
  const std::string& Body() const { return transfer->progress.body; }
  // Ends the transfer with a network error.
  void Abort() const { transfer->isAborted = true; }
  Task<> Wait() const { return transfer->over.Wait(); }

 private:
  friend class Http;
  struct Transfer {
    HttpCall call;
    std::function<void(std::string)> receive;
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

// Fetches from web addresses, and from absolute paths within the application's folders. Nothing here throws;
// the Request tells what went wrong.
class Http {
 public:
  Http(const Files& files, HttpSource& source) : files(files), source(source) {}
  ~Http();

  // Downloads into memory. The timeout is in seconds for the whole transfer, and 0 means no limit.
  Request Get(std::string address, double timeout = 0);
  // Hands the answer to `receive` once it is complete. If that throws, the request has failed.
  using Receiver = std::function<void(std::string body)>;
  Request Get(std::string address, Receiver receive);
  // Asks only for the status and the length.
  Request Head(std::string address, double timeout = 0);
  // Returns a request that has already succeeded, for data that needs no transfer.
  static Request Done();

  // Updates all requests. The device calls this at the beginning of a frame.
  void Deliver();

 private:
  struct Running {
    std::weak_ptr<Request::Transfer> transfer;
    HttpSource::Id id;  // 0 for a local file
  };

  Request Begin(HttpCall call, Receiver receive = nullptr);
  bool Advance(const Running& running);
  void ReadOwnFile(Request::Transfer& transfer) const;
  static void Finish(Request::Transfer& transfer);

  const Files& files;
  HttpSource& source;
  std::vector<Running> running;
};

}  // namespace Vexo
