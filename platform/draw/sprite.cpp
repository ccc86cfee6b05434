/*
 * Loads atlases from a JSON index, finds single sprites in them, and converts shares of a sprite's
 * size to places on its texture. ReadAtlas fetches all pages before it checks the entries, so
 * every sprite it returns has a texture and lies within it. One ReadAsset supplies the pages from
 * beside the index, the other picks a sprite out of a whole atlas.
 */
#include "platform/draw/sprite.h"

#include "platform/base/error.h"
#include "platform/content/asset.h"
#include "platform/record/record.h"

namespace Vexo {
namespace {

struct AtlasEntry {
  int page = 0;
  Rect rect;
  float pixelsPerUnit = 128;
  Vec2 pivot{0.5f, 0.5f};
  Border border, margin;

  void Fields(FieldVisitor& f) { f.Each(NAMED(page, rect, pixelsPerUnit, pivot, border, margin)); }
};

struct AtlasIndex {
  std::vector<std::string> pages;
  OrderedMap<std::string, AtlasEntry> sprites;

  void Fields(FieldVisitor& f) { f.Each(NAMED(pages, sprites)); }
};

// Edges may touch: a rect may end exactly at the page's width or height. As y counts downwards
// here, Top() is the edge lowest in the picture.
bool Fits(const AtlasEntry& entry, const Texture& page) {
  const Rect& rect = entry.rect;
  return rect.x >= 0 && rect.y >= 0 && rect.width > 0 && rect.height > 0 &&
         rect.Right() <= static_cast<float>(page.Width()) && rect.Top() <= static_cast<float>(page.Height());
}

}  // namespace

// With a rect 80 wide and margins of 10 on both sides, x is 0.1 and the width 0.8.
Rect Sprite::Inner() const {
  const Vec2 size = Size();
  return {margin.left / size.x, margin.bottom / size.y, rect.width / size.x, rect.height / size.y};
}

// Shares count upwards and texture rows downwards, hence 1 - share.y. With rect.y 20, height 80
// and margins of 10, a share.y of 0.9 gives row 20 - 10 + 0.1 * 100 = 20, the rect's upper edge.
Vec2 Sprite::OnTexture(Vec2 share) const {
  const Vec2 size = Size();
  return {(rect.x - margin.left + share.x * size.x) / static_cast<float>(texture->Width()),
          (rect.y - margin.top + (1 - share.y) * size.y) / static_cast<float>(texture->Height())};
}

Atlas ReadAtlas(std::string_view text, std::string_view source,
                const std::function<std::shared_ptr<const Texture>(const std::string& file)>& page) {
  const AtlasIndex index = ReadJson<AtlasIndex>(text, source);
  std::vector<std::shared_ptr<const Texture>> pages;
  // Entries refer to pages by position, so the order of the index must be kept.
  for (const std::string& file : index.pages) {
    pages.push_back(page(file));
    if (!pages.back()) throw Error(std::string(source) + ": the page \"" + file + "\" is missing");
  }

  Atlas atlas;
  for (const auto& [name, entry] : index.sprites) {
    // The range is tested first, because Fits needs a page that exists.
    if (entry.page < 0 || static_cast<std::size_t>(entry.page) >= pages.size() ||
        !Fits(entry, *pages[static_cast<std::size_t>(entry.page)]))
      throw Error(std::string(source) + ": the sprite \"" + name + "\" lies outside of its page");
    atlas.sprites[name] = {.name = name,
                           .texture = pages[static_cast<std::size_t>(entry.page)],
                           .rect = entry.rect,
                           .pixelsPerUnit = entry.pixelsPerUnit,
                           .pivot = entry.pivot,
                           .border = entry.border,
                           .margin = entry.margin};
  }
  return atlas;
}

std::shared_ptr<const Atlas> ReadAsset(const AssetFile& file, const Atlas*) {
  return std::make_shared<Atlas>(ReadAtlas(*file.Bytes(), file.place, [&](const std::string& page) {
    try {
      return Texture::OfPng(file.BytesBeside(page));
    } catch (const Error& error) {
      throw Error(file.place + ": " + page + ": " + error.what());
    }
  }));
}

std::shared_ptr<const Sprite> ReadAsset(const AssetFile& file, const Sprite*) {
  const Asset<Atlas> atlas = WholeOf<Atlas>(file);
  const auto found = atlas->sprites.find(file.part);
  if (found == atlas->sprites.end()) throw Error(file.place + ": this is no sprite");
  // Shares ownership of the whole atlas while pointing at the sprite inside its map.
  return {atlas.Pointer(), &found->second};
}

}  // namespace Vexo
