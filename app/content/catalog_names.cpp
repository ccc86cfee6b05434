/*
 * Splits a catalog's file name into id and hash and joins them again, with the same checks both
 * ways, so that a name that parses is rebuilt unchanged.
 */
#include "app/content/catalog_names.h"

#include <algorithm>

#include "platform/device/files.h"

namespace Vexo::Pimlo {

static constexpr std::string_view start = "catalog_";
static constexpr std::string_view ending = ".json";

// A hash holds no underscore, which makes the last one in a name the border between id and hash.
static bool IsHash(std::string_view text) {
  return IsPlainName(text) && std::none_of(text.begin(), text.end(), [](char letter) {
           return letter == '_' || (letter >= 'A' && letter <= 'Z');
         });
}

CatalogIdAndHash GetCatalogIdAndHash(std::string_view path) {
  std::string_view name = path.substr(path.find_last_of("/\\") + 1);
  if (!name.starts_with(start) || !name.ends_with(ending)) return {};
  name = name.substr(start.size(), name.size() - start.size() - ending.size());
  // Of "catalog_city_maps_0a1b.json" only "city_maps_0a1b" is left here, which gives the id
  // "city_maps" and the hash "0a1b".
  const std::size_t middle = name.rfind('_');
  if (middle == std::string_view::npos) return {};
  const std::string_view id = name.substr(0, middle), hash = name.substr(middle + 1);
  if (!IsPlainName(id) || !IsHash(hash)) return {};
  return {std::string(id), std::string(hash)};
}

std::string GetCatalogFileName(std::string_view id, std::string_view hash) {
  if (!IsPlainName(id) || !IsHash(hash)) return {};
  return std::string(start).append(id).append("_").append(hash).append(ending);
}

}  // namespace Vexo::Pimlo
