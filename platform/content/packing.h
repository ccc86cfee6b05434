#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "platform/content/package.h"
#include "platform/record/containers.h"

namespace Vexo::Platform {

class FieldVisitor;

// Names the packed files that the application carries along: bundles_manifest.json.
struct StreamingBundlesManifest {
  std::vector<std::string> catalogs;
  std::vector<std::string> bundles;

  StreamingBundlesManifest() = default;
  // Sorts files by their ending; any other one is an error.
  explicit StreamingBundlesManifest(const std::vector<std::filesystem::path>& files);
  void Fields(FieldVisitor& f);
};

// For each catalog the addresses that it carries; "maps/podium/" stands for all that begin so.
using CatalogPlan = OrderedMap<std::string, std::vector<std::string>>;

struct PackedContent {
  OrderedMap<std::string, std::string> hashes;  // by catalog
  std::vector<std::filesystem::path> files;     // that were written, all into one folder
};

// Writes a catalog and its bundle for each entry of the plan. The bundles will be fetched from below
// `address`. Equal content gives equal files, names included.
PackedContent PackCatalogs(const Package& content, const CatalogPlan& plan,
                           const std::filesystem::path& folder, const std::string& address);

}  // namespace Vexo::Platform
