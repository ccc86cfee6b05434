#pragma once

#include <string>
#include <string_view>

#include "platform/draw/texture.h"

namespace Vexo::Platform {

struct PngSize {
  int width = 0, height = 0;
};

// Both throw an error when the bytes are no whole PNG picture; the size only looks at their beginning.
PngSize ReadPngSize(std::string_view bytes);
Bitmap ReadPng(std::string_view bytes);

std::string WritePng(const Bitmap& pixels);

}  // namespace Vexo::Platform
