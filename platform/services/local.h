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
#include "platform/base/log.h"
#include "platform/device/clock.h"
#include "platform/device/files.h"
#include "platform/device/key_value_store.h"
#include "platform/record/record.h"

namespace Vexo {

// Services of other companies are ports: small interfaces, each with an embedded implementation that keeps
// its data on disk, so that the game works without any account. LocalServices is what those implementations
// share, and Operation lets a test script their answers.

class Run;

struct ServiceFolders {
  std::filesystem::path device;
  std::filesystem::path server;    // several devices may share it
  std::filesystem::path authored;  // what the developers have put on the servers: the built content/server/
  std::filesystem::path tests;     // the results of a device test
};

// Gives the embedded services their files and their clock, and delivers their answers.
class LocalServices {
 public:
  LocalServices(ServiceFolders folders, const Clock& clock)
      : folders(std::move(folders)), clock(clock), server(ServerFile("services.sqlite")) {}

  void Join(Run& run);

  // Returns the latest calls in order, such as "Accounts.Link facebook". Any thread may use these two
  // functions.
  std::vector<std::string> Calls() const;
  void Note(std::string call);

  // Calls `answer` after the delay, at the beginning of a frame, unless the run has ended by then.
  void After(double seconds, std::function<void()> answer);

  const Clock& Time() const { return clock; }
  std::filesystem::path DeviceFile(std::string_view name) const { return folders.device / name; }
  std::filesystem::path ServerFile(std::string_view name) const { return folders.server / name; }
  std::filesystem::path AuthoredFile(std::string_view name) const { return folders.authored / name; }
  std::filesystem::path TestFile(std::string_view name) const { return folders.tests / name; }
  // The data of all servers, except for the database, which has a file of its own.
  KeyValueStore& Server() { return server; }

 private:
  struct Answer {
    double due;
    std::function<void()> function;
  };
  void Deliver();

  ServiceFolders folders;
  const Clock& clock;
  KeyValueStore server;
  std::vector<Answer> answers;
  mutable std::mutex mutex;
  std::deque<std::string> calls;
};

// Appends a line to a journal for developers. A full journal is renamed to "….old", replacing the previous
// one. A line that cannot be written is lost.
void AppendLine(const std::filesystem::path& file, std::string_view line);

// Adds to a list that forgets its oldest elements.
template <class T>
void AppendBounded(std::deque<T>& list, T element, std::size_t limit = 4096) {
  list.push_back(std::move(element));
  if (list.size() > limit) list.pop_front();
}

// A file that is missing gives a fresh record, and so does a damaged one, which is put aside. Throws when the
// file cannot be read now.
template <class T>
T ReadRecord(const std::filesystem::path& file) {
  const std::optional<std::string> text = ReadFile(file);
  try {
    if (text) return ReadJson<T>(*text, file.string());
  } catch (const Error& error) {
    PutAside(file, error.what());
  }
  return {};
}

// Reads a record that may be lost. A file that cannot be read gives a fresh record too.
template <class T>
T TryReadRecord(const std::filesystem::path& file) {
  try {
    return ReadRecord<T>(file);
  } catch (const std::exception& error) {
    LogWarning(error.what());
    return {};
  }
}

template <class T>
void WriteRecord(const std::filesystem::path& file, const T& record) {
  WriteFile(file, WriteJson(record));
}

// Writes a record that may be lost. A failure only logs a warning.
template <class T>
void TryWriteRecord(const std::filesystem::path& file, const T& record) {
  try {
    WriteRecord(file, record);
  } catch (const Error& error) {
    LogWarning(error.what());
  }
}

// How a test wants a call to be answered.
template <class Result>
struct Reply {
  std::optional<Result> result;  // if empty, the service gives its usual result
  std::exception_ptr error;
  double delay = 0;  // in seconds
  bool isSilent = false;
  bool isLasting = false;  // for all further calls too, until the script is cleared
};

// The result of an operation that has none.
struct Done {};

// One operation of an embedded service. It answers asynchronously, and a test can script its answers.
template <class Result>
class Operation {
 public:
  Operation(LocalServices& services, std::string name) : services(services), name(std::move(name)) {}

  // Queues a reply for the next call that has none yet.
  void Script(Reply<Result> reply) { replies.push_back(std::move(reply)); }
  void ClearScript() { replies.clear(); }
  bool IsScripted() const { return !replies.empty(); }

  // `work` does the service's usual job immediately; only the answer is delayed. It is skipped when the
  // script gives a result, an error or silence.
  template <class Work>
  Task<Result> Call(const std::string& arguments, Work work) {
    services.Note(arguments.empty() ? name : name + " " + arguments);
    Reply<Result> reply;
    if (!replies.empty()) {
      reply = replies.front();
      if (!reply.isLasting) replies.pop_front();
    }
    const Completion<Result> done;
    if (reply.isSilent) return done.Wait();
    try {
      if (!reply.error && !reply.result) reply.result = work();
    } catch (const std::exception&) {
      reply.error = std::current_exception();
    }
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

}  // namespace Vexo
