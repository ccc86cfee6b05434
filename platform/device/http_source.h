#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace Vexo {

// HttpSource is the port behind Http. It is implemented by the real network and by LocalServer.

struct HttpCall {
  std::string url;
  bool onlyHead = false;
  double timeout = 0;  // seconds for the whole transfer; 0 is no limit
  // How many bytes the answer may have. It is held in memory, so a longer one is an error.
  std::uint64_t largest = 256 << 20;
};

// How far a transfer has come.
struct HttpProgress {
  bool isDone = false;
  int status = 0;              // 0 until the server has answered
  std::uint64_t received = 0;  // bytes
  std::uint64_t length = 0;    // 0 when the server doesn't tell
  std::string networkError;    // why there is no answer, or only a part of one
  std::string body;            // complete when done
};

// Carries out transfers. All of its functions are called on the main thread.
class HttpSource {
 public:
  using Id = std::uint64_t;

  virtual ~HttpSource() = default;
  virtual Id Start(const HttpCall& call) = 0;
  // Returns the progress. The body comes only with the answer that says it is done; the id is invalid after
  // that.
  virtual HttpProgress Look(Id id) = 0;
  virtual void Stop(Id id) = 0;
};

// Returns the source for the real internet. Its transfers run on a thread of their own.
std::unique_ptr<HttpSource> MakeNetwork();

}  // namespace Vexo
