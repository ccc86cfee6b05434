#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "platform/content/package.h"
#include "platform/record/containers.h"

namespace Vexo {

// PackCatalogs turns content into the catalogs and bundles that the game can download or carry along.

class FieldVisitor;

// The file bundles_manifest.json, which lists the packed files that ship with the application.
struct StreamingBundlesManifest {
  std::vector<std::string> catalogs;
  std::vector<std::string> bundles;

  StreamingBundlesManifest() = default;
  // Sorts the files into catalogs and bundles by their extension. Any other extension is an error.
  explicit StreamingBundlesManifest(const std::vector<std::filesystem::path>& files);
  void Fields(FieldVisitor& f);
};

// Lists the addresses that go into each catalog. "maps/podium/" stands for all addresses that begin with it.
using CatalogPlan = OrderedMap<std::string, std::vector<std::string>>;

struct PackedContent {
  OrderedMap<std::string, std::string> hashes;  // by the name of the catalog
  std::vector<std::filesystem::path> files;     // the written files, all in one folder
};

// Writes a catalog and its bundle for each entry of the plan. The bundles will be fetched from below
// `address`. Equal content gives equal files, names included.
PackedContent PackCatalogs(const Package& content, const CatalogPlan& plan,
                           const std::filesystem::path& folder, const std::string& address);

}  // namespace Vexo
