#pragma once

#include <string>
#include <string_view>

#include "platform/draw/texture.h"

namespace Vexo {

// Reads and writes PNG files in memory.

struct PngSize {
  int width = 0, height = 0;
};

// Both throw when the bytes are not a valid PNG picture. ReadPngSize only checks their beginning.
PngSize ReadPngSize(std::string_view bytes);
Bitmap ReadPng(std::string_view bytes);

std::string WritePng(const Bitmap& pixels);

}  // namespace Vexo
