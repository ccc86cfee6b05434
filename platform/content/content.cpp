#include "platform/content/content.h"

#include <algorithm>

#include "platform/base/error.h"
#include "platform/base/log.h"

namespace Vexo::Platform {

std::shared_ptr<const std::string> AssetFile::Bytes() const {
  if (std::shared_ptr<const std::string> bytes = package.Read(path)) return bytes;
  throw Error(place + " is missing");
}

std::shared_ptr<const std::string> AssetFile::BytesBeside(std::string_view name) const {
  const std::string beside = path.substr(0, path.rfind('/') + 1).append(name);
  if (std::shared_ptr<const std::string> bytes = package.Read(beside)) return bytes;
  throw Error(place + ": " + beside + " is missing");
}

std::shared_ptr<const void> GetAsset(Content& content, std::string_view address, const std::type_info& type,
                                     AssetMaker make) {
  const Content::Key plain(type, address);
  if (const auto found = content.put.find(plain); found != content.put.end()) return found->second;
  const Content::Found found = content.Find(address);
  if (!found.place) {
    if (!address.empty()) LogWarning("There is no asset \"" + std::string(address) + "\"");
    return nullptr;
  }

  // A newer version stands in another package, and both may be in use for a while.
  std::weak_ptr<const void>& known = content.loaded[{type, found.package->Name() + "/" + plain.second}];
  if (std::shared_ptr<const void> asset = known.lock()) return asset;
  std::shared_ptr<const void> asset = content.Make(found, address, make);
  known = asset;
  return asset;
}

bool Content::Exists(std::string_view address) const {
  return Find(address).place ||
         std::any_of(put.begin(), put.end(), [&](const auto& each) { return each.first.second == address; });
}

std::shared_ptr<const std::string> Content::BuiltInText(std::string_view address) const {
  const Package::Place* place = builtIn.Find(address);
  return place ? builtIn.Read(place->path) : nullptr;
}

std::vector<std::string> Content::BuiltInTexts(std::string_view folder) const {
  return builtIn.Addresses(std::string(folder) + "/");
}

std::size_t Content::LoadedAssets() const {
  return static_cast<std::size_t>(
      std::count_if(loaded.begin(), loaded.end(), [](const auto& each) { return !each.second.expired(); }));
}

Content::Found Content::Find(std::string_view address) const { return {&builtIn, builtIn.Find(address)}; }

std::shared_ptr<const void> Content::Make(const Found& found, std::string_view address, AssetMaker make) {
  if (std::find(loading.begin(), loading.end(), address) != loading.end()) {
    std::string circle;
    for (const std::string& each : loading) circle += each + " → ";
    throw Error("Assets refer to each other in a circle: " + circle + std::string(address));
  }
  loading.emplace_back(address);
  const std::string& path = found.place->path;
  try {
    const AssetFile file{.content = *this,
                         .package = *found.package,
                         .path = path,
                         .address = Package::AddressOf(path),
                         .part = found.place->part,
                         .place = found.package->Name() + "/" + path};
    std::shared_ptr<const void> asset = make(file);
    loading.pop_back();
    return asset;
  } catch (...) {
    loading.pop_back();
    throw;
  }
}

Task<> Content::Later(const CancelToken& token) {
  const Completion<> done(token);
  Run::Current().Enqueue([done] { done.TrySet(); });
  return done.Wait();
}

}  // namespace Vexo::Platform
