#pragma once

#include <deque>
#include <filesystem>
#include <limits>
#include <map>
#include <string>
#include <vector>

#include "platform/device/clock.h"
#include "platform/device/http_source.h"

namespace Vexo {

// LocalServer stands in for web servers. Tests script its answers with HttpAnswer.

// Describes how the server answers one request. Times are in seconds.
struct HttpAnswer {
  static constexpr std::size_t never = std::numeric_limits<std::size_t>::max();

  int status = 200;  // 0: there is no answer at all
  std::string body;
  double delay = 0.05;
  double bytesPerSecond = std::numeric_limits<double>::infinity();
  std::size_t stallsAfter = never;  // the server goes silent after this many bytes
};

// Answers requests inside the process, timed by the clock, so that an update, an outage or a half-finished
// upload can be tried without a server. "https://host/a/b.json" is the file host/a/b.json in its folder.
// Requests to other hosts go to `network`, and fail if that is null.
class LocalServer final : public HttpSource {
 public:
  LocalServer(std::filesystem::path folder, const Clock& clock, std::unique_ptr<HttpSource> network = nullptr)
      : folder(std::move(folder)), clock(clock), network(std::move(network)) {}

  // Gives these answers instead of the file, one per request. The last answer is repeated.
  void Script(const std::string& url, std::deque<HttpAnswer> answers) { scripts[url] = std::move(answers); }
  void ClearScripts() { scripts.clear(); }
  // Lists the requests so far, in order, as "GET https://…" or "HEAD https://…".
  const std::vector<std::string>& Calls() const { return calls; }

  bool isReachable = true;

  Id Start(const HttpCall& call) override;
  HttpProgress Look(Id id) override;
  void Stop(Id id) override;

 private:
  struct Transfer {
    HttpCall call;
    HttpAnswer answer;
    double start;
    Id beyond = 0;  // the transfer's id in `network`
  };

  bool Answer(const std::string& url, HttpAnswer& answer);
  HttpProgress Progress(const Transfer& transfer) const;

  std::filesystem::path folder;
  const Clock& clock;
  std::unique_ptr<HttpSource> network;
  std::map<std::string, std::deque<HttpAnswer>> scripts;
  std::vector<std::string> calls;
  std::map<Id, Transfer> transfers;
  Id lastId = 0;
};

}  // namespace Vexo
