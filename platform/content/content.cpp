/*
 * Finds assets by address and builds them, sharing each one while somebody holds it. GetAsset
 * first looks among the assets that were put in by hand, then lets Find choose a package and a
 * place in it, and Get returns the living object or has Make read it. While an asset is read, it
 * may ask for others through the same Content, so these calls nest, and `loading` records the
 * chain. Catalogs and opened bundles are shared state that changes which package an address leads
 * to.
 */
#include "platform/content/content.h"

#include <algorithm>

#include "platform/base/error.h"
#include "platform/base/log.h"

namespace Vexo {

std::shared_ptr<const std::string> AssetFile::Bytes() const {
  if (std::shared_ptr<const std::string> bytes = package->Read(path)) return bytes;
  throw Error(place + " is missing");
}

std::shared_ptr<const std::string> AssetFile::BytesBeside(std::string_view name) const {
  // For "sounds/paper/rustle.ogg" this keeps "sounds/paper/" and appends the name. Without a
  // slash, npos + 1 is 0, so the folder part is empty.
  const std::string beside = path.substr(0, path.rfind('/') + 1).append(name);
  if (std::shared_ptr<const std::string> bytes = package->Read(beside)) return bytes;
  throw Error(place + ": " + beside + " is missing");
}

std::shared_ptr<const void> GetAsset(Content& content, std::string_view address, const std::type_info& type,
                                     AssetMaker make) {
  // The type is part of the key, so an asset that was put in as another type is passed over here.
  if (const auto found = content.put.find({type, std::string(address)}); found != content.put.end())
    return found->second;
  if (const Content::Found found = content.Find(address); found.place)
    return content.Get(found, address, type, make);
  // An empty address means that no asset is wanted, so it gives null without a warning.
  if (!address.empty()) LogWarning("There is no asset \"" + std::string(address) + "\"");
  return nullptr;
}

std::shared_ptr<const void> GetWhole(const AssetFile& file, const std::type_info& type, AssetMaker make) {
  // Searches only the package of the part, so a sprite and its atlas come from the same version
  // even if a newer catalog has been loaded since.
  return file.content.Get({file.package, file.package->Find(file.address)}, file.address, type, make);
}

bool Content::Exists(std::string_view address) {
  // Assets that were put in count here whatever their type, so GetAsset can still give null for a
  // different type.
  return Find(address).place ||
         std::any_of(put.begin(), put.end(), [&](const auto& each) { return each.first.second == address; });
}

std::shared_ptr<const std::string> Content::BuiltInText(std::string_view address) const {
  const Package::Place* place = builtIn->Find(address);
  return place ? builtIn->Read(place->path) : nullptr;
}

std::vector<std::string> Content::BuiltInTexts(std::string_view folder) const {
  return builtIn->Addresses(std::string(folder) + "/");
}

Task<Content::CatalogPointer> Content::LoadCatalog(std::filesystem::path file,
                                                   std::optional<std::string> text) {
  co_await Later({});
  try {
    Catalog catalog = text ? ReadCatalog(file, *text) : ReadCatalog(file);
    // The end of the list is the newest place, which Find searches first.
    catalogs.push_back(std::make_shared<const Catalog>(std::move(catalog)));
  } catch (const Error& error) {
    LogWarning(error.what());
    co_return nullptr;
  }
  co_return catalogs.back();
}

void Content::RemoveCatalog(const CatalogPointer& catalog) { std::erase(catalogs, catalog); }

std::vector<std::string> Content::LoadedBundles() const {
  std::vector<std::string> names;
  for (const LoadedBundle& bundle : loadedBundles) names.push_back(bundle.name);
  return names;
}

void Content::UnloadBundle(std::string_view name, std::string_view hash) {
  // Open appends to the list, so the first match is the oldest version.
  const auto found =
      std::find_if(loadedBundles.begin(), loadedBundles.end(), [&](const LoadedBundle& bundle) {
        return bundle.name == name && (hash.empty() || bundle.hash == hash);
      });
  if (found != loadedBundles.end()) loadedBundles.erase(found);
}

std::size_t Content::LoadedAssets() const {
  // Entries of released assets stay in the map as expired pointers and must not be counted.
  return static_cast<std::size_t>(
      std::count_if(loaded.begin(), loaded.end(), [](const auto& each) { return !each.second.expired(); }));
}

Content::Found Content::Find(std::string_view address) {
  const std::string_view whole = address.substr(0, address.find('['));  // catalogs don't list "album[id]"
  // Goes from the newest catalog to the oldest. If the bundle can't be opened or lacks the
  // address, the search goes on with older catalogs instead of failing.
  for (auto catalog = catalogs.rbegin(); catalog != catalogs.rend(); ++catalog) {
    const Bundle* bundle = (*catalog)->Find(whole);
    const std::shared_ptr<const Package> package = bundle ? Open(*bundle) : nullptr;
    if (const Package::Place* place = package ? package->Find(address) : nullptr) return {package, place};
  }
  // The place is null if the built-in content lacks the address too, so callers must test it
  // before they use it.
  return {builtIn, builtIn->Find(address)};
}

std::shared_ptr<const Package> Content::Open(const Bundle& bundle) {
  for (const LoadedBundle& loaded : loadedBundles)
    if (loaded.name == bundle.name && loaded.hash == bundle.hash) return loaded.package;
  // A failure is not remembered, so a bundle that is stored later can be opened by the next call.
  std::shared_ptr<const Package> package = bundles ? bundles->Open(bundle) : nullptr;
  if (package) loadedBundles.push_back({bundle.name, bundle.hash, package});
  return package;
}

// A newer version stands in another package, and both may be in use for a while.
std::shared_ptr<const void> Content::Get(const Found& found, std::string_view address,
                                         const std::type_info& type, AssetMaker make) {
  // The package name keeps versions apart, as in "maps_1f/paper/rustle". The reference stays valid
  // while Make loads further assets, because inserting into a std::map moves no entries. If Make
  // throws, the entry stays empty and the next call tries again.
  std::weak_ptr<const void>& known = loaded[{type, found.package->Name() + "/" + std::string(address)}];
  if (std::shared_ptr<const void> asset = known.lock()) return asset;
  std::shared_ptr<const void> asset = Make(found, address, make);
  known = asset;
  return asset;
}

std::shared_ptr<const void> Content::Make(const Found& found, std::string_view address, AssetMaker make) {
  // An address that is still being read has been reached again through its own references. If A
  // needs B and B needs A, `loading` holds A and B, and the error ends with "A → B → A". Without
  // this check the calls would nest without end.
  if (std::find(loading.begin(), loading.end(), address) != loading.end()) {
    std::string circle;
    for (const std::string& each : loading) circle += each + " → ";
    throw Error("Assets refer to each other in a circle: " + circle + std::string(address));
  }
  loading.emplace_back(address);
  const std::string& path = found.place->path;
  try {
    const AssetFile file{.content = *this,
                         .package = found.package,
                         .path = path,
                         .address = Package::AddressOf(path),
                         .part = found.place->part,
                         .place = found.package->Name() + "/" + path};
    std::shared_ptr<const void> asset = make(file);
    loading.pop_back();
    return asset;
  } catch (...) {
    // The address must leave the list on failure too, or a later attempt to load it would be taken
    // for a circle.
    loading.pop_back();
    throw;
  }
}

Task<> Content::Later(const CancelToken& token) {
  const Completion<> done(token);
  // The queued function holds its own copy of the completion, since this call may return before it
  // runs.
  Run::Current().Enqueue([done] { done.TrySet(); });
  return done.Wait();
}

}  // namespace Vexo
