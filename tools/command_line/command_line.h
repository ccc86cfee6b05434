#pragma once

#include <array>
#include <climits>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace CLI {
class App;
}

namespace Vexo {

// Reads a program's arguments into its variables, whose present values are the defaults. Every program
// thereby answers --help and refuses what it doesn't know. CLI11 does the work; it stays behind this class
// because its header takes long to compile.
//
//   CommandLine line("Plays a level.");
//   line.Add("FILE", file, "The level");
//   line.Add("--ticks", ticks, "When to stop", {1, 36000});
//   line.Parse(count, arguments);
//
// A name with dashes is an option. One without is an argument that must be given.
class CommandLine {
 public:
  struct Range {
    int least = INT_MIN, most = INT_MAX;
  };
  using Size = std::array<int, 2>;  // written as 1080x1920

  explicit CommandLine(const std::string& description);
  ~CommandLine();

  void Add(const std::string& name, bool& flag, const std::string& help);
  void Add(const std::string& name, std::string& text, const std::string& help);
  void Add(const std::string& name, std::filesystem::path& path, const std::string& help);
  void Add(const std::string& name, std::vector<std::string>& texts, const std::string& help);
  void Add(const std::string& name, int& number, const std::string& help, Range range);
  void Add(const std::string& name, std::optional<int>& number, const std::string& help, Range range);
  void Add(const std::string& name, double& number, const std::string& help, Range range);
  // The numbers are written with commas between them.
  void Add(const std::string& name, std::vector<int>& numbers, const std::string& help, Range range);
  void Add(const std::string& name, Size& size, const std::string& help);

  // Ends the process after --help, and with the status 2 after a wrong argument.
  void Parse(int count, const char* const* arguments);

 private:
  std::unique_ptr<CLI::App> app;
};

}  // namespace Vexo
