#pragma once

#include <array>
#include <compare>
#include <optional>
#include <string>
#include <string_view>

namespace Vexo {

// A version of two to four numbers. An absent number is stored as -1, so 1.5 comes before 1.5.0.
struct Version {
  std::array<int, 4> numbers{0, 0, -1, -1};

  Version() = default;
  Version(int major, int minor, int build = -1, int revision = -1) : numbers{major, minor, build, revision} {}

  int Major() const { return numbers[0]; }
  int Minor() const { return numbers[1]; }
  int Build() const { return numbers[2]; }
  int Revision() const { return numbers[3]; }
  auto operator<=>(const Version&) const = default;

  std::string Text() const;
  static std::optional<Version> Parse(std::string_view text);
};

}  // namespace Vexo
