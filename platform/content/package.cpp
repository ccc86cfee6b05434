#include "platform/content/package.h"

#include "platform/base/error.h"
#include "platform/device/files.h"
#include "platform/record/json.h"

namespace Vexo {

namespace fs = std::filesystem;

std::string Package::AddressOf(std::string_view path) {
  path.remove_prefix(path.find('/') + 1);
  const std::size_t ending = path.rfind('.');
  const std::size_t name = path.rfind('/');
  const bool hasEnding =
      ending != std::string_view::npos && (name == std::string_view::npos || ending > name);
  return std::string(hasEnding ? path.substr(0, ending) : path);
}

const Package::Place* Package::Find(std::string_view address) const {
  const auto found = places.find(address);
  if (found != places.end()) return &found->second;

  const std::size_t bracket = address.find('[');
  if (bracket == std::string_view::npos || address.back() != ']') return nullptr;
  const Place* atlas = Find(address.substr(0, bracket));
  const std::string_view id = address.substr(bracket + 1, address.size() - bracket - 2);
  if (!atlas) return nullptr;
  for (const auto& [sprite, place] : places)
    if (place.path == atlas->path && !place.part.empty() &&
        (sprite == id || sprite.ends_with("/" + std::string(id))))
      return &place;
  return nullptr;
}

std::vector<std::string> Package::Addresses(std::string_view start) const {
  std::vector<std::string> addresses;
  for (auto i = places.lower_bound(start); i != places.end() && i->first.starts_with(start); ++i)
    addresses.push_back(i->first);
  return addresses;
}

void Package::Add(const std::string& path) { Add(AddressOf(path), {path, {}}); }

void Package::AddSprites() {
  std::vector<std::string> atlases;
  for (const auto& [address, place] : places)
    if (place.path.starts_with("atlases/") && place.path.ends_with(".json")) atlases.push_back(place.path);
  for (const std::string& path : atlases) {
    const std::string source = name + "/" + path;
    const Json index = Json::Parse(*Read(path), source);
    const Json* sprites = index.Find("sprites");
    if (!sprites || !sprites->AsObject()) throw Error(source + ": \"sprites\" is missing");
    for (const auto& [sprite, facts] : *sprites->AsObject()) Add(sprite, {path, sprite});
  }
}

void Package::Add(std::string address, Place place) {
  const auto [entry, isNew] = places.try_emplace(std::move(address), place);
  if (!isNew)
    throw Error(name + ": \"" + entry->first + "\" is the address of both " + entry->second.path + " and " +
                place.path);
}

FolderPackage::FolderPackage(fs::path folder)
    : Package(folder.filename().string()), folder(std::move(folder)) {
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(this->folder))
    if (entry.is_regular_file()) Add(entry.path().lexically_relative(this->folder).generic_string());
  AddSprites();
}

std::shared_ptr<const std::string> FolderPackage::Read(const std::string& path) const {
  std::optional<std::string> bytes = ReadFile(folder / path);
  return bytes ? std::make_shared<const std::string>(*std::move(bytes)) : nullptr;
}

}  // namespace Vexo
