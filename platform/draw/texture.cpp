/*
 * Makes textures that know their size at once and hold a reader, which produces the pixels anew on
 * each call.
 */
#include "platform/draw/texture.h"

#include "platform/base/error.h"
#include "platform/draw/png.h"
#include "platform/draw/texture_loader.h"

namespace Vexo {

Texture::Texture(int width, int height, Reader read) : width(width), height(height), read(std::move(read)) {}

Texture::Texture(Bitmap pixels) : width(pixels.width), height(pixels.height) {
  read = [pixels = std::move(pixels)] { return pixels; };
}

std::shared_ptr<Texture> Texture::OfPng(std::shared_ptr<const std::string> bytes) {
  const PngSize size = ReadPngSize(*bytes);
  if (size.width > maxSide || size.height > maxSide) throw Error("The picture is larger than 2048 pixels");
  // The reader shares the compressed bytes, so they live as long as the texture or a copy of it.
  auto texture = std::make_shared<Texture>(size.width, size.height, [bytes] { return ReadPng(*bytes); });
  LoadInBackground(texture);
  return texture;
}

}  // namespace Vexo
