#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/async/completion.h"
#include "platform/device/key_value_store.h"

namespace Vexo {

// Stores texts that outlive the process, by key: the saved game, the settings and the last configuration
// fetched. The changes of a frame are committed together when it ends, so the next start finds all of them or
// none. A commit that fails is tried again, with all that has changed since, until one succeeds. Half a
// megabyte is reserved for them, so that the game can be played and saved on a phone that is full.
class Preferences {
 public:
  // Throws when the file cannot be opened now.
  explicit Preferences(const std::filesystem::path& file);

  bool Has(std::string_view key) const { return texts.contains(key); }
  // Returns an empty text when the key is absent.
  std::string Get(std::string_view key) const;
  void Set(std::string_view key, std::string text);
  void Erase(std::string_view key);
  void EraseAll();

  // Ends when all changes made so far are on disk. While the disk is full that takes a long time, so the
  // player should not be kept waiting for it.
  Task<> WhenCommitted();
  // Commits now, in the middle of a frame, and answers whether everything is on disk.
  bool Flush();
  // Whether the latest commit has failed.
  bool IsFailing() const { return isFailing; }

  // The device calls this at the end of each frame. `now` is in seconds.
  void EndFrame(double now);
  // Retries a failed commit at the end of this frame, for when there may be no further frame.
  void RetrySoon() { nextRetry = 0; }

 private:
  void MarkChanged(std::string_view key);

  KeyValueStore store;
  KeyValueStore::Entries texts;
  std::set<std::string, std::less<>> changed;
  std::vector<Completion<>> waiting;
  double nextRetry = 0;
  bool isFailing = false;
};

}  // namespace Vexo
