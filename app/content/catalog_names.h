#pragma once

#include <string>
#include <string_view>

#include "platform/record/containers.h"

namespace Vexo::Pimlo {

// These functions convert between a catalog's file name and its id and hash.

// Maps the id of each catalog to its hash or its file name.
using CatalogTable = OrderedMap<std::string, std::string>;

// Identifies one version of a catalog. Its file has a name like "catalog_maps_0a1b.json".
struct CatalogIdAndHash {
  std::string id;    // letters, digits and underscores
  std::string hash;  // lower-case letters and digits

  bool operator==(const CatalogIdAndHash&) const = default;
};

// Takes a file name or a path. Both results are empty when the name has another form.
CatalogIdAndHash GetCatalogIdAndHash(std::string_view path);
// Returns an empty text when the id or the hash is not safe in a file name. They come from remote documents.
std::string GetCatalogFileName(std::string_view id, std::string_view hash);

}  // namespace Vexo::Pimlo
