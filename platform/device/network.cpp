#include <curl/curl.h>

#include <atomic>
#include <map>
#include <mutex>
#include <thread>
#include <vector>

#include "platform/base/error.h"
#include "platform/device/http_source.h"

namespace Vexo {

// The main thread puts jobs into the list and looks at their progress there; all else belongs to the worker.
class Network final : public HttpSource {
 public:
  Network();
  ~Network() override;

  Id Start(const HttpCall& call) override;
  HttpProgress Look(Id id) override;
  void Stop(Id id) override;

 private:
  struct Job {
    Network* network;
    HttpCall call;
    HttpProgress progress;
    CURL* handle = nullptr;
    char error[CURL_ERROR_SIZE] = "";
  };

  void Work();
  void BeginNewJobs();
  void DropStoppedJobs();
  void NoteFinishedJobs();
  void Begin(Job& job);
  static std::size_t Receive(char* bytes, std::size_t one, std::size_t count, void* job);

  std::mutex mutex;
  std::map<Id, std::unique_ptr<Job>> jobs;
  std::vector<std::unique_ptr<Job>> stopped;
  Id lastId = 0;

  CURLM* multi;
  std::atomic<bool> isEnding = false;
  std::thread worker;
};

std::unique_ptr<HttpSource> MakeNetwork() { return std::make_unique<Network>(); }

Network::Network() {
  if (curl_global_init(CURL_GLOBAL_DEFAULT) != 0 || !(multi = curl_multi_init()))
    throw Error("The HTTP client can't be started");
  worker = std::thread([this] { Work(); });
}

Network::~Network() {
  isEnding = true;
  curl_multi_wakeup(multi);
  worker.join();
  for (auto& [id, job] : jobs) stopped.push_back(std::move(job));
  DropStoppedJobs();
  curl_multi_cleanup(multi);
  curl_global_cleanup();
}

HttpSource::Id Network::Start(const HttpCall& call) {
  std::lock_guard lock(mutex);
  jobs.emplace(++lastId, new Job{.network = this, .call = call});
  curl_multi_wakeup(multi);
  return lastId;
}

HttpProgress Network::Look(Id id) {
  std::lock_guard lock(mutex);
  Job& job = *jobs.at(id);
  if (!job.progress.isDone)
    return {.status = job.progress.status, .received = job.progress.received, .length = job.progress.length};
  HttpProgress progress = std::move(job.progress);
  jobs.erase(id);
  return progress;
}

void Network::Stop(Id id) {
  std::lock_guard lock(mutex);
  auto job = jobs.extract(id);
  if (job.empty()) return;
  stopped.push_back(std::move(job.mapped()));
  curl_multi_wakeup(multi);
}

void Network::Work() {
  while (!isEnding) {
    DropStoppedJobs();
    BeginNewJobs();
    int running = 0;
    curl_multi_perform(multi, &running);
    NoteFinishedJobs();
    curl_multi_poll(multi, nullptr, 0, 60000, nullptr);
  }
}

void Network::BeginNewJobs() {
  std::lock_guard lock(mutex);
  for (auto& [id, job] : jobs)
    if (!job->handle && !job->progress.isDone) Begin(*job);
}

void Network::DropStoppedJobs() {
  std::lock_guard lock(mutex);
  for (const std::unique_ptr<Job>& job : stopped) {
    if (!job->handle) continue;
    curl_multi_remove_handle(multi, job->handle);
    curl_easy_cleanup(job->handle);
  }
  stopped.clear();
}

void Network::NoteFinishedJobs() {
  std::lock_guard lock(mutex);
  int left = 0;
  while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    const CURLcode result = message->data.result;
    CURL* handle = message->easy_handle;
    Job* job = nullptr;
    curl_easy_getinfo(handle, CURLINFO_PRIVATE, &job);
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    curl_off_t length = 0;
    curl_easy_getinfo(handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    job->progress.status = static_cast<int>(status);
    if (length > 0) job->progress.length = static_cast<std::uint64_t>(length);
    if (result != CURLE_OK && job->progress.networkError.empty())
      job->progress.networkError = *job->error ? job->error : curl_easy_strerror(result);
    job->progress.isDone = true;
    curl_multi_remove_handle(multi, handle);
    curl_easy_cleanup(handle);
    job->handle = nullptr;
  }
}

void Network::Begin(Job& job) {
  CURL* handle = curl_easy_init();
  if (!handle) {
    job.progress.isDone = true;
    job.progress.networkError = "No memory for another transfer";
    return;
  }
  job.handle = handle;
  curl_easy_setopt(handle, CURLOPT_URL, job.call.url.c_str());
  curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
  curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(handle, CURLOPT_NOBODY, job.call.onlyHead ? 1L : 0L);
  curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, static_cast<long>(job.call.timeout * 1000));
  curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, job.error);
  curl_easy_setopt(handle, CURLOPT_PRIVATE, &job);
  curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Network::Receive);
  curl_easy_setopt(handle, CURLOPT_WRITEDATA, &job);
  curl_multi_add_handle(multi, handle);
}

std::size_t Network::Receive(char* bytes, std::size_t one, std::size_t count, void* data) {
  Job& job = *static_cast<Job*>(data);
  std::lock_guard lock(job.network->mutex);
  if (job.progress.length == 0) {
    curl_off_t length = 0;
    curl_easy_getinfo(job.handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    if (length > 0) job.progress.length = static_cast<std::uint64_t>(length);
  }
  if (job.progress.received + one * count > job.call.largest) {
    job.progress.networkError = "The answer is too large";
    return 0;  // That ends the transfer.
  }
  job.progress.body.append(bytes, one * count);
  job.progress.received += one * count;
  return one * count;
}

}  // namespace Vexo
