#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Vexo::Platform {

std::vector<std::string_view> Split(std::string_view text, char separator);
std::string_view Trim(std::string_view text);
// Of ASCII letters only.
std::string ToLower(std::string_view text);
bool EqualIgnoringCase(std::string_view a, std::string_view b);
// None unless the whole text is a whole number.
std::optional<std::int64_t> ParseWhole(std::string_view text);
std::string ReplaceAll(std::string text, std::string_view from, std::string_view to);

// Invariant numbers: the shortest text that reads back as the same value; whole ones as "1.0".
std::string NumberText(float number);
std::string NumberText(double number);

// "1,200,000" with the separators of a culture such as "en-US" or "de-DE"; an unknown culture has the English
// ones.
std::string GroupDigits(std::int64_t number, std::string_view culture);

// None when the text is not Base64.
std::optional<std::string> DecodeBase64(std::string_view text);
std::string EncodeBase64(std::string_view bytes);

// Form encoding: a blank becomes "+".
std::string EscapeUrl(std::string_view text);

}  // namespace Vexo::Platform
