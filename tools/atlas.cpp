// Draws the game's sprites. The build runs it as
//
//   atlas content/sprites build/dev/content/atlases
//
// Every SVG file below the first folder becomes a sprite whose address is its path, such as "tokens/mental".
// Sprites that are shown together share an atlas: one or more PNG pages and an index. docs/content.md
// describes both the sprites.json files, which say how a folder's sprites are measured, and the index.
// Atlases whose sources are as they were stay untouched.

#include <cairo.h>
#include <librsvg/rsvg.h>
#include <png.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

namespace {

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

constexpr int pageSize = 2048;  // what every phone can hold as one texture
constexpr int extension = 2;    // pixels by which a sprite's edge runs on, so that no neighbour shines in

struct Rgba {
  uint8_t r = 0, g = 0, b = 0, a = 0;
};

struct Picture {
  Picture(int w, int h) : width(w), height(h), pixels(size_t(w) * h) {}
  Rgba& At(int x, int y) { return pixels[size_t(y) * width + x]; }

  int width, height;
  std::vector<Rgba> pixels;  // from the top; colours are not multiplied by alpha
};

// Lengths are in the drawing's own units, points are measured from its upper left corner.
struct Measures {
  std::string atlas;
  double scale = 1;  // pixels of the reference screen, which is 1920 high, for one unit of the drawing
  double pixelsPerUnit = 128;
  std::optional<std::array<double, 2>> pivot;  // the centre, if nothing is said
  std::array<double, 4> border{};              // left, bottom, right, top
};

struct Sprite {
  std::string address;
  std::string svg;
  Measures measures;
};

struct Place {
  int page = 0, x = 0, y = 0;
};

std::string ReadFile(const fs::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw std::runtime_error("cannot read " + path.string());
  std::ostringstream text;
  text << file.rdbuf();
  return text.str();
}

void ReadMeasures(const Json& json, Measures& measures) {
  for (const auto& [key, value] : json.items()) {
    if (key == "atlas") {
      value.get_to(measures.atlas);
    } else if (key == "scale") {
      value.get_to(measures.scale);
    } else if (key == "pixelsPerUnit") {
      value.get_to(measures.pixelsPerUnit);
    } else if (key == "pivot") {
      measures.pivot = value.get<std::array<double, 2>>();
    } else if (key == "border") {
      value.get_to(measures.border);
    } else if (key != "sprites") {
      throw std::runtime_error("unknown key \"" + key + "\"");
    }
  }
}

// A folder's sprites.json holds for the folders below it, too, as far as theirs say nothing else.
void FindSprites(const fs::path& root, const fs::path& folder, Measures measures,
                 std::vector<Sprite>& sprites) {
  Json exceptions = Json::object();
  const fs::path settings = folder / "sprites.json";
  try {
    if (fs::exists(settings)) {
      const Json json = Json::parse(ReadFile(settings));
      ReadMeasures(json, measures);
      exceptions = json.value("sprites", exceptions);
    }
    std::vector<fs::path> entries(fs::directory_iterator(folder), {});
    std::sort(entries.begin(), entries.end());
    for (const fs::path& entry : entries) {
      if (entry.extension() != ".svg") continue;
      Sprite sprite{fs::relative(entry, root).replace_extension().generic_string(), ReadFile(entry),
                    measures};
      const std::string name = entry.stem().string();
      if (exceptions.contains(name)) ReadMeasures(exceptions[name], sprite.measures);
      if (sprite.measures.atlas.empty()) throw std::runtime_error("no atlas is named for " + name);
      exceptions.erase(name);
      sprites.push_back(std::move(sprite));
    }
    if (!exceptions.empty()) throw std::runtime_error("there is no sprite " + exceptions.begin().key());
  } catch (const std::exception& error) {
    throw std::runtime_error(settings.string() + ": " + error.what());
  }
  for (const auto& entry : fs::directory_iterator(folder)) {
    if (entry.is_directory()) FindSprites(root, entry.path(), measures, sprites);
  }
}

Picture Draw(const Sprite& sprite) {
  GError* error = nullptr;
  RsvgHandle* drawing = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(sprite.svg.data()),
                                                  sprite.svg.size(), &error);
  if (!drawing) throw std::runtime_error(sprite.address + ": " + error->message);
  double width = 0, height = 0;
  if (!rsvg_handle_get_intrinsic_size_in_pixels(drawing, &width, &height)) {
    throw std::runtime_error(sprite.address + ": the drawing has no size in pixels");
  }
  width *= sprite.measures.scale;
  height *= sprite.measures.scale;
  if (std::max(width, height) > pageSize - 2 * extension) {
    throw std::runtime_error(sprite.address + ": the sprite is larger than a page");
  }
  Picture picture(int(std::lround(width)), int(std::lround(height)));

  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, picture.width, picture.height);
  cairo_t* cairo = cairo_create(surface);
  const RsvgRectangle whole{0, 0, width, height};
  if (!rsvg_handle_render_document(drawing, cairo, &whole, &error)) {
    throw std::runtime_error(sprite.address + ": " + error->message);
  }
  cairo_surface_flush(surface);
  const uint8_t* data = cairo_image_surface_get_data(surface);
  for (int y = 0; y < picture.height; ++y) {
    const uint8_t* row = data + size_t(y) * cairo_image_surface_get_stride(surface);
    for (int x = 0; x < picture.width; ++x) {
      const uint8_t* p = row + 4 * x;  // blue, green, red, alpha; multiplied by alpha
      const auto whole255 = [&](int c) { return p[3] ? uint8_t((c * 255 + p[3] / 2) / p[3]) : uint8_t(0); };
      picture.At(x, y) = {whole255(p[2]), whole255(p[1]), whole255(p[0]), p[3]};
    }
  }
  cairo_destroy(cairo);
  cairo_surface_destroy(surface);
  g_object_unref(drawing);
  return picture;
}

