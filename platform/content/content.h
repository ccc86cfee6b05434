#pragma once

#include <filesystem>
#include <map>
#include <typeindex>
#include <vector>

#include "platform/async/run.h"
#include "platform/content/asset.h"
#include "platform/content/bundles.h"
#include "platform/content/package.h"

namespace Vexo {

// Loads everything that is authored by its address: sprites, sounds, scenes, texts and data. There is one per
// process.
//
// It searches the loaded catalogs first, starting with the newest, and then the built-in content. It
// downloads nothing: a bundle that is not in the cache counts as absent.
class Content {
 public:
  explicit Content(const std::filesystem::path& builtInFolder, BundleCache* bundles = nullptr)
      : builtIn(std::make_shared<FolderPackage>(builtInFolder)), bundles(bundles) {}

  bool Exists(std::string_view address);
  // Logs a warning and gives an empty asset when the address is unknown. Throws when the file is broken.
  template <class T>
  Task<Asset<T>> Load(std::string address, CancelToken token = {}) {
    co_await Later(token);
    co_return GetAsset<T>(*this, address);
  }
  // Like `Load`, but returns the asset immediately.
  template <class T>
  Asset<T> Get(std::string_view address) {
    return GetAsset<T>(*this, address);
  }

  // Returns the built-in file, even if a later version was downloaded. Returns null when there is none.
  std::shared_ptr<const std::string> BuiltInText(std::string_view address) const;
  // Returns the addresses of all built-in texts below a folder, such as "Configs/Maps".
  std::vector<std::string> BuiltInTexts(std::string_view folder) const;

  using CatalogPointer = std::shared_ptr<const Catalog>;
  // Logs a warning and gives null when the file is missing or broken. A caller who has the text of the file
  // may pass it, and the file itself need not exist then.
  Task<CatalogPointer> LoadCatalog(std::filesystem::path file, std::optional<std::string> text = {});
  void RemoveCatalog(const CatalogPointer& catalog);
  // The catalogs are in the order in which they were loaded.
  const std::vector<CatalogPointer>& Catalogs() const { return catalogs; }
  // Returns the names of the loaded bundles. A bundle is loaded when its first asset is needed.
  std::vector<std::string> LoadedBundles() const;
  // Loads the bundle unless that has happened. Returns false when it is not in the cache, or damaged there.
  bool LoadBundle(const Bundle& bundle) { return Open(bundle) != nullptr; }
  // The bundle's assets are no longer found, unless a catalog still lists it. Assets in use live until they
  // are released. Without a hash it is the bundle's oldest loaded version.
  void UnloadBundle(std::string_view name, std::string_view hash = {});

  // Tests use this to add an asset that overrides any other at the address.
  template <class T>
  Asset<T> Put(std::string address, T value) {
    auto asset = std::make_shared<const T>(std::move(value));
    put[{typeid(T), address}] = asset;
    return {std::move(asset), std::move(address)};
  }
  // Counts the assets that somebody holds.
  std::size_t LoadedAssets() const;

 private:
  friend std::shared_ptr<const void> GetAsset(Content& content, std::string_view address,
                                              const std::type_info& type, AssetMaker make);
  friend std::shared_ptr<const void> GetWhole(const AssetFile& file, const std::type_info& type,
                                              AssetMaker make);
  using Key = std::pair<std::type_index, std::string>;
  struct LoadedBundle {
    std::string name, hash;
    std::shared_ptr<const Package> package;
  };
  struct Found {
    std::shared_ptr<const Package> package;
    const Package::Place* place = nullptr;
  };

  Found Find(std::string_view address);
  std::shared_ptr<const Package> Open(const Bundle& bundle);
  std::shared_ptr<const void> Get(const Found& found, std::string_view address, const std::type_info& type,
                                  AssetMaker make);
  std::shared_ptr<const void> Make(const Found& found, std::string_view address, AssetMaker make);
  // Makes sure that no load ends inside the call that starts it.
  static Task<> Later(const CancelToken& token);

  std::shared_ptr<const Package> builtIn;
  BundleCache* bundles;
  std::vector<CatalogPointer> catalogs;
  std::vector<LoadedBundle> loadedBundles;
  std::map<Key, std::shared_ptr<const void>> put;
  std::map<Key, std::weak_ptr<const void>> loaded;
  std::vector<std::string> loading;  // the assets being read; each one refers to the next
};

}  // namespace Vexo
