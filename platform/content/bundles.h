#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/content/package.h"
#include "platform/device/http.h"

namespace Vexo {

// Downloadable content comes in a Bundle. A Catalog lists bundles, and the BundleCache keeps them on the
// device.

class FieldVisitor;
class Files;

// An archive of content that is downloaded as a whole. The hash tells its versions apart.
struct Bundle {
  std::string name;
  std::string hash;
  std::string location;                // a web address
  std::vector<std::string> addresses;  // the assets in it, in alphabetical order

  void Fields(FieldVisitor& f);
};

// A list of bundles, which is itself a small download. The assets of a loaded catalog override the built-in
// ones.
struct Catalog {
  std::filesystem::path file;
  std::vector<Bundle> bundles;

  const Bundle* Find(std::string_view address) const;
  void Fields(FieldVisitor& f);
};

// Reads and checks a catalog, since it comes from outside. An error names the file and what is wrong in it.
Catalog ReadCatalog(const std::filesystem::path& file);
// Takes the file's text from the caller, and `file` only as its name.
Catalog ReadCatalog(const std::filesystem::path& file, std::string_view text);

// Computes the hash in the name of a bundle, from all of its files in the order of their paths, or in that of
// a catalog, from its id and text. It tells versions apart and finds damage, but does not protect against
// tampering. Released games compare what they download with it, so it must stay as it is.
class ContentHash {
 public:
  ContentHash& Add(std::string_view path, std::string_view text);
  std::string Text() const;

 private:
  void Mix(std::string_view text);

  std::uint64_t first = 0xcbf29ce484222325, second = 0x9ae16a3b2f90404f;
};

// The bundles that are on this device. They stay until the cache is cleared as a whole.
class BundleCache {
 public:
  // Unpacked bundles lie in memory, so those with more than `largest` bytes in their files are refused.
  BundleCache(const Files& files, Http& http, std::size_t largest = 256 << 20)
      : files(files), http(http), largest(largest) {}

  bool Has(std::string_view name, std::string_view hash) const;
  // Copies a bundle into the cache from a web address or one of the application's own files. The request is
  // done at once if the bundle is already there. A bundle that the disk does not take stays in memory until
  // the process ends, so that the game can also be played on a full phone.
  Request Store(std::string from, std::string_view name, std::string_view hash);
  bool Clear();

  // Returns null when the bundle is missing. One that is damaged is removed, so that it is fetched again.
  std::shared_ptr<const Package> Open(const Bundle& bundle);

 private:
  std::filesystem::path FileOf(std::string_view name, std::string_view hash) const;
  void Keep(const std::filesystem::path& file, std::string bytes);
  void Remove(const std::filesystem::path& file);

  const Files& files;
  Http& http;
  std::size_t largest;
  std::map<std::filesystem::path, std::string> inMemory;
  std::set<std::filesystem::path> damaged;  // These files cannot even be deleted.
};

// Packs files, given by path, into the bytes of a bundle. Equal files give equal bytes.
std::string WriteBundle(const std::map<std::string, std::string>& files);

}  // namespace Vexo
