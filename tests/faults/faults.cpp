// Shows that nothing is lost when the disk fails or the process ends. A game is played by touches while one
// file operation goes wrong. Then it is started again without the fault, and everything that the player has
// seen as won or bought must be there, once.
//
//   build/release/faults                          # a sample, another one each time
//   build/release/faults --all                    # every fault at every file operation
//   build/release/faults --fault 'play torn 123'  # one of them again

#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <mutex>
#include <optional>
#include <random>
#include <sstream>
#include <thread>

#include "platform/base/error.h"
#include "platform/device/files.h"
#include "platform/device/key_value_store.h"
#include "platform/device/temporary_folder.h"
#include "platform/record/record.h"
#include "tests/faults/session.h"
#include "tools/command_line/command_line.h"

namespace {

using namespace Vexo;
using namespace Vexo::Pimlo;
using Path = std::filesystem::path;

// What goes wrong, and where. `disk.cpp` explains the kinds.
struct Fault {
  std::string scenario, kind = "none";
  int at = 0;

  std::string Text() const { return fmt::format("{} {} {}", scenario, kind, at); }
};

struct Outcome {
  bool hasFinished = false;
  std::optional<Seen> seen;
  std::string output;
};

struct Options {
  std::string fault, act;
  Path folder;
  bool all = false;
  int seconds = 40, jobs = static_cast<int>(std::thread::hardware_concurrency());
};

// Plays one of the acts in a process of its own, whose disk fails as the fault says.
Outcome StartGame(const std::string& act, const Path& folder, const Fault& fault = {}) {
  const std::string command = fmt::format(
      "trap '' INT TERM; "  // A game ends by itself, also when the trials are stopped.
      "TMPDIR='{0}' FAULT_DISK='{0}' FAULT_FOLDER='{0}/device' FAULT_KIND={1} FAULT_AT={2} "
      "FAULT_REPORT='{0}/report' LD_PRELOAD=./libfaulty_disk.so ./faults --act {3} --folder '{0}' 2>&1",
      folder.string(), fault.kind, fault.at, act);
  FILE* process = popen(command.c_str(), "r");
  if (!process) throw Error("Can't run " + command);
  Outcome outcome;
  char text[4096];
  while (const std::size_t length = std::fread(text, 1, sizeof text, process))
    outcome.output.append(text, length);
  outcome.hasFinished = pclose(process) == 0;
  std::istringstream lines(outcome.output);
  for (std::string line; std::getline(lines, line);)
    if (line.starts_with('{')) outcome.seen = ReadJson<Seen>(line);
  return outcome;
}

// The faults that can make a difference at an operation. A process that ends before it reads leaves the same
// disk as one that ends before it next writes.
std::vector<std::string> KindsFor(std::string_view operation) {
  if (operation == "read") return {"error", "unread"};
  if (operation == "write") return {"error", "full", "torn", "killed"};
  return {"error", "killed"};
}

void Copy(const Path& from, const Path& to) {
  std::filesystem::copy(
      from, to, std::filesystem::copy_options::recursive | std::filesystem::copy_options::copy_symlinks);
}

// The second page after the first holds the index of the keys. Nothing is lost with it, if the start mends
// it.
void DamagePreferences(const Path& folder) {
  constexpr std::size_t pageSize = 4096;
  const Path file = folder / "device/preferences.sqlite";
  WriteFile(file, ReadFile(file)->replace(2 * pageSize, pageSize, pageSize, '\0'));
  std::filesystem::remove(file.string() + "-wal");
}

// Returns what is wrong with the game after the fault, or an empty text.
std::string Compare(const Seen& before, const Seen& after) {
  bool isRight = after.coins == before.coins || after.coins == before.coins + before.coinsUnderWay;
  isRight = isRight && after.stars == before.stars && after.cards == before.cards;
  // What a win brings is not known before it is seen.
  if (before.isWinUnderWay)
    isRight = after.coins >= before.coins && after.stars >= before.stars && after.cards >= before.cards;
  if (isRight) return "";
  return fmt::format("The player had seen {}, and found {}", WriteJson(before), WriteJson(after));
}

// While the disk can't be read or written, what is won can only be saved in the cloud. In all other cases, a
// full disk among them, the device must know all by itself.
bool NeedsCloud(const Fault& fault) {
  return fault.scenario == "play" && (fault.kind == "error" || fault.kind == "unread");
}

// The file stays, since a full disk has no room for a new one.
void EmptyCloud(const Path& folder) {
  KeyValueStore cloud(folder / "server/database.sqlite");
  cloud.Transaction([&] {
    for (const auto& [key, text] : cloud.StartingWith("")) cloud.Erase(key);
  });
}

class Trial {
 public:
  Trial() {
    Outcome outcome = StartGame("prepare", Make("played"));
    if (!outcome.hasFinished) throw Error("The game can't be prepared:\n" + outcome.output);
    prepared = *outcome.seen;
    Copy(folder / "played", folder / "damaged");
    DamagePreferences(folder / "damaged");
  }

  // All faults there are, after each scenario has been played without one.
  std::vector<Fault> List() const {
    std::vector<Fault> faults;
    for (const char* scenario : {"play", "repair"}) {
      const Path disk = folder / "without_fault";
      const Outcome outcome = Enact(scenario, disk, {scenario, "list"});
      if (!outcome.hasFinished) throw Error("It fails without a fault:\n" + outcome.output);
      std::istringstream operations(ReadFile(disk / "report").value());
      int number = 0;
      for (std::string line; std::getline(operations, line);) {
        number++;
        for (const std::string& kind : KindsFor(line.substr(0, line.find(' '))))
          faults.push_back({scenario, kind, number});
      }
      std::filesystem::remove_all(disk);
    }
    // With less room the embedded store can't write its receipt: a purchase fails, and says so.
    constexpr int pagesForReceipt = 20;
    for (int pages = pagesForReceipt; pages < 100; pages++) faults.push_back({"play", "room", pages});
    return faults;
  }

