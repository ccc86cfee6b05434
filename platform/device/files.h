#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Vexo {

// Files gives the game access to its own two folders and nothing else. The free functions take any path.

// Returns nothing when there is no such file.
std::optional<std::string> ReadFile(const std::filesystem::path& path);
// Creates missing folders, writes a temporary file and renames it. A reader therefore finds the old text or
// the new one, never a part, even after a power loss.
void WriteFile(const std::filesystem::path& path, std::string_view text);
// Renames a damaged file so that it can be examined later, and logs a warning. It never overwrites an earlier
// one.
std::filesystem::path PutAside(const std::filesystem::path& file, std::string_view damage);
// Makes a fresh folder among the system's temporary files. It stays; a `TemporaryFolder` is deleted again.
std::filesystem::path MakeTemporaryFolder(const std::string& prefix = "theatre-");
// Tells whether a name has only letters, digits and underscores. Check a name from outside with this before
// it becomes part of a path.
bool IsPlainName(std::string_view name);

// Keeps other games out of a folder for as long as it lives. The lock also ends when the process is killed.
class FolderLock {
 public:
  // Throws when another game has the folder.
  explicit FolderLock(const std::filesystem::path& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

 private:
  int descriptor;
};

// The application has one folder for its own data, and a read-only one that was packed with it. Relative
// paths start at the data folder. A path outside both folders is an error.
class Files {
 public:
  Files(const std::filesystem::path& dataFolder, const std::filesystem::path& packedFolder);

  const std::filesystem::path& DataFolder() const { return dataFolder; }
  const std::filesystem::path& PackedFolder() const { return packedFolder; }

  bool Exists(const std::filesystem::path& path) const;
  std::optional<std::string> Read(const std::filesystem::path& path) const;
  void Write(const std::filesystem::path& path, std::string_view text) const;
  void Move(const std::filesystem::path& from, const std::filesystem::path& to) const;
  void MakeFolder(const std::filesystem::path& path) const;
  // Deletes a file, or a folder with its contents. It does nothing for an empty path or the data folder
  // itself.
  void Delete(const std::filesystem::path& path) const;

 private:
  std::filesystem::path Readable(const std::filesystem::path& path) const;
  std::filesystem::path Writable(const std::filesystem::path& path) const;

  std::filesystem::path dataFolder;
  std::filesystem::path packedFolder;
};

}  // namespace Vexo
