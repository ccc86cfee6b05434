#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Vexo::Pimlo::BytesFormatter {

// Formats a number of bytes like "1.5 KB", with the separators of the culture.
std::string GetString(std::int64_t bytes, std::string_view culture = "en-US");

}  // namespace Vexo::Pimlo::BytesFormatter