  // Returns what is wrong, or an empty text.
  std::string Try(const Fault& fault) const {
    const Path disk = folder / fmt::format("{}_{}_{}", fault.scenario, fault.kind, fault.at);
    const OnExit clean{disk};
    const Outcome before = Enact(fault.scenario, disk, fault);
    const bool staysFull = fault.kind == "room";
    if (!NeedsCloud(fault)) EmptyCloud(disk);
    const Outcome after = StartGame("look", disk, staysFull ? Fault{"look", "room", 0} : Fault());
    std::string problem;
    if (!after.hasFinished)
      problem = "The next start fails";
    else if (staysFull && !before.hasFinished)
      problem = "The game can't be played on a full disk";
    else
      problem = Compare(before.seen.value_or(prepared), *after.seen);
    if (problem.empty()) return "";
    return fmt::format("{}\n{}{}\n--- the next start\n{}", problem, ReadFile(disk / "report").value_or(""),
                       before.output, after.output);
  }

 private:
  struct OnExit {
    Path disk;
    ~OnExit() { std::filesystem::remove_all(disk); }
  };

  Path Make(const char* name) const {
    std::filesystem::create_directory(folder / name);
    return folder / name;
  }

  Outcome Enact(const std::string& scenario, const Path& disk, const Fault& fault) const {
    Copy(folder / (scenario == "repair" ? "damaged" : "played"), disk);
    std::filesystem::remove(disk / "report");
    return StartGame(scenario == "repair" ? "look" : "play", disk, fault);
  }

  TemporaryFolder folder;
  Seen prepared;
};

std::atomic<bool> isStopped = false;

// After Ctrl-C the trials that have begun are finished. A second one ends the process at once.
void Stop(int signal) {
  isStopped = true;
  std::signal(signal, SIG_DFL);
}

// Tries the faults one after another, several at the same time, until all have been tried, the time is up or
// somebody stops it.
class Trials {
 public:
  Trials(const Trial& trial, std::vector<Fault> faults, const Options& options)
      : trial(trial), faults(std::move(faults)), end(Clock::now() + std::chrono::seconds(options.seconds)) {
    hasEnd = !options.all;
    std::vector<std::jthread> workers;
    for (int i = 0; i < options.jobs; i++) workers.emplace_back([this] { Work(); });
  }

  void PrintCount() const {
    fmt::print("{} of {} faults tried, {} of them with a loss\n", tried, faults.size(), failures);
  }
  int Failures() const { return failures; }

 private:
  using Clock = std::chrono::steady_clock;

  void Work() {
    while (!isStopped && (!hasEnd || Clock::now() < end)) {
      const std::size_t index = next++;
      if (index >= faults.size()) return;
      const std::string problem = trial.Try(faults[index]);
      const std::lock_guard lock(counting);
      if (!problem.empty()) {
        failures++;
        fmt::print("FAILED. Repeat it with --fault '{}'\n{}\n", faults[index].Text(), problem);
      }
      if (++tried % 250 == 0) PrintCount();
      std::fflush(stdout);
    }
  }

  const Trial& trial;
  const std::vector<Fault> faults;
  const Clock::time_point end;
  bool hasEnd;
  std::atomic<std::size_t> next = 0;
  std::mutex counting;
  int tried = 0, failures = 0;
};

Fault ReadFault(const std::string& text) {
  Fault fault;
  std::istringstream words(text);
  if (!(words >> fault.scenario >> fault.kind >> fault.at))
    throw Error("\"" + text + "\" is no fault: it should read like \"play torn 123\"");
  return fault;
}

void Enact(const Options& options) {
  if (options.act == "prepare") return Prepare(options.folder);
  if (options.act == "play") return Play(options.folder);
  if (options.act == "look") return Look(options.folder);
  throw Error("There is no act " + options.act);
}

bool TryFaults(const Options& options) {
  std::signal(SIGINT, Stop);
  std::signal(SIGTERM, Stop);
  // The games are started from here, so that the name of this folder may have spaces and quotes in it.
  std::filesystem::current_path(std::filesystem::read_symlink("/proc/self/exe").parent_path());
  const Trial trial;
  std::vector<Fault> faults;
  if (options.fault.empty()) {
    faults = trial.List();
    std::ranges::shuffle(faults, std::mt19937(std::random_device()()));
  } else {
    faults.push_back(ReadFault(options.fault));
  }
  const Trials trials(trial, std::move(faults), options);
  trials.PrintCount();
  return trials.Failures() == 0;
}

}  // namespace

int main(int count, char** arguments) try {
  Options options;
  Vexo::CommandLine line("Lets the disk fail under the game, and looks whether anything is lost.");
  line.Add("--all", options.all, "Try every fault, and not only as many as fit into the time");
  line.Add("--seconds", options.seconds, "How long to try", {.least = 1});
  line.Add("--fault", options.fault, "Try only this one, as a failure has named it");
  line.Add("--jobs", options.jobs, "How many games to play at the same time", {.least = 1});
  line.Add("--act", options.act, "Play one game and print what is seen: prepare, play or look");
  line.Add("--folder", options.folder, "Where that game keeps everything");
  line.Parse(count, arguments);
  if (options.act.empty()) return TryFaults(options) ? 0 : 1;
  Enact(options);
} catch (const std::exception& error) {
  fmt::print(stderr, "faults: {}\n", error.what());
  return 1;
}
