#pragma once

#include <filesystem>
#include <map>
#include <typeindex>
#include <vector>

#include "platform/async/run.h"
#include "platform/content/asset.h"
#include "platform/content/bundles.h"
#include "platform/content/package.h"

namespace Vexo::Platform {

// Everything authored, by address: sprites, sounds, scenes, texts, data. There is one per process.
//
// What the loaded catalogs list comes first, from the newest one on, and then what came with the application.
// Nothing is downloaded here: a bundle that isn't in the cache counts as absent.
class Content {
 public:
  explicit Content(const std::filesystem::path& builtInFolder, const BundleCache* bundles = nullptr)
      : builtIn(std::make_shared<FolderPackage>(builtInFolder)), bundles(bundles) {}

  bool Exists(std::string_view address);
  // None, with a warning, when nothing stands at the address; an error when that is broken.
  template <class T>
  Task<Asset<T>> Load(std::string address, CancelToken token = {}) {
    co_await Later(token);
    co_return GetAsset<T>(*this, address);
  }
  // The same at once.
  template <class T>
  Asset<T> Get(std::string_view address) {
    return GetAsset<T>(*this, address);
  }

  // What came with the application, also where a later version was downloaded. None when absent.
  std::shared_ptr<const std::string> BuiltInText(std::string_view address) const;
  // The addresses of all texts below a folder: "Configs/Maps".
  std::vector<std::string> BuiltInTexts(std::string_view folder) const;

  using CatalogPointer = std::shared_ptr<const Catalog>;
  // None, with a warning, when the file is missing or broken.
  Task<CatalogPointer> LoadCatalog(std::filesystem::path file);
  void RemoveCatalog(const CatalogPointer& catalog);
  // In the order in which they were loaded.
  const std::vector<CatalogPointer>& Catalogs() const { return catalogs; }
  // Their names. A bundle is loaded with the first asset that is wanted from it.
  std::vector<std::string> LoadedBundles() const;
  // Its assets aren't found any more, unless a catalog still lists it; those in use live until they are let
  // go.
  void UnloadBundle(std::string_view name);

  // For tests: stands before all else.
  template <class T>
  Asset<T> Put(std::string address, T value) {
    auto asset = std::make_shared<const T>(std::move(value));
    put[{typeid(T), address}] = asset;
    return {std::move(asset), std::move(address)};
  }
  // How many assets somebody holds.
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
  // No load ends inside the call that starts it.
  static Task<> Later(const CancelToken& token);

  std::shared_ptr<const Package> builtIn;
  const BundleCache* bundles;
  std::vector<CatalogPointer> catalogs;
  std::vector<LoadedBundle> loadedBundles;
  std::map<Key, std::shared_ptr<const void>> put;
  std::map<Key, std::weak_ptr<const void>> loaded;
  std::vector<std::string> loading;  // each is referred to by the one before
};

}  // namespace Vexo::Platform
