/*
 * Ties a folder on disk to one object's lifetime: made on construction, removed with its contents
 * on destruction.
 */
#pragma once

#include <filesystem>

#include "platform/device/files.h"

namespace Vexo::Platform {

// A fresh folder that is gone after the test.
class TemporaryFolder {
 public:
  TemporaryFolder() : path(MakeTemporaryFolder()) {}
  ~TemporaryFolder() { std::filesystem::remove_all(path); }
  // With two owners, the first destructor would delete the folder under the other.
  TemporaryFolder(const TemporaryFolder&) = delete;
  TemporaryFolder& operator=(const TemporaryFolder&) = delete;

  const std::filesystem::path& Path() const { return path; }
  std::filesystem::path operator/(const std::filesystem::path& inside) const { return path / inside; }

 private:
  std::filesystem::path path;
};

}  // namespace Vexo::Platform
