#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace Vexo::Platform {

struct HttpCall {
  std::string url;
  bool onlyHead = false;
  double timeout = 0;  // seconds for the whole transfer; 0 is no limit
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

// Where answers come from. Called on the main thread.
class HttpSource {
 public:
  using Id = std::uint64_t;

  virtual ~HttpSource() = default;
  virtual Id Start(const HttpCall& call) = 0;
  // Once this has told of the end, the id is forgotten. Only then is the body given.
  virtual HttpProgress Look(Id id) = 0;
  virtual void Stop(Id id) = 0;
};

// The internet. Transfers run in a thread of their own.
std::unique_ptr<HttpSource> MakeNetwork();

}  // namespace Vexo::Platform
