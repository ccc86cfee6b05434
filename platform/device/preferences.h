#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>

namespace Vexo::Platform {

// Texts by key that outlive the process: the saved game, the settings, the last configuration fetched.
// A change is on disk when its frame has ended, or after Flush. Each key has a file of its own, so that a
// damaged one costs no other.
class Preferences {
 public:
  explicit Preferences(std::filesystem::path folder);

  bool Has(std::string_view key) const { return texts.find(key) != texts.end(); }
  // Empty when absent.
  std::string Get(std::string_view key) const;
  void Set(std::string_view key, std::string text);
  void Erase(std::string_view key);
  void EraseAll();

  // What can't be written is warned of, and tried again with the next change.
  void Flush();
  // For the end of a frame: costs nothing unless something changed since the last try.
  void WriteChanges() {
    if (hasNewChanges) Flush();
  }

 private:
  void Load(const std::filesystem::path& file);
  void MarkChanged(std::string_view key);

  std::filesystem::path folder;
  std::map<std::string, std::string, std::less<>> texts;
  std::set<std::string, std::less<>> changed;
  bool hasNewChanges = false;
};

}  // namespace Vexo::Platform
