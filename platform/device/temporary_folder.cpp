#include "platform/device/temporary_folder.h"

#include <chrono>
#include <mutex>

namespace Vexo {

namespace fs = std::filesystem;

static constexpr const char* prefix = "theatre-scratch-";

// The caller gets a folder within the locked one, so that a game can still lock it for itself.
static fs::path MakeFolder() {
  static std::once_flag once;
  std::call_once(once, &TemporaryFolder::DeleteAbandoned);
  const fs::path inner = MakeTemporaryFolder(prefix) / "folder";
  fs::create_directory(inner);
  return inner;
}

TemporaryFolder::TemporaryFolder() : path(MakeFolder()), lock(path.parent_path()) {}

TemporaryFolder::~TemporaryFolder() {
  std::error_code ignored;
  fs::remove_all(path.parent_path(), ignored);
}

// A young folder is spared, since its process may be just about to lock it.
void TemporaryFolder::DeleteAbandoned() {
  const auto aMinuteAgo = fs::file_time_type::clock::now() - std::chrono::minutes(1);
  for (const fs::directory_entry& entry : fs::directory_iterator(fs::temp_directory_path())) {
    if (!entry.path().filename().string().starts_with(prefix)) continue;
    try {
      if (entry.is_symlink() || entry.last_write_time() > aMinuteAgo) continue;
      const FolderLock unused(entry.path());
      fs::remove_all(entry.path());
    } catch (const std::exception&) {
      // The folder is in use, belongs to another user, or has just been deleted by another process.
    }
  }
}

}  // namespace Vexo
