#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Vexo::Pimlo {

// What stands in a text for "{name}".
struct TextParameter {
  TextParameter(std::string_view name, std::string value) : name(name), value(std::move(value)) {}
  TextParameter(std::string_view name, std::int64_t value) : TextParameter(name, std::to_string(value)) {}

  std::string name, value;
};
using TextParameters = std::vector<TextParameter>;

// One after the other: a value that holds the placeholder of a later parameter is filled as well.
std::string Apply(std::string text, const TextParameters& parameters);

}  // namespace Vexo::Pimlo
