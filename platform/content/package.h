#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Vexo {

// A set of files that are found by address: the built-in ones, or those of one bundle. The file
// sounds/paper/rustle.ogg has the address "paper/rustle". An atlas also adds the addresses of its sprites.
class Package {
 public:
  struct Place {
    std::string path;
    std::string part;  // the sprite, where the file is an atlas
  };

  // Errors refer to the package by `name`.
  explicit Package(std::string name) : name(std::move(name)) {}
  virtual ~Package() = default;

  // Turns "sounds/paper/rustle.ogg" into "paper/rustle".
  static std::string AddressOf(std::string_view path);

  const std::string& Name() const { return name; }
  // Returns null for an unknown address. "album[id]" means the sprite "id" in the atlas "album".
  const Place* Find(std::string_view address) const;
  // Returns all addresses that begin with `start`, in alphabetical order.
  std::vector<std::string> Addresses(std::string_view start) const;
  // Returns null when there is no such file.
  virtual std::shared_ptr<const std::string> Read(const std::string& path) const = 0;

 protected:
  // Two files with the same address are an error.
  void Add(const std::string& path);
  // Call this after all files were added.
  void AddSprites();

 private:
  void Add(std::string address, Place place);

  std::string name;
  std::map<std::string, Place, std::less<>> places;
};

// A package of all files below a folder.
class FolderPackage final : public Package {
 public:
  explicit FolderPackage(std::filesystem::path folder);
  std::shared_ptr<const std::string> Read(const std::string& path) const override;

 private:
  std::filesystem::path folder;
};

}  // namespace Vexo
