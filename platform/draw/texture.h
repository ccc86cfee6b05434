#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Vexo {

// A Texture is a picture that sprites and letters are drawn from. A Bitmap holds its decoded pixels.

// Pixels from the upper left corner, four bytes each: red, green, blue, alpha. Colours are multiplied by
// their alpha, so that scaled edges stay clean and light can be added.
struct Bitmap {
  int width = 0, height = 0;
  std::vector<std::uint8_t> bytes;

  Bitmap() = default;
  Bitmap(int width, int height) : width(width), height(height), bytes(std::size_t(width) * height * 4) {}

  std::uint8_t* At(int x, int y) { return &bytes[(std::size_t(y) * width + x) * 4]; }
  const std::uint8_t* At(int x, int y) const { return &bytes[(std::size_t(y) * width + x) * 4]; }
};

// Only a window asks a texture for its pixels, so a run without a window never decodes any.
class Texture {
 public:
  using Reader = std::function<Bitmap()>;

  Texture(int width, int height, Reader read);
  explicit Texture(Bitmap pixels);
  // Reads the size at once and leaves the pixels to the TextureLoader. Throws an error when the bytes are no
  // PNG picture, or when a side has more pixels than `maxSide`.
  static std::shared_ptr<Texture> OfPng(std::shared_ptr<const std::string> bytes);

  int Width() const { return width; }
  int Height() const { return height; }
  Bitmap Pixels() const { return read(); }

  // Goes up when the pixels have changed, as a font's do when new letters come in.
  int Revision() const { return revision; }
  void Change() { ++revision; }

  static constexpr int maxSide = 2048;

 private:
  int width, height;
  Reader read;
  int revision = 0;
};

}  // namespace Vexo
