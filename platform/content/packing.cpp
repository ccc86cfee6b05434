#include "platform/content/packing.h"

#include <map>

#include "platform/base/error.h"
#include "platform/content/bundles.h"
#include "platform/device/files.h"
#include "platform/record/record.h"

namespace Vexo {

namespace fs = std::filesystem;

using FileTexts = std::map<std::string, std::string>;

StreamingBundlesManifest::StreamingBundlesManifest(const std::vector<fs::path>& files) {
  for (const fs::path& file : files) {
    if (file.extension() == ".json")
      catalogs.push_back(file.filename().string());
    else if (file.extension() == ".bundle")
      bundles.push_back(file.filename().string());
    else
      throw Error("Invalid file provided (" + file.filename().string());
  }
}

void StreamingBundlesManifest::Fields(FieldVisitor& f) {
  f("Catalogs", catalogs);
  f("Bundles", bundles);
}

static std::string HashOf(const FileTexts& files) {
  ContentHash hash;
  for (const auto& [path, text] : files) hash.Add(path, text);
  return hash.Text();
}

static std::vector<std::string> WantedAddresses(const Package& content, const std::string& catalog,
                                                const std::vector<std::string>& plan) {
  std::vector<std::string> wanted;
  for (const std::string& address : plan) {
    if (address.ends_with('/')) {
      for (std::string& each : content.Addresses(address)) wanted.push_back(std::move(each));
    } else if (content.Find(address)) {
      wanted.push_back(address);
    } else {
      throw Error("The catalog \"" + catalog + "\" wants \"" + address + "\", which doesn't exist");
    }
  }
  return wanted;
}

// An atlas comes with its pages.
static void AddFile(const Package& content, const std::string& path, FileTexts& files) {
  const std::shared_ptr<const std::string> text = content.Read(path);
  files[path] = *text;
  if (!path.starts_with("atlases/") || !path.ends_with(".json")) return;
  const Json index = Json::Parse(*text, path);
  const Json* pages = index.Find("pages");
  for (const Json& page : pages && pages->AsList() ? *pages->AsList() : Json::List()) {
    const std::string pagePath = "atlases/" + (page.AsText() ? *page.AsText() : "");
    const std::shared_ptr<const std::string> picture = content.Read(pagePath);
    if (!picture) throw Error(path + ": " + pagePath + " is missing");
    files[pagePath] = *picture;
  }
}

// Also lists what came along, such as the other sprites of an atlas.
static std::vector<std::string> AddressesIn(const Package& content, const FileTexts& files) {
  std::vector<std::string> addresses;
  for (std::string& address : content.Addresses(""))
    if (files.contains(content.Find(address)->path)) addresses.push_back(std::move(address));
  return addresses;
}

PackedContent PackCatalogs(const Package& content, const CatalogPlan& plan, const fs::path& folder,
                           const std::string& address) {
  PackedContent packed;
  for (const auto& [id, addresses] : plan) {
    if (!IsPlainName(id)) throw Error("\"" + id + "\" can't be the name of a catalog");
    FileTexts files;
    for (const std::string& wanted : WantedAddresses(content, id, addresses))
      AddFile(content, content.Find(wanted)->path, files);

    Catalog catalog;
    if (!files.empty()) {
      const std::string hash = HashOf(files);
      const std::string name = id + "_" + hash + ".bundle";
      catalog.bundles.push_back({id, hash, address + "/" + name, AddressesIn(content, files)});
      if (!fs::exists(folder / name)) WriteFile(folder / name, WriteBundle(files));
      packed.files.push_back(folder / name);
    }
    const std::string text = WriteJson(catalog);
    const std::string hash = ContentHash().Add(id, text).Text();
    const fs::path file = folder / ("catalog_" + id + "_" + hash + ".json");
    WriteFile(file, text);
    packed.files.push_back(file);
    packed.hashes[id] = hash;
  }
  return packed;
}

}  // namespace Vexo
