/*
 * Keeps the list of service calls and the queue of delayed answers. After stores an answer with
 * its due time, and Deliver, run in the Outside stage, calls those that are due. The mutex guards
 * only the calls, not the answers.
 */
#include "platform/services/local.h"

#include <fstream>

#include "platform/async/guard.h"
#include "platform/async/run.h"

namespace Vexo {

namespace fs = std::filesystem;

void LocalServices::Join(Run& run) {
  run.On(Stage::Outside, [this] { Deliver(); });
  run.OnClose(Closing::Subscriptions, [this] { answers.clear(); });
}

std::vector<std::string> LocalServices::Calls() const {
  std::lock_guard lock(mutex);
  return {calls.begin(), calls.end()};
}

void LocalServices::Note(std::string call) {
  std::lock_guard lock(mutex);
  AppendBounded(calls, std::move(call));
}

void LocalServices::After(double seconds, std::function<void()> answer) {
  answers.push_back({clock.RealTime() + seconds, std::move(answer)});
}

void LocalServices::Deliver() {
  // The queue is emptied first, so an answer that calls After, even with no delay, waits for the
  // next Deliver.
  std::vector<Answer> waiting = std::exchange(answers, {});
  for (Answer& answer : waiting) {
    if (answer.due <= clock.RealTime())
      Guard(answer.function);
    else
      answers.push_back(std::move(answer));
  }
}

void AppendLine(const fs::path& file, std::string_view line) {
  constexpr std::uintmax_t fullSize = 1 << 20;
  std::error_code problem;
  fs::create_directories(file.parent_path(), problem);
  // For a missing file the size is the largest number, so `!problem` is what prevents the rename.
  if (fs::file_size(file, problem) >= fullSize && !problem) fs::rename(file, file.string() + ".old", problem);
  std::ofstream(file, std::ios::app | std::ios::binary) << line << "\n";
}

}  // namespace Vexo
