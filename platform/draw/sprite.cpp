#include "platform/draw/sprite.h"

#include <algorithm>

#include "platform/base/error.h"
#include "platform/record/record.h"

namespace Vexo::Platform {
namespace {

struct AtlasEntry {
  int page = 0;
  Rect rect;
  float pixelsPerUnit = 128;
  Vec2 pivot{0.5f, 0.5f};
  Rect border;  // left, bottom, right, top

  void Fields(FieldVisitor& f) {
    f("page", page);
    f("rect", rect);
    f("pixelsPerUnit", pixelsPerUnit);
    f("pivot", pivot);
    f("border", border);
  }
};

struct AtlasIndex {
  std::vector<std::string> pages;
  OrderedMap<std::string, AtlasEntry> sprites;

  void Fields(FieldVisitor& f) {
    f("pages", pages);
    f("sprites", sprites);
  }
};

bool Fits(const AtlasEntry& entry, const Texture& page) {
  const Rect& rect = entry.rect;
  return rect.x >= 0 && rect.y >= 0 && rect.width > 0 && rect.height > 0 &&
         rect.Right() <= static_cast<float>(page.Width()) && rect.Top() <= static_cast<float>(page.Height());
}

}  // namespace

std::shared_ptr<const Sprite> Atlas::Find(std::string_view name) const {
  const auto found =
      std::find_if(sprites.begin(), sprites.end(), [&](const auto& sprite) { return sprite->name == name; });
  return found == sprites.end() ? nullptr : *found;
}

Atlas ReadAtlas(std::string_view text, std::string_view source,
                const std::function<std::shared_ptr<const Texture>(const std::string& file)>& page) {
  const AtlasIndex index = ReadJson<AtlasIndex>(text, source);
  std::vector<std::shared_ptr<const Texture>> pages;
  for (const std::string& file : index.pages) {
    pages.push_back(page(file));
    if (!pages.back()) throw Error(std::string(source) + ": the page \"" + file + "\" is missing");
  }

  Atlas atlas;
  for (const auto& [name, entry] : index.sprites) {
    if (entry.page < 0 || static_cast<std::size_t>(entry.page) >= pages.size() ||
        !Fits(entry, *pages[static_cast<std::size_t>(entry.page)]))
      throw Error(std::string(source) + ": the sprite \"" + name + "\" lies outside of its page");
    const Rect& border = entry.border;
    atlas.sprites.push_back(
        std::make_shared<Sprite>(Sprite{name,
                                        pages[static_cast<std::size_t>(entry.page)],
                                        entry.rect,
                                        entry.pixelsPerUnit,
                                        entry.pivot,
                                        {border.x, border.y, border.width, border.height}}));
  }
  return atlas;
}

}  // namespace Vexo::Platform
