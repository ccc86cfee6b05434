#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "platform/content/package.h"
#include "platform/device/http.h"

namespace Vexo::Platform {

class FieldVisitor;
class Files;

// An archive of content that is downloaded as a whole. The hash tells its versions apart.
struct Bundle {
  std::string name;
  std::string hash;
  std::string location;                // a web address
  std::vector<std::string> addresses;  // of what is in it, in alphabetical order

  void Fields(FieldVisitor& f);
};

// A list of bundles, itself a small download. What a loaded one lists stands before what came with the
// application.
struct Catalog {
  std::filesystem::path file;
  std::vector<Bundle> bundles;

  const Bundle* Find(std::string_view address) const;
  void Fields(FieldVisitor& f);
};

// Catalogs come from outside: an error names the file and what is wrong in it.
Catalog ReadCatalog(const std::filesystem::path& file);

// The bundles that are on this device. They stay until the cache is cleared as a whole.
class BundleCache {
 public:
  BundleCache(const Files& files, Http& http) : files(files), http(http) {}

  bool Has(std::string_view name, std::string_view hash) const;
  // From a web address or a file of the application's own. Over at once when the bundle is here already.
  Request Store(std::string from, std::string_view name, std::string_view hash);
  bool Clear();

  std::shared_ptr<const Package> Open(const Bundle& bundle) const;

 private:
  std::filesystem::path FileOf(std::string_view name, std::string_view hash) const;

  const Files& files;
  Http& http;
};

// The bytes of a bundle with these files, by their paths. Equal files give equal bytes.
std::string WriteBundle(const std::map<std::string, std::string>& files);

}  // namespace Vexo::Platform
