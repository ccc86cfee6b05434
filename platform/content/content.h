#pragma once

#include <filesystem>
#include <map>
#include <typeindex>
#include <vector>

#include "platform/async/run.h"
#include "platform/content/asset.h"
#include "platform/content/package.h"

namespace Vexo::Platform {

// Everything authored, by address: sprites, sounds, scenes, texts, data. There is one per process.
class Content {
 public:
  explicit Content(const std::filesystem::path& builtInFolder) : builtIn(builtInFolder) {}

  bool Exists(std::string_view address) const;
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
  using Key = std::pair<std::type_index, std::string>;
  struct Found {
    const Package* package = nullptr;
    const Package::Place* place = nullptr;
  };

  Found Find(std::string_view address) const;
  std::shared_ptr<const void> Make(const Found& found, std::string_view address, AssetMaker make);
  // No load ends inside the call that starts it.
  static Task<> Later(const CancelToken& token);

  FolderPackage builtIn;
  std::map<Key, std::shared_ptr<const void>> put;
  std::map<Key, std::weak_ptr<const void>> loaded;
  std::vector<std::string> loading;  // each is referred to by the one before
};

}  // namespace Vexo::Platform
