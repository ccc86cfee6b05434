/*
 * Converts between PNG bytes in memory and bitmaps of four bytes per pixel, using libpng's
 * simplified interface. A bitmap's colours are multiplied by their alpha while a PNG's are not, so
 * ReadPng multiplies and WritePng divides. Both reading functions go through Begin, which fills in
 * the width and height; ReadPngSize stops there, and ReadPng goes on to decode.
 */
#include "platform/draw/png.h"

#include <png.h>

#include "platform/base/error.h"

namespace Vexo {
namespace {

// libpng's simple interface, whose memory must be given back whatever happens.
struct Image : png_image {
  Image() : png_image{} { version = PNG_IMAGE_VERSION; }
  ~Image() { png_image_free(this); }
  Image(const Image&) = delete;
  Image& operator=(const Image&) = delete;

  void Begin(std::string_view bytes) {
    if (!png_image_begin_read_from_memory(this, bytes.data(), bytes.size())) Fail();
    // This must follow the call above, which sets the format to the file's own. Replacing it makes
    // libpng convert other kinds of picture to RGBA.
    format = PNG_FORMAT_RGBA;
  }
  [[noreturn]] void Fail() const { throw Error(std::string("Not a PNG picture: ") + message); }
};

}  // namespace

PngSize ReadPngSize(std::string_view bytes) {
  Image image;
  image.Begin(bytes);
  return {static_cast<int>(image.width), static_cast<int>(image.height)};
}

Bitmap ReadPng(std::string_view bytes) {
  Image image;
  image.Begin(bytes);
  Bitmap pixels(static_cast<int>(image.width), static_cast<int>(image.height));
  if (!png_image_finish_read(&image, nullptr, pixels.bytes.data(), 0, nullptr)) image.Fail();
  // Adding 127 rounds to the nearest: 200 at alpha 128 becomes (25600 + 127) / 255 = 100.
  for (std::size_t i = 0; i < pixels.bytes.size(); i += 4)
    for (std::size_t c = i; c < i + 3; ++c)
      pixels.bytes[c] = static_cast<std::uint8_t>((pixels.bytes[c] * pixels.bytes[i + 3] + 127) / 255);
  return pixels;
}

std::string WritePng(const Bitmap& pixels) {
  Image image;
  image.width = static_cast<png_uint_32>(pixels.width);
  image.height = static_cast<png_uint_32>(pixels.height);
  image.format = PNG_FORMAT_RGBA;
  Bitmap plain = pixels;
  for (std::size_t i = 0; i < plain.bytes.size(); i += 4) {
    const int alpha = plain.bytes[i + 3];
    // Alpha 0 would divide by zero, and 255 changes nothing. Otherwise 100 at alpha 128 becomes
    // (25500 + 64) / 128 = 199.
    if (alpha == 0 || alpha == 255) continue;
    for (std::size_t c = i; c < i + 3; ++c)
      plain.bytes[c] = static_cast<std::uint8_t>(std::min(255, (plain.bytes[c] * 255 + alpha / 2) / alpha));
  }
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::string bytes(size, '\0');
  if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, plain.bytes.data(), 0, nullptr))
    throw Error(std::string("Could not write a picture: ") + image.message);
  bytes.resize(size);
  return bytes;
}

}  // namespace Vexo