// Finds room on pages that fill up from the top, like snow seen upside down. The tall ones should come first.
class Packer {
 public:
  Place Put(int width, int height) {
    for (size_t page = 0;; ++page) {
      if (page == pages.size()) pages.push_back(Depths(pageSize, 0));
      if (const std::optional<Place> place = Find(pages[page], width, height)) {
        std::fill_n(pages[page].begin() + place->x, width, place->y + height);
        return {int(page), place->x, place->y};
      }
    }
  }

  int PageCount() const { return int(pages.size()); }
  int PageHeight(int page) const { return *std::max_element(pages[page].begin(), pages[page].end()); }
  int PageWidth(int page) const {
    const auto end =
        std::find_if(pages[page].rbegin(), pages[page].rend(), [](int depth) { return depth > 0; });
    return int(pages[page].rend() - end);
  }

 private:
  using Depths = std::vector<int>;  // for each column of pixels, how far down it is taken

  static std::optional<Place> Find(const Depths& depths, int width, int height) {
    std::optional<Place> best;
    for (int x = 0; x + width <= pageSize; ++x) {
      const int y = *std::max_element(depths.begin() + x, depths.begin() + x + width);
      if (y + height <= pageSize && (!best || y < best->y)) best = {0, x, y};
    }
    return best;
  }

  std::vector<Depths> pages;
};

// Copies the picture and lets its edge run on around it.
void Paste(Picture& picture, Picture& page, const Place& place) {
  for (int y = -extension; y < picture.height + extension; ++y) {
    for (int x = -extension; x < picture.width + extension; ++x) {
      page.At(place.x + x, place.y + y) =
          picture.At(std::clamp(x, 0, picture.width - 1), std::clamp(y, 0, picture.height - 1));
    }
  }
}

// Smooth scaling mixes in the colour of invisible pixels, too. Those beside a shape get the shape's own.
void SpreadColours(Picture& page) {
  for (int step = 0; step < extension; ++step) {
    const Picture before = page;
    for (int y = 0; y < page.height; ++y) {
      for (int x = 0; x < page.width; ++x) {
        if (page.At(x, y).a > 0) continue;
        int r = 0, g = 0, b = 0, count = 0;
        for (int v = std::max(y - 1, 0); v <= std::min(y + 1, page.height - 1); ++v) {
          for (int u = std::max(x - 1, 0); u <= std::min(x + 1, page.width - 1); ++u) {
            const Rgba& near = before.pixels[size_t(v) * page.width + u];
            if (near.r + near.g + near.b + near.a == 0) continue;
            r += near.r, g += near.g, b += near.b, ++count;
          }
        }
        if (count) page.At(x, y) = {uint8_t(r / count), uint8_t(g / count), uint8_t(b / count), 0};
      }
    }
  }
}

void WritePng(const Picture& picture, const fs::path& path) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = png_uint_32(picture.width);
  image.height = png_uint_32(picture.height);
  image.format = PNG_FORMAT_RGBA;
  if (!png_image_write_to_file(&image, path.c_str(), 0, picture.pixels.data(), 0, nullptr)) {
    throw std::runtime_error(path.string() + ": " + image.message);
  }
}

