#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Vexo::Pimlo {

// A value that replaces the placeholder "{name}" in a text.
struct TextParameter {
  TextParameter(std::string_view name, std::string value) : name(name), value(std::move(value)) {}
  TextParameter(std::string_view name, std::int64_t value) : TextParameter(name, std::to_string(value)) {}

  std::string name, value;
};
using TextParameters = std::vector<TextParameter>;

// Replaces the placeholders in the order of the parameters. So if a value contains the placeholder of a later
// parameter, that is replaced too.
std::string Apply(std::string text, const TextParameters& parameters);

}  // namespace Vexo::Pimlo
