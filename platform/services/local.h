#pragma once

#include <deque>
#include <exception>
#include <filesystem>
#include <functional>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/async/completion.h"
#include "platform/device/clock.h"
#include "platform/device/files.h"
#include "platform/record/record.h"

namespace Vexo::Platform {

class Run;

// Services of other companies are ports: small interfaces, each with an embedded implementation that keeps
// its data on disk, so that the game is whole without any account. This is what the embedded ones share.
class LocalServices {
 public:
  // Several devices may share one server folder.
  LocalServices(std::filesystem::path deviceFolder, std::filesystem::path serverFolder, const Clock& clock)
      : deviceFolder(std::move(deviceFolder)), serverFolder(std::move(serverFolder)), clock(clock) {}

  void Join(Run& run);

  // In the order in which they were made: "Accounts.Link facebook". On any thread.
  std::vector<std::string> Calls() const;
  void Note(std::string call);

  // Calls it at the beginning of a frame, unless the run has ended by then.
  void After(double seconds, std::function<void()> answer);

  const Clock& Time() const { return clock; }
  std::filesystem::path DeviceFile(std::string_view name) const { return deviceFolder / name; }
  std::filesystem::path ServerFile(std::string_view name) const { return serverFolder / name; }

 private:
  struct Answer {
    double due;
    std::function<void()> function;
  };
  void Deliver();

  std::filesystem::path deviceFolder;
  std::filesystem::path serverFolder;
  const Clock& clock;
  std::vector<Answer> answers;
  mutable std::mutex mutex;
  std::vector<std::string> calls;
};

void AppendLine(const std::filesystem::path& file, std::string_view line);
void PutAside(const std::filesystem::path& file, const std::exception& error);

// A file that is missing gives a fresh record, and so does a broken one, which is put aside.
template <class T>
T ReadRecord(const std::filesystem::path& file) {
  try {
    if (const std::optional<std::string> text = ReadFile(file)) return ReadJson<T>(*text, file.string());
  } catch (const std::exception& error) {
    PutAside(file, error);
  }
  return {};
}

template <class T>
void WriteRecord(const std::filesystem::path& file, const T& record) {
  WriteFile(file, WriteJson(record));
}

// How a test wants a call to be answered.
template <class Result>
struct Reply {
  std::optional<Result> result;  // none: the usual one
  std::exception_ptr error;
  double delay = 0;  // in seconds
  bool isSilent = false;
};

// One operation of an embedded service.
template <class Result>
class Operation {
 public:
  Operation(LocalServices& services, std::string name) : services(services), name(std::move(name)) {}

  // For the next call that has no script yet.
  void Script(Reply<Result> reply) { replies.push_back(std::move(reply)); }

  // `work` does what the service usually does, and is left out when the reply is a scripted one.
  template <class Work>
  Task<Result> Call(const std::string& arguments, Work work) {
    services.Note(arguments.empty() ? name : name + " " + arguments);
    Reply<Result> reply;
    if (!replies.empty()) {
      reply = std::move(replies.front());
      replies.pop_front();
    }
    const Completion<Result> done;
    if (reply.isSilent) return done.Wait();
    if (!reply.error && !reply.result) reply.result = work();
    services.After(reply.delay, [done, reply] {
      if (reply.error)
        done.TryFail(reply.error);
      else
        done.TrySet(*reply.result);
    });
    return done.Wait();
  }

 private:
  LocalServices& services;
  std::string name;
  std::deque<Reply<Result>> replies;
};

}  // namespace Vexo::Platform
