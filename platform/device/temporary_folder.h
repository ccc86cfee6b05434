#pragma once

#include <filesystem>

#include "platform/device/files.h"

namespace Vexo {

// A fresh folder for a test or a tool, which is deleted with this object. A process that is killed cannot
// delete its folders, so the next process that makes one does that.
class TemporaryFolder {
 public:
  TemporaryFolder();
  ~TemporaryFolder();

  const std::filesystem::path& Path() const { return path; }
  std::filesystem::path operator/(const std::filesystem::path& inside) const { return path / inside; }

  // Deletes the temporary folders whose process has ended.
  static void DeleteAbandoned();

 private:
  const std::filesystem::path path;
  const FolderLock lock;  // It tells other processes that the folder is in use.
};

}  // namespace Vexo
