#pragma once

#include <string>
#include <string_view>

#include "platform/record/containers.h"

namespace Vexo::Pimlo {

// Something of each catalog, by its id: hashes or file names.
using CatalogTable = Platform::OrderedMap<std::string, std::string>;

// A version of a catalog. Its file is called "catalog_maps_0a1b.json".
struct CatalogIdAndHash {
  std::string id;    // letters, digits and underscores
  std::string hash;  // lower-case letters and digits

  bool operator==(const CatalogIdAndHash&) const = default;
};

// From a file name or path; both are empty when it isn't named so.
CatalogIdAndHash GetCatalogIdAndHash(std::string_view path);
// Empty when the two can't be part of a file name: they come from remote documents.
std::string GetCatalogFileName(std::string_view id, std::string_view hash);

}  // namespace Vexo::Pimlo
