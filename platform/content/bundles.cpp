/*
 * Packs content files into compressed tar archives, keeps downloaded ones on disk or in memory,
 * and unpacks them into packages. A catalog tells which bundle lists an address. Store fetches
 * that bundle into a file named after its name and hash, and Open unpacks it and compares the hash
 * of its contents with the one in the catalog. A bundle that fails to open is removed, so that Has
 * denies it and the next Store fetches it anew.
 */
#include "platform/content/bundles.h"

#include <archive.h>
#include <archive_entry.h>
#include <fmt/format.h>

#include <algorithm>

#include "platform/base/error.h"
#include "platform/base/log.h"
#include "platform/device/files.h"
#include "platform/record/record.h"

namespace Vexo {

namespace fs = std::filesystem;

namespace {

// The files of a bundle, unpacked in memory.
class BundlePackage final : public Package {
 public:
  BundlePackage(const Bundle& bundle, std::string_view archive, std::string_view place, std::size_t largest);
  std::shared_ptr<const std::string> Read(const std::string& path) const override;

 private:
  std::map<std::string, std::shared_ptr<const std::string>> files;
};

using ArchiveReader = std::unique_ptr<archive, decltype(&archive_read_free)>;
using ArchiveWriter = std::unique_ptr<archive, decltype(&archive_write_free)>;

}  // namespace

[[noreturn]] static void Fail(std::string_view place, archive* archive) {
  // libarchive may have no message for an error, and a null pointer must not get into the string.
  const char* reason = archive_error_string(archive);
  throw Error(std::string(place) + ": " + (reason ? reason : "this is no bundle"));
}

// Reads one file, and takes its size off the `room` that is left for the bundle's files.
static std::string ReadEntry(std::string_view place, archive* archive, std::size_t& room) {
  std::string bytes;
  const void* block = nullptr;
  std::size_t size = 0;
  la_int64_t offset = 0;
  int result;
  while ((result = archive_read_data_block(archive, &block, &size, &offset)) == ARCHIVE_OK) {
    // The check comes before the subtraction because `room` is unsigned and would wrap around.
    // With 100 bytes left, a block of 60 leaves 40, and a following block of 50 throws before it
    // is copied.
    if (size > room) throw Error(std::string(place) + ": it has too much in it");
    room -= size;
    bytes.append(static_cast<const char*>(block), size);
  }
  if (result != ARCHIVE_EOF) Fail(place, archive);
  return bytes;
}

// Copies each file out of the archive, so the caller's bytes are needed only until this returns.
// Any failure throws, and no half-filled package comes into being.
BundlePackage::BundlePackage(const Bundle& bundle, std::string_view archive, std::string_view place,
                             std::size_t largest)
    : Package(bundle.name + "_" + bundle.hash) {
  const ArchiveReader reader(archive_read_new(), &archive_read_free);
  archive_read_support_filter_zstd(reader.get());
  archive_read_support_format_tar(reader.get());
  if (archive_read_open_memory(reader.get(), archive.data(), archive.size()) != ARCHIVE_OK)
    Fail(place, reader.get());
  archive_entry* entry = nullptr;
  // One allowance serves for all files together, since ReadEntry lowers it with each block. It
  // counts unpacked bytes, so a small archive that expands enormously is stopped on the way.
  std::size_t room = largest;
  int result;
  while ((result = archive_read_next_header(reader.get(), &entry)) == ARCHIVE_OK) {
    const char* path = archive_entry_pathname(entry);
    // Folders and links are passed over and don't enter the hash.
    if (!path || archive_entry_filetype(entry) != AE_IFREG) continue;
    files[path] = std::make_shared<const std::string>(ReadEntry(place, reader.get(), room));
    Add(path);
  }
  if (result != ARCHIVE_EOF) Fail(place, reader.get());
  ContentHash hash;
  // The map yields the files sorted by path, so the order in which they stand in the archive does
  // not affect the hash.
  for (const auto& [path, text] : files) hash.Add(path, *text);
  if (hash.Text() != bundle.hash) throw Error(std::string(place) + ": its files are damaged");
  AddSprites();
}

std::shared_ptr<const std::string> BundlePackage::Read(const std::string& path) const {
  const auto found = files.find(path);
  return found == files.end() ? nullptr : found->second;
}

void Bundle::Fields(FieldVisitor& f) { f.Each(NAMED(name, hash, location, addresses)); }

// The binary search needs sorted addresses, which ReadCatalog provides. If two bundles list the
// same address, the earlier one in the catalog wins. The result points into this catalog and is
// valid only as long as its bundles are.
const Bundle* Catalog::Find(std::string_view address) const {
  for (const Bundle& bundle : bundles)
    if (std::binary_search(bundle.addresses.begin(), bundle.addresses.end(), address)) return &bundle;
  return nullptr;
}

void Catalog::Fields(FieldVisitor& f) { f.Each(NAMED(bundles)); }

Catalog ReadCatalog(const fs::path& file) {
  const std::optional<std::string> text = ReadFile(file);
  if (!text) throw Error("There is no catalog " + file.string());
  return ReadCatalog(file, *text);
}

Catalog ReadCatalog(const fs::path& file, std::string_view text) {
  auto catalog = ReadJson<Catalog>(text, file.string());
  catalog.file = file;
  for (Bundle& bundle : catalog.bundles) {
    // Find relies on this order, so it is established here whatever the file contains.
    std::sort(bundle.addresses.begin(), bundle.addresses.end());
    // Both texts become part of a file name in the cache, so a catalog with an unsuitable one is
    // refused as a whole.
    if (!IsPlainName(bundle.name) || !IsPlainName(bundle.hash))
      throw Error(file.string() + ": \"" + bundle.name + "\" with the hash \"" + bundle.hash +
                  "\" can't be the name of a bundle");
  }
  return catalog;
}

ContentHash& ContentHash::Add(std::string_view path, std::string_view text) {
  // The path and the length mark where each file begins and ends. A file "a" with the text "bc" is
  // mixed in as "a 2 bc", so moving a byte from one file to the next changes what is hashed.
  Mix(fmt::format("{} {} ", path, text.size()));
  Mix(text);
  return *this;
}

void ContentHash::Mix(std::string_view text) {
  for (char letter : text) {
    // The cast keeps bytes from 0x80 on the same on every platform. Where char is signed, they
    // would otherwise be extended with one bits and give another hash. The products wrap around at
    // 64 bits.
    first = (first ^ static_cast<unsigned char>(letter)) * 0x100000001b3;
    second = (second ^ static_cast<unsigned char>(letter)) * 0x9e3779b97f4a7c15;
    second ^= second >> 29;
  }
}

// Each half is padded to 16 digits, so the text always has 32. Without padding, the halves 1 and
// 23 would read the same as 12 and 3.
std::string ContentHash::Text() const { return fmt::format("{:016x}{:016x}", first, second); }

bool BundleCache::Has(std::string_view name, std::string_view hash) const {
  const fs::path file = FileOf(name, hash);
  // A copy in memory counts even if the file on disk is damaged. A damaged file that could not be
  // deleted still exists, so it has to be ruled out by name.
  return inMemory.contains(file) || (!damaged.contains(file) && files.Exists(file));
}

Request BundleCache::Store(std::string from, std::string_view name, std::string_view hash) {
  if (Has(name, hash)) return Http::Done();
  // The file name is worked out now, because the views may no longer be valid when the bytes
  // arrive. The callback uses this cache, which must still exist then.
  return http.Get(std::move(from),
                  [this, file = FileOf(name, hash)](std::string bytes) { Keep(file, std::move(bytes)); });
}

void BundleCache::Keep(const fs::path& file, std::string bytes) {
  try {
    files.Write(file, bytes);
    // A successful write has replaced the damaged file, so it may be used again.
    damaged.erase(file);
  } catch (const std::exception& error) {
    LogWarning(std::string(error.what()) + ". The bundle stays in memory");
    inMemory[file] = std::move(bytes);
  }
}

bool BundleCache::Clear() {
  try {
    // Memory is freed first, so this part is done even if deleting the folder throws.
    inMemory.clear();
    files.Delete("bundles");
    return true;
  } catch (const std::exception& error) {
    LogWarning(std::string("The downloaded bundles can't be deleted: ") + error.what());
    return false;
  }
}

std::shared_ptr<const Package> BundleCache::Open(const Bundle& bundle) {
  const fs::path file = FileOf(bundle.name, bundle.hash);
  if (!Has(bundle.name, bundle.hash)) return nullptr;
  try {
    const auto held = inMemory.find(file);
    // The copy in memory comes first, since it exists only where the disk did not take the bundle.
    // If the file can't be read, the exception leads to the same removal as damage does.
    const std::string bytes = held != inMemory.end() ? held->second : files.Read(file).value();
    return std::make_shared<BundlePackage>(bundle, bytes, file.string(), largest);
  } catch (const std::exception& error) {
    LogWarning(std::string(error.what()) + ". It has to be downloaded again");
    Remove(file);
    return nullptr;
  }
}

void BundleCache::Remove(const fs::path& file) {
  inMemory.erase(file);
  try {
    files.Delete(file);
  } catch (const std::exception& error) {
    LogWarning(error.what());
    // Has now reports the file as absent although it still lies there. Otherwise Store would be
    // done at once and Open would fail on the same file again.
    damaged.insert(file);
  }
}

// Throws before a path is built when either part is unsuitable. The name "maps" with the hash "1f"
// gives "bundles/maps_1f.bundle" in the data folder.
fs::path BundleCache::FileOf(std::string_view name, std::string_view hash) const {
  if (!IsPlainName(name) || !IsPlainName(hash))
    throw Error("\"" + std::string(name) + "_" + std::string(hash) + "\" can't be the name of a bundle");
  return files.DataFolder() / "bundles" / (std::string(name) + "_" + std::string(hash) + ".bundle");
}

// libarchive calls this with each piece of output. `text` is the string given to
// archive_write_open, and returning the full size reports that everything was taken.
static la_ssize_t Append(archive*, void* text, const void* bytes, std::size_t size) {
  static_cast<std::string*>(text)->append(static_cast<const char*>(bytes), size);
  return static_cast<la_ssize_t>(size);
}

std::string WriteBundle(const std::map<std::string, std::string>& files) {
  // Declared before the writer, which holds a pointer to it, so that it is destroyed after the
  // writer.
  std::string bytes;
  const ArchiveWriter writer(archive_write_new(), &archive_write_free);
  archive_write_add_filter_zstd(writer.get());
  archive_write_set_format_ustar(writer.get());
  // Keeps libarchive from padding the last block.
  archive_write_set_bytes_in_last_block(writer.get(), 1);
  if (archive_write_open(writer.get(), &bytes, nullptr, &Append, nullptr) != ARCHIVE_OK)
    Fail("new bundle", writer.get());
  for (const auto& [path, text] : files) {
    const std::unique_ptr<archive_entry, decltype(&archive_entry_free)> entry(archive_entry_new(),
                                                                              &archive_entry_free);
    archive_entry_set_pathname(entry.get(), path.c_str());
    archive_entry_set_size(entry.get(), static_cast<la_int64_t>(text.size()));
    archive_entry_set_filetype(entry.get(), AE_IFREG);
    archive_entry_set_perm(entry.get(), 0644);
    // The fixed time and permissions, together with the sorted map, keep the output from depending
    // on when or where it is packed.
    archive_entry_set_mtime(entry.get(), 0, 0);
    if (archive_write_header(writer.get(), entry.get()) != ARCHIVE_OK ||
        archive_write_data(writer.get(), text.data(), text.size()) != static_cast<la_ssize_t>(text.size()))
      Fail(path, writer.get());
  }
  // Closing writes the end of the archive and what the compressor still holds. Before that,
  // `bytes` is incomplete.
  if (archive_write_close(writer.get()) != ARCHIVE_OK) Fail("new bundle", writer.get());
  return bytes;
}

}  // namespace Vexo
