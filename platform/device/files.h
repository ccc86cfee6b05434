#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Vexo::Platform {

// None when there is no such file.
std::optional<std::string> ReadFile(const std::filesystem::path& path);
// Makes missing folders. Written beside and renamed: whoever reads, the next start after a power loss too,
// finds the old text or the new one, never a part.
void WriteFile(const std::filesystem::path& path, std::string_view text);
// Renames a damaged file for whoever wants to look into it, never over an earlier one, and warns of it.
std::filesystem::path PutAside(const std::filesystem::path& file, std::string_view damage);
// Makes a fresh folder among the system's temporary files.
std::filesystem::path MakeTemporaryFolder();
// For names that come from outside, before they become part of a path: letters, digits and underscores.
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

// The application's two folders: one for its own data, and the read-only one that was packed with it.
// Relative paths count from the data folder. A path that leaves both folders is an error, whoever made it.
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
  // A file, or a folder with all it holds. An empty path deletes nothing, nor does the data folder itself.
  void Delete(const std::filesystem::path& path) const;

 private:
  std::filesystem::path Readable(const std::filesystem::path& path) const;
  std::filesystem::path Writable(const std::filesystem::path& path) const;

  std::filesystem::path dataFolder;
  std::filesystem::path packedFolder;
};

}  // namespace Vexo::Platform
