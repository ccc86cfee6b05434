#pragma once

#include <string>
#include <string_view>

namespace Vexo {

// Returns the SHA-256 digest as 64 hexadecimal digits in lower case.
std::string Sha256(std::string_view bytes);

}  // namespace Vexo
