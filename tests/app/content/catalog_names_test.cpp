/*
 * Checks that a catalog's id and hash can be read from its file name and joined into one, and that
 * unfit input gives an empty result in both directions.
 */
#include "app/content/catalog_names.h"

#include <gtest/gtest.h>

namespace Vexo::Pimlo {

TEST(CatalogNames, AreReadFromTheEndOfAPath) {
  const CatalogIdAndHash none;
  // The hash stands behind the last underscore, so an id may hold underscores itself:
  // "global_collectibles_0a1b" splits before "0a1b".
  for (const auto& [path, expected] :
       {std::pair<std::string_view, CatalogIdAndHash>{"catalog_global_collectibles_0a1b.json",
                                                      {"global_collectibles", "0a1b"}},
        {"/data/files/x/catalog_m1_ff00.json", {"m1", "ff00"}},
        {"catalog_Map_ABC.json", none},
        {"catalog_map.json", none},
        {"catalog__ff.json", none},
        {"catalog_map_ff.json.part", none},
        {"map_ff.json", none},
        {"", none}})
    EXPECT_EQ(GetCatalogIdAndHash(path), expected) << path;
}

TEST(CatalogNames, AreOnlyMadeOfPlainLetters) {
  EXPECT_EQ(GetCatalogFileName("maps", "abc"), "catalog_maps_abc.json");
  // A hash with an underscore would be read back wrongly: "maps" and "a_b" would return as
  // "maps_a" and "b".
  for (const auto& [id, hash] : {std::pair("../maps", "abc"), std::pair("maps", "a/b"),
                                 std::pair("maps", "a_b"), std::pair("", "abc"), std::pair("maps", "")})
    EXPECT_EQ(GetCatalogFileName(id, hash), "") << id << " " << hash;
}

}  // namespace Vexo::Pimlo
