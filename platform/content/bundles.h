#pragma once

#include <filesystem>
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

// The bundles that are on this device. They stay until the cache is cleared as a whole.
class BundleCache {
 public:
  BundleCache(const Files& files, Http& http) : files(files), http(http) {}

  bool Has(std::string_view name, std::string_view hash) const;
  // Copies a bundle into the cache from a web address or one of the application's own files. The request is
  // done at once if the bundle is already there.
  Request Store(std::string from, std::string_view name, std::string_view hash);
  bool Clear();

  std::shared_ptr<const Package> Open(const Bundle& bundle) const;

 private:
  std::filesystem::path FileOf(std::string_view name, std::string_view hash) const;

  const Files& files;
  Http& http;
};

// Packs files, given by path, into the bytes of a bundle. Equal files give equal bytes.
std::string WriteBundle(const std::map<std::string, std::string>& files);

}  // namespace Vexo