Json Describe(const Sprite& sprite, const Picture& picture, const Place& place) {
  const Measures& m = sprite.measures;
  const auto [x, y] = m.pivot.value_or(std::array{picture.width / m.scale / 2, picture.height / m.scale / 2});
  Json border = Json::array();
  for (double side : m.border) border.push_back(std::lround(side * m.scale));
  return {{"page", place.page},
          {"rect", {place.x, place.y, picture.width, picture.height}},
          {"pixelsPerUnit", m.pixelsPerUnit * m.scale},
          {"pivot", {x * m.scale / picture.width, 1 - y * m.scale / picture.height}},
          {"border", border}};
}

// Changes with everything that an atlas is made of, this program included.
std::string Fingerprint(const std::vector<Sprite>& sprites) {
  uint64_t hash = 14695981039346656037u;  // FNV-1a
  const auto add = [&](const std::string& text) {
    for (char c : text + '\0') hash = (hash ^ uint8_t(c)) * 1099511628211u;
  };
  static const std::string program = ReadFile("/proc/self/exe");
  add(program);
  for (const Sprite& sprite : sprites) {
    const Measures& m = sprite.measures;
    add(sprite.address);
    add(sprite.svg);
    add(Json{m.scale, m.pixelsPerUnit, m.pivot.value_or(std::array{-1., -1.}), m.border}.dump());
  }
  return std::to_string(hash);
}

bool IsMade(const fs::path& index, const std::string& fingerprint) {
  if (!fs::exists(index)) return false;
  const Json json = Json::parse(ReadFile(index), nullptr, false);
  return json.is_object() && json.value("madeOf", "") == fingerprint;
}

void MakeAtlas(const std::string& name, const std::vector<Sprite>& sprites, const fs::path& folder) {
  const fs::path indexPath = folder / (name + ".json");
  const std::string fingerprint = Fingerprint(sprites);
  if (IsMade(indexPath, fingerprint)) return;

  std::vector<Picture> pictures;
  for (const Sprite& sprite : sprites) pictures.push_back(Draw(sprite));

  std::vector<size_t> order(sprites.size());
  for (size_t i = 0; i < order.size(); ++i) order[i] = i;
  std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) {
    return std::pair(pictures[a].height, pictures[a].width) >
           std::pair(pictures[b].height, pictures[b].width);
  });
  Packer packer;
  std::vector<Place> places(sprites.size());
  for (size_t i : order) {
    places[i] = packer.Put(pictures[i].width + 2 * extension, pictures[i].height + 2 * extension);
    places[i].x += extension;
    places[i].y += extension;
  }

  Json index{{"madeOf", fingerprint}, {"pages", Json::array()}, {"sprites", Json::object()}};
  for (int number = 0; number < packer.PageCount(); ++number) {
    Picture page(packer.PageWidth(number), packer.PageHeight(number));
    for (size_t i = 0; i < sprites.size(); ++i) {
      if (places[i].page == number) Paste(pictures[i], page, places[i]);
    }
    SpreadColours(page);
    const std::string file = name + "_" + std::to_string(number + 1) + ".png";
    WritePng(page, folder / file);
    index["pages"].push_back(file);
  }
  for (size_t i = 0; i < sprites.size(); ++i) {
    index["sprites"][sprites[i].address] = Describe(sprites[i], pictures[i], places[i]);
  }
  std::ofstream(indexPath) << index.dump(1) << '\n';  // last, for it says that the pages are there
  std::printf("%s: %zu sprites\n", name.c_str(), sprites.size());
}

// The game takes every index that it finds, so those of atlases that were given up have to go.
void RemoveOthers(const std::map<std::string, std::vector<Sprite>>& atlases, const fs::path& folder) {
  const std::vector<fs::path> files(fs::directory_iterator(folder), {});
  for (const fs::path& file : files) {
    std::string atlas = file.stem().string();
    if (file.extension() == ".png") atlas = atlas.substr(0, atlas.rfind('_'));
    if (!atlases.contains(atlas)) fs::remove(file);
  }
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) {
    std::fprintf(stderr, "usage: atlas FOLDER_OF_DRAWINGS FOLDER_OF_ATLASES\n");
    return 2;
  }
  try {
    std::vector<Sprite> sprites;
    FindSprites(arguments[1], arguments[1], {}, sprites);
    std::map<std::string, std::vector<Sprite>> atlases;
    for (Sprite& sprite : sprites) atlases[sprite.measures.atlas].push_back(std::move(sprite));
    fs::create_directories(arguments[2]);
    for (const auto& [name, members] : atlases) MakeAtlas(name, members, arguments[2]);
    RemoveOthers(atlases, arguments[2]);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "atlas: %s\n", error.what());
    return 1;
  }
}
