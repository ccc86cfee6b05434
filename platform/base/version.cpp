#include "platform/base/version.h"

#include <charconv>

#include "platform/base/text.h"

namespace Vexo {

std::string Version::Text() const {
  std::string text = std::to_string(numbers[0]) + "." + std::to_string(numbers[1]);
  for (std::size_t i = 2; i < numbers.size() && numbers[i] >= 0; i++)
    text += "." + std::to_string(numbers[i]);
  return text;
}

std::optional<Version> Version::Parse(std::string_view text) {
  const std::vector<std::string_view> parts = Split(Trim(text), '.');
  Version version;
  if (parts.size() < 2 || parts.size() > version.numbers.size()) return std::nullopt;
  for (std::size_t i = 0; i < parts.size(); i++) {
    const char* end = parts[i].data() + parts[i].size();
    const auto [at, error] = std::from_chars(parts[i].data(), end, version.numbers[i]);
    if (error != std::errc() || at != end || version.numbers[i] < 0) return std::nullopt;
  }
  return version;
}

}  // namespace Vexo
